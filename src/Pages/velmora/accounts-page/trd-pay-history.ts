import { Component, computed, input, signal } from '@angular/core';
import ok from '@phosphor-icons/core/bold/check-bold.svg';
import { Icon } from '../../../shared/display/icon';
import { cellWords, PayGrid } from '../../../shared/display/pay-grid';
import { shortMonths } from '../../../shared/util/dates';
import { type PayCell, payHistory, type PayYear } from '../../../shared/util/pay-history';

/** The number of months that fit on one line of a phone. */
const recent = 6;

interface Payment {
  month: string;
  status: PayCell['class'];
  value: PayCell['value'];
}

/** The latest months in the credit report, in chronological order. */
export const recentPayments = (years: PayYear[]): Payment[] =>
  years
    .flatMap(({ months }) => months.map((cell, i) => ({ ...cell, month: shortMonths[i] ?? '' })))
    .filter(({ active }) => active)
    .slice(-recent)
    .map(({ month, class: status, value }) => ({ month, status, value }));

/** The payment history from the credit report, month by month. */
@Component({
  selector: 'trd-pay-history',
  imports: [Icon, PayGrid],
  templateUrl: 'trd-pay-history.html',
  styleUrl: 'trd-pay-history.scss',
})
export class TrdPayHistory {
  readonly start = input.required<string>();
  readonly history = input.required<string>();

  protected readonly ok = ok;
  protected readonly cellWords = cellWords;
  protected readonly years = computed(() => payHistory(this.start(), this.history()));
  protected readonly payments = computed(() => recentPayments(this.years()));
  protected readonly show_more_payments = signal(false);
}
