/*
 * Prepares the balance, its date as text and the points of the chart for the template. The class
 * itself loads and saves nothing: its values come in as inputs, and OpenBalanceEdit is its only
 * output.
 */
import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import type { BalanceHistory } from '../../../../contract/account-pages.ts';
import { HomeValuation } from '../../../shared/assets/home-valuation';
import { Chart } from '../../../shared/display/chart/chart';
import { pageParts } from '../../../shared/forms/page-parts';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatTotal } from '../../../shared/util/money';
import { uniqid } from '../../../shared/util/uniqid';

/** The balance of an account or asset with its date, and a chart of its history. */
@Component({
  selector: 'balance-chart',
  imports: [Chart, HomeValuation, pageParts],
  templateUrl: 'trd-balance-chart.html',
  styleUrl: 'trd-balance-chart.scss',
  host: { class: 'qf-card qf-ink', role: 'region', '[attr.aria-labelledby]': 'id' },
})
export class TrdBalanceChart {
  readonly section_title = input.required<string>();
  /** In cents. */
  readonly balance = input.required<number>();
  readonly with_cents = input(true);
  /** A date, or milliseconds since 1970. */
  readonly report_date = input<string | number>('', { alias: 'report-date' });
  readonly historicalCurrentBalance = input<BalanceHistory>([]);
  /**
   * Counts as true when written as a bare attribute, thanks to booleanAttribute.
   */
  readonly show_top_balance_update = input(false, { transform: booleanAttribute });
  readonly show_zillow_text = input(false, { alias: 'show-zillow-text', transform: booleanAttribute });
  readonly OpenBalanceEdit = output();

  /**
   * Differs for each card, because the host's aria-labelledby refers to it and a page may hold
   * several cards.
   */
  protected readonly id = uniqid('balance-');
  /**
   * Takes dollars, unlike the balance input, which is already in cents.
   */
  protected readonly amount = (dollars: number): string => formatTotal(cents(dollars));
  protected readonly reportdate = computed(() => DateToText(this.report_date(), { shortM: true, noCurrentYear: true }));
  /** If the balance has never changed, there is no chart. */
  protected readonly points = computed(() => {
    const all = this.historicalCurrentBalance();
    // Compares each value with the first: 500, 500, 500 gives no points, but 500, 500, 480 gives
    // all three. An empty history gives none either.
    return all.some(({ value }) => value !== all[0]?.value) ? all : [];
  });
}
