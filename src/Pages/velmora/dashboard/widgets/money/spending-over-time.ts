import { Component, computed, signal } from '@angular/core';
import { endOfMonth, shiftDays } from '../../../../../../contract/days.ts';
import type { SeriesValues } from '../../../../../../contract/dashboard.ts';
import { Chart } from '../../../../../shared/display/chart/chart';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { DateToText, formatMonth } from '../../../../../shared/util/dates';
import { cents, formatTotal } from '../../../../../shared/util/money';
import { periodName } from '../options/periods';
import { WidgetOptionShortTime } from '../options/short-time';
import { emptyText } from '../parts/empty-text';
import { FigureLink, transactionsOf } from '../parts/figure-link';
import { SpentTotal } from '../parts/spent-total';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

/** The title of a card. If the card is limited to some categories, they are added. */
export const titleOf = (name: string, categories = ''): string => (categories ? `${name} - ${categories}` : name);

const nothing: SeriesValues = {
  labels: [],
  asdays: true,
  values: [],
  total: 0,
  previous: null,
  previousTotal: null,
  availableSince: null,
};

type SeriesType = '#SPENDING_TIME' | '#INCOME_OVER_TIME' | '#NET_WORTH_OVER_TIME';

/** A chart of a period, compared with the previous period and with a goal. */
@Component({
  selector: 'spending-time',
  imports: [Chart, FigureLink, pageParts, SpentTotal, WidgetCard, WidgetOptionShortTime],
  templateUrl: 'spending-over-time.html',
  styleUrl: 'spending-over-time.scss',
})
export class SpendingOverTime extends WidgetBase<SeriesType> {
  protected readonly better: 'up' | 'down' = 'down';
  protected readonly word: string = 'Spending';
  protected readonly nothing: string = 'No spending in this period.';
  /** The page behind the figure. */
  protected readonly page: string = '/transactions';
  protected readonly empty = computed(() =>
    this.page === '/transactions' ? emptyText(this.widgetService, this.nothing) : this.nothing,
  );
  protected readonly transactions = computed(() =>
    this.page === '/transactions' ? transactionsOf(this.widgetService) : {},
  );
  protected readonly money = (dollars: number): string => formatTotal(cents(dollars));

  protected readonly hide_goal = signal(false);
  private readonly _series = computed((): SeriesValues => this.values() ?? nothing);

  protected readonly title = computed(() => titleOf(this.name(), this._series().categories));
  protected readonly timeframe = computed(() => {
    const [period] = this.widgetService.GetTimePeriod();
    const today = this._series().labels.at(-1);
    return period === 'THIS_MONTH' && today ? formatMonth(today) : periodName(period);
  });
  protected readonly points = computed(() =>
    this._series().labels.map((date, i) => ({ date, value: this._series().values[i] ?? 0 })),
  );
  protected readonly earlier = computed(() => {
    const { previous, labels } = this._series();
    const last = labels.at(-1);
    if (!previous || !last) return null;
    // The current month isn't over, and the previous period can also have a few more days.
    const points = previous.map((value, i) => ({
      date: labels[i] ?? shiftDays(last, i + 1 - labels.length),
      value,
    }));
    return { name: 'Previous period', points };
  });
  /** Sums begin at 0, and so does their chart. Otherwise, rent paid on the first day would look like nothing. */
  protected readonly lowest = computed((): number | undefined => {
    const { values, previous } = this._series();
    return Math.min(0, ...values, ...(previous ?? []));
  });
  /** The chart of the current month leaves space for its remaining days. */
  protected readonly until = computed(() => {
    const [first] = this._series().labels;
    return first && this.widgetService.GetTimePeriod()[0] === 'THIS_MONTH' ? endOfMonth(first) : undefined;
  });
  /** The goal is for the whole period, so the chart has a line for it only if it adds the days up. */
  protected readonly goal = computed(() => {
    const value = this.widgetService.GetWidgetGoal();
    return value && this.widgetService.GetGraphDisplayOption() !== 'DAILY' ? { name: 'Goal', value } : null;
  });
  protected readonly goal_text = computed(() => {
    const goal = cents(this.widgetService.GetWidgetGoal() ?? 0);
    return goal && !this.goal() ? `Your goal for the whole period is ${formatTotal(goal)}.` : '';
  });
  protected readonly total = computed(() => cents(this._series().total));
  protected readonly change = computed(() => {
    const { previousTotal } = this._series();
    return previousTotal === null ? null : this.total() - cents(previousTotal);
  });
  protected readonly since = computed(() =>
    this.widgetService.GetTimePeriod()[0] === 'THIS_MONTH' ? 'vs. last month' : 'vs. previous period',
  );
  protected readonly known_since = computed(() => {
    const { availableSince, asdays } = this._series();
    if (!availableSince) return '';
    return DateToText(
      availableSince,
      asdays ? { shortM: true, twoDigitsDate: true, noYear: true } : { shortM: true, noDate: true },
    );
  });

  protected toggleGoal(): void {
    this.hide_goal.update((hidden) => !hidden);
  }
}

@Component({
  selector: 'income-over-time',
  imports: [Chart, FigureLink, pageParts, SpentTotal, WidgetCard, WidgetOptionShortTime],
  templateUrl: 'spending-over-time.html',
  styleUrl: 'spending-over-time.scss',
})
export class IncomeOverTime extends SpendingOverTime {
  protected override readonly better = 'up';
  protected override readonly word: string = 'Income';
  protected override readonly nothing = 'No income in this period.';
}

@Component({
  selector: 'net-worth-over-time',
  imports: [Chart, FigureLink, pageParts, SpentTotal, WidgetCard, WidgetOptionShortTime],
  templateUrl: 'spending-over-time.html',
  styleUrl: 'spending-over-time.scss',
})
export class NetWorthOverTime extends SpendingOverTime {
  protected override readonly better = 'up';
  protected override readonly word: string = 'Net worth';
  protected override readonly nothing = 'No accounts found.';
  protected override readonly page = '/net-worth';
  protected override readonly lowest = computed(() => undefined);
}
