import { Component, computed, input } from '@angular/core';
import type { BureauReport } from '../../../contract/report.ts';
import { Chart } from '../display/chart/chart';
import type { ChartPoint } from '../display/chart/plot';
import { type Share, Shares } from '../display/shares';
import { pageParts } from '../forms/page-parts';
import { nameOf } from '../money/account';
import { MoneyFormat } from '../pipes/money-format';
import { DateToText } from '../util/dates';
import { cents, formatTotal } from '../util/money';
import { plainText } from '../util/sanitize';
import { ageText, type CreditAnalysis, openAccounts } from './analysis';
import { FactorHead } from './factor-head';

const sum = (points: readonly ChartPoint[]): number => points.reduce((total, { value }) => total + value, 0);

/** Explains the factors of a credit score, each with its accounts. */
@Component({
  selector: 'credit-factors',
  imports: [Chart, FactorHead, MoneyFormat, pageParts, Shares],
  templateUrl: 'credit-factors.html',
  styleUrl: 'credit-factors.scss',
})
export class CreditFactors {
  readonly analysis = input.required<CreditAnalysis>();
  readonly report = input.required<BureauReport>();

  protected readonly nameOf = nameOf;
  protected readonly plainText = plainText;
  protected readonly ageText = ageText;
  protected readonly count = String;

  protected readonly collections = computed(() => openAccounts(this.report(), 'collections'));
  protected readonly records = computed(() => this.report().publicRecords);
  protected readonly tradeInquiries = computed(() => this.report().inquiries);

  protected readonly on_time = computed(() => {
    const { on_time, total } = this.analysis().payments;
    // Rounded down, so that one missed payment out of a thousand doesn't show as 100%.
    return total ? Math.floor((on_time / total) * 100) : null;
  });
  protected readonly missed = computed(() => (sum(this.analysis().missed) ? this.analysis().missed : []));
  protected readonly derogatory = computed(() => (sum(this.analysis().derogatory) ? this.analysis().derogatory : []));
  protected readonly standing = computed(() => this.collections().length + this.records().length);

  /** The chart also has the months before the last account was closed. */
  protected readonly age = computed(() =>
    this.analysis().ageAcc.length ? this.analysis().ageGraph.at(-1)?.value : undefined,
  );
  protected readonly ageTip = ({ date, value }: ChartPoint): string =>
    `${DateToText(date, { shortM: true })} • ${ageText(value)}`;

  protected readonly divers = computed((): (Share & { color: string; opened: number; closed: number })[] =>
    this.analysis().divers.kinds.map((kind, i) => ({
      ...kind,
      value: kind.opened,
      color: `var(--qf-chart-${i + 1})`,
    })),
  );

  /** The top of the axis. It is an even number, so that the mark in the middle is a whole number too. */
  protected highest(points: readonly ChartPoint[]): number {
    return 2 * Math.ceil(Math.max(2, ...points.map(({ value }) => value)) / 2);
  }

  protected readonly day = (day: string): string => DateToText(day, { shortM: true });

  /** Empty if the amount isn't a number. */
  protected dollars(amount: unknown): string {
    return typeof amount === 'number' && !Number.isNaN(amount) ? formatTotal(cents(amount)) : '';
  }
}
