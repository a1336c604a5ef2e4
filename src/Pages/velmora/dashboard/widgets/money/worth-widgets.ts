import { Component, computed } from '@angular/core';
import { Shares } from '../../../../../shared/display/shares';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { cents, formatMoney, formatTotal } from '../../../../../shared/util/money';
import type { TotalThen } from '../../../../../../contract/dashboard.ts';
import { FigureLink } from '../parts/figure-link';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

interface Change {
  since: string;
  change: number;
}

/** The changes from a month ago and from a year ago, if those values are known. */
function changesOf(values: TotalThen | null): Change[] {
  if (!values) return [];
  const { now, monthAgo, yearAgo } = values;
  return [
    { since: 'vs. last month', before: monthAgo },
    { since: 'vs. last year', before: yearAgo },
  ].flatMap(({ since, before }) => (before === null ? [] : [{ since, change: cents(now) - cents(before) }]));
}

@Component({
  selector: 'current-net-worth',
  imports: [FigureLink, pageParts, Shares, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (values(); as worth) {
        <figure-link to="/net-worth"><qf-figure [cents]="cents(worth.now)" /></figure-link>
        @for (change of changes(); track change.since) {
          <qf-delta [change]="change.change" [since]="change.since" />
        }
        <dl class="qf-figures">
          <div>
            <dt>Assets</dt>
            <dd class="qf-figure-md">{{ total(cents(worth.assets)) }}</dd>
          </div>
          <div>
            <dt>Debts</dt>
            <dd class="qf-figure-md">{{ total(cents(worth.debts)) }}</dd>
          </div>
        </dl>
        <qf-shares [parts]="parts()" [with_list]="false" />
      }
    </widget-card>
  `,
  styleUrl: 'worth-widgets.scss',
})
export class CurrentNetWorth extends WidgetBase<'#CURRENT_NET_WORTH'> {
  protected readonly cents = cents;
  protected readonly total = formatTotal;
  protected readonly changes = computed(() => changesOf(this.values()));
  protected readonly parts = computed(() => {
    const { assets = 0, debts = 0 } = this.values() ?? {};
    return [
      { name: 'Assets', value: cents(assets) },
      { name: 'Debts', value: cents(debts) },
    ];
  });
}

@Component({
  selector: 'current-debt',
  imports: [FigureLink, pageParts, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (values(); as debt) {
        <figure-link to="/accounts"><qf-figure [cents]="cents(debt.now)" /></figure-link>
        @for (change of changes(); track change.since) {
          <qf-delta [change]="change.change" better="down" [since]="change.since" />
        }
        <ul>
          @for (loan of debt.loans; track loan.title) {
            <li>
              <span>{{ loan.title }}</span>
              <span class="qf-money">{{ amount(loan.amount) }}</span>
            </li>
          } @empty {
            <li class="qf-muted">You have no debt.</li>
          }
        </ul>
      }
    </widget-card>
  `,
  styleUrl: 'worth-widgets.scss',
})
export class CurrentDebt extends WidgetBase<'#CURRENT_DEBT'> {
  protected readonly cents = cents;
  protected readonly changes = computed(() => changesOf(this.values()));

  /**
   * Whole dollars, or cents below one dollar. Zero and losses of less than a dollar give an empty text.
   */
  protected readonly amount = (dollars: number): string => {
    if (Math.abs(dollars) >= 1) return formatTotal(cents(dollars));
    return dollars > 0 ? formatMoney(cents(dollars)) : '';
  };
}
