/*
 * Renders one HoldingRow and reports clicks to its parent, without changing data itself. A live
 * row shows its price and percentage, while other rows show the date of their value if that is
 * known. The right side shows the day's change or the total gain, depending on by_day. In day mode
 * an unknown change leaves that place empty, and the link for fixing missing figures doesn't
 * appear.
 */
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { changeDay, type HoldingRow } from './holdings';
import { DateToText } from '../util/dates';
import { cents, formatMoney } from '../util/money';
import { shares } from './shares';

/** A security as a row: how much the member has, its price, and its gain or loss. */
@Component({
  selector: 'holding-entry',
  imports: [pageParts],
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
          <qf-delta [change]="row().day_change!" [since]="changeDay(row().priced_at)" />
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
  /** Shows the day's change instead of the gain since the purchase. */
  readonly by_day = input(false, { transform: booleanAttribute });
  /**
   * Matters only outside day mode and while the gain is unknown, because the template tests those
   * conditions first.
   */
  readonly may_edit = input(false);
  readonly open = output();
  /** The member wants to enter the missing cost or value. */
  readonly fix = output();

  /**
   * Templates can reach only members of the class, so the imported function is exposed here.
   */
  protected readonly changeDay = changeDay;
  protected readonly units = computed(() => shares(this.row().units, 4));
  /**
   * Prices are in dollars, unlike the row's amounts, so 101 becomes 10100 cents here. The 0 isn't
   * displayed for rows from aggregateHoldings, which are live only if they have a price.
   */
  protected readonly price = computed(() => formatMoney(cents(this.row().currentPrice ?? 0)));
  protected readonly date = computed(() => DateToText(this.row().marketValueDate, { shortM: true }));
  protected readonly value = computed(() => {
    const { marketValue } = this.row();
    // marketValue is already in cents and must not be converted again. A value of 0 is shown as
    // money; only null gives the dash.
    return marketValue === null ? '—' : formatMoney(marketValue);
  });
}
