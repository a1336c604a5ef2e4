/*
 * Draws line and bar charts from made-up series whose dates are counted back from today. The
 * helpers day and month turn an offset into a date, and the fields of the component build arrays
 * of date and value from them, oldest first. The last two charts cover the edges: a single point
 * and an empty list.
 */
import { Component } from '@angular/core';
import { dayOf } from '../../../../shared/util/dates';
import { Chart } from '../../../../shared/display/chart/chart';
import { formatTotal } from '../../../../shared/util/money';
import type { GalleryEntry } from '../../gallery-entry';

/**
 * A negative offset lies ahead, so day(-10) is ten days from now. setDate rolls over month ends:
 * five days back from 3 March in a common year is 26 February.
 */
const day = (back: number): string => {
  const date = new Date();
  date.setDate(date.getDate() - back);
  return dayOf(date);
};
const month = (back: number): string => {
  const date = new Date();
  // The day is set to 1 in the same call. Otherwise one month back from 31 May would be 31 April,
  // which rolls over to 1 May again.
  date.setMonth(date.getMonth() - back, 1);
  return dayOf(date);
};
/** Made-up daily totals that vary, but are the same on each visit. */
const spent = (days: number, last: number, pace: number) => {
  // A running total: each point holds the sum of the days up to it, not the amount of that day.
  let value = 0;
  return Array.from({ length: days }, (_, i) => {
    value += Math.round(pace * (1 + 0.8 * Math.sin(i * 1.7) + 0.4 * Math.sin(i * 0.6)));
    // The last point falls on day(last), and the first lies days - 1 before it.
    return { date: day(last + days - 1 - i), value };
  });
};

@Component({
  imports: [Chart],
  template: `
    <qf-chart
      name="Spending"
      [points]="current"
      [earlier]="{ name: 'Last month', points: before }"
      [reference]="{ name: 'Goal', value: 240000 }"
      [until]="until"
      [format]="format"
    />
    <h3>Value labels and others beside it</h3>
    <qf-chart
      name="Portfolio"
      [points]="balance"
      [others]="[{ name: 'Market', points: market }]"
      axis
      [format]="format"
    />
    <h3>Months</h3>
    <qf-chart name="Income" type="bar" [points]="months" axis [format]="format" />
    <h3>Income and expenses</h3>
    <qf-chart
      name="Income"
      type="bar"
      [points]="months"
      [others]="[{ name: 'Expenses', points: expenses }]"
      [format]="format"
    />
    <h3>One value, and none</h3>
    <qf-chart name="Balance" [points]="balance.slice(0, 1)" [format]="format" [height]="90" />
    <qf-chart name="Balance" [points]="[]" [format]="format" [height]="60" />
  `,
  styles: `
    h3 {
      margin: 20px 0 12px;
      font-size: 0.875rem;
    }
  `,
})
class Charts {
  protected readonly format = formatTotal;
  protected readonly until = day(-10);
  /**
   * Runs from 20 days ago to today. The series before covers 51 to 21 days ago, so the two meet
   * without a shared day.
   */
  protected readonly current = spent(21, 0, 8_800);
  protected readonly before = spent(31, 21, 8_100);
  protected readonly balance = Array.from({ length: 90 }, (_, i) => ({
    date: day(89 - i),
    value: 8_600_000 + Math.round(90_000 * Math.sin(i / 3) + 6_000 * i + 220_000 * Math.sin(i / 14)),
  }));
  /**
   * Reads balance, so it must be declared after it: fields are set from top to bottom. The first
   * point is 8,600,000 * 0.99 = 8,514,000, and the gap then widens by 3,000 a day on top.
   */
  protected readonly market = this.balance.map(({ date, value }, i) => ({ date, value: value * 0.99 - 3_000 * i }));
  protected readonly months = [310, 295, 402, 310, 355, 248].map((value, i) => ({
    date: month(5 - i),
    value: value * 1_000,
  }));
  /**
   * Stays below income in each month, by 60,000 at first and 15,000 at the end: the last pair is
   * 248,000 and 233,000. It depends on months being set before it.
   */
  protected readonly expenses = this.months.map(({ date, value }, i) => ({ date, value: value - 60_000 + i * 9_000 }));
}

export const charts: GalleryEntry[] = [{ name: 'Charts', component: Charts }];
