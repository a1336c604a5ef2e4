import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { Delta } from '../display/delta';
import type { HoldingRow } from './holdings';
import { DateToText } from '../util/dates';
import { formatMoney } from '../util/money';
import { shares } from './shares';

/** A security: what the member has of it, its price, and what came of it. */
@Component({
  selector: 'holding-entry',
  imports: [Delta],
  template: `
    <span class="qf-tile" aria-hidden="true">{{ row().symbol.slice(0, 2).toUpperCase() }}</span>
    <span class="qf-row-main">
      <button class="qf-name" type="button" (click)="open.emit()">{{ row().securityName }}</button>
      <span class="qf-support qf-muted">{{ row().symbol }}&nbsp;&nbsp;{{ units() }}</span>
      <span class="qf-support qf-muted">
        @if (row().is_live) {
          {{ price() }}
          @if (row().pricePercentage !== null) {
            <span [class]="row().pricePercentage! < 0 ? 'qf-bad' : 'qf-good'">{{ row().pricePercentage }}%</span>
          }
        } @else if (row().marketValue !== null) {
          {{ date() }}
        }
      </span>
    </span>
    <span class="qf-row-end">
      <span class="qf-money">{{ value() }}</span>
      @if (by_day()) {
        @if (row().day_change !== null) {
          <qf-delta [change]="row().day_change!" since="today" />
        }
      } @else if (row().effectiveGainLossAmount !== null) {
        <qf-delta [change]="row().effectiveGainLossAmount!" since="in total" />
      } @else if (may_edit()) {
        <button class="qf-link" type="button" [attr.aria-label]="'FIX IT: ' + row().securityName" (click)="fix.emit()">
          FIX IT
        </button>
      }
    </span>
  `,
  styleUrl: 'holding-entry.scss',
  host: { class: 'qf-row' },
})
export class HoldingEntry {
  readonly row = input.required<HoldingRow>();
  /** Shows what today brought, in place of all that came since it was bought. */
  readonly by_day = input(false, { transform: booleanAttribute });
  readonly may_edit = input(false);
  readonly open = output();
  /** Its cost or its value is missing. */
  readonly fix = output();

  protected readonly units = computed(() => shares(this.row().units, 4));
  protected readonly price = computed(() => formatMoney(Math.round((this.row().currentPrice ?? 0) * 100)));
  protected readonly date = computed(() => DateToText(this.row().marketValueDate, { shortM: true }));
  protected readonly value = computed(() => {
    const { marketValue } = this.row();
    return marketValue === null ? '—' : formatMoney(marketValue);
  });
}
