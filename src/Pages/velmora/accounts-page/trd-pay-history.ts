import { Component, computed, input, signal } from '@angular/core';
import { PayGrid } from '../../../shared/display/pay-grid';
import { cellWords, PayMark } from '../../../shared/display/pay-mark';
import { shortMonths } from '../../../shared/util/dates';
import { type PayCell, payHistory, type PayYear } from '../../../shared/util/pay-history';

/** The number of months that fit on one line of a phone. */
const recent = 6;

interface Payment extends PayCell {
  month: string;
}

/** The latest months in the credit report, in chronological order. */
const recentPayments = (years: PayYear[]): Payment[] =>
  years
    .flatMap(({ months }) => months.map((cell, i) => ({ ...cell, month: shortMonths[i] ?? '' })))
    .filter(({ active }) => active)
    .slice(-recent);

/** The payment history from the credit report, month by month. */
@Component({
  selector: 'trd-pay-history',
  imports: [PayGrid, PayMark],
  templateUrl: 'trd-pay-history.html',
  styleUrl: 'trd-pay-history.scss',
})
export class TrdPayHistory {
  readonly start = input.required<string>();
  readonly history = input.required<string>();

  protected readonly cellWords = cellWords;
  protected readonly years = computed(() => payHistory(this.start(), this.history()));
  protected readonly payments = computed(() => recentPayments(this.years()));
  protected readonly show_more_payments = signal(false);
}
