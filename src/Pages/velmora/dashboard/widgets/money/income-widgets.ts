/*
 * Compares money with an optional goal on two cards: what was left of the income per month, and
 * what was spent in a period. Each derives its figures from the loaded values and reads the goal
 * from the widget service. The units differ and matter for any change: the first card keeps its
 * points and goal in dollars, as the chart needs them, while the second converts everything to
 * cents before it compares.
 */
import { Component, computed, signal } from '@angular/core';
import { Chart } from '../../../../../shared/display/chart/chart';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { formatMonth } from '../../../../../shared/util/dates';
import { cents, formatTotal } from '../../../../../shared/util/money';
import { periodName } from '../options/periods';
import { emptyText } from '../parts/empty-text';
import { FigureLink, transactionsOf } from '../parts/figure-link';
import { SpentTotal } from '../parts/spent-total';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { titleOf } from './spending-over-time';

/** What was left of the income in each of the last six months. */
@Component({
  selector: 'income-after-expenses',
  imports: [Chart, pageParts, WidgetCard],
  template: `
    <widget-card [widget]="this">
      <span subtitle class="qf-support qf-muted">Last 6 months</span>
      @if (points().length) {
        <qf-figure [cents]="latest()" />
        <p class="qf-support qf-muted">{{ latest() < 0 ? 'in' : 'left in' }} {{ month() }} {{ over_spent() }}</p>
        <qf-chart
          name="Income after expenses"
          type="bar"
          [day]="shortMonth"
          [points]="points()"
          [format]="money"
          [reference]="hide_goal() ? null : goal()"
        />
        @if (goal()) {
          <button class="qf-link" type="button" (click)="toggleGoal()">
            {{ hide_goal() ? 'Show goal' : 'Hide goal' }}
          </button>
        }
      } @else {
        <p class="qf-muted">{{ empty() }}</p>
      }
    </widget-card>
  `,
  styles: `
    p {
      margin: 0 0 var(--qf-3);
    }
  `,
})
export class IncomeAfterExpenses extends WidgetBase<'#INCOME_AFTER_EXPENSES'> {
  protected readonly money = (dollars: number): string => formatTotal(cents(dollars));
  protected readonly shortMonth = (date: string): string => formatMonth(date).slice(0, 3);
  protected readonly points = computed(() => {
    const { labels = [], values = [], income = [], expenses = [] } = this.values() ?? {};
    // Looks at income and expenses and not at the difference, since 500 earned and 500 spent leave
    // 0 but are still activity worth a chart.
    if (![...income, ...expenses].some(Boolean)) return [];
    // Matched by position; a month without a value gets a bar of 0.
    return labels.map((date, i) => ({ date, value: values[i] ?? 0 }));
  });
  protected readonly empty = computed(() => emptyText(this.widgetService, 'No income in this period.'));
  /**
   * The last point counts as the latest month. This is in cents, unlike the points themselves.
   */
  protected readonly latest = computed(() => cents(this.points().at(-1)?.value ?? 0));
  /**
   * The template reads this only if there are points, and a computed runs only when read, so
   * formatMonth isn't given the empty text there.
   */
  protected readonly month = computed(() => formatMonth(this.points().at(-1)?.date ?? ''));
  /**
   * In dollars, to match the points in the chart. A goal of 0 counts as none.
   */
  protected readonly goal = computed(() => {
    const value = this.widgetService.GetWidgetGoal();
    return value ? { name: 'Goal', value } : null;
  });
  /**
   * Affects only the line in the chart. The text about a missed goal stays.
   */
  protected readonly hide_goal = signal(false);
  protected readonly over_spent = computed(() => {
    // Brings the latest amount back to dollars first: a goal of 500 and 42050 cents give 500 -
    // 420.5 = 79.5.
    const missing = (this.goal()?.value ?? 0) - this.latest() / 100;
    // Rounded to whole dollars, so 79.5 is reported as 80. A gap of 0.30 would round to 0 and is
    // raised to 1, because a missed goal shouldn't read as missed by nothing.
    return this.goal() && missing > 0 ? `(missed by ${formatTotal(cents(Math.max(1, Math.round(missing))))})` : '';
  });

  protected toggleGoal(): void {
    this.hide_goal.update((hidden) => !hidden);
  }
}

/**
 * The spending of one period, compared with the period before and with the goal.
 */
@Component({
  selector: 'spending-latest',
  imports: [FigureLink, pageParts, SpentTotal, WidgetCard],
  template: `
    <widget-card [widget]="this" [title]="title()">
      <span subtitle class="qf-support qf-muted">{{ timeframe() }}</span>
      @if (unknown(); as text) {
        <p class="qf-muted">{{ text }}</p>
      } @else {
        <figure-link to="/transactions" [query]="transactions()"><spent-total [cents]="total()" /></figure-link>
      }
      @if (change() !== null) {
        <qf-delta [change]="change()!" better="down" since="vs. previous period" />
      }
      @if (goal(); as target) {
        <div class="qf-bar"><i [class.red]="total() > target" [style.width.%]="percent()"></i></div>
        <p class="qf-support">{{ left() }}</p>
      }
    </widget-card>
  `,
  styles: `
    qf-delta {
      display: flex;
    }
    .qf-bar {
      margin: 16px 0 8px;
    }
    p {
      margin: 0;
    }
  `,
})
export class SpendingLatest extends WidgetBase<'#SPENDING_LATEST'> {
  protected readonly title = computed(() => titleOf(this.name(), this.values()?.categories));
  protected readonly timeframe = computed(() => periodName(this.widgetService.GetTimePeriod()[0]));
  protected readonly total = computed(() => cents(this.values()?.total ?? 0));
  /**
   * An empty text means that the figure is shown. A total other than 0 gives that at once, and for
   * 0 emptyText decides.
   */
  protected readonly unknown = computed(() => (this.total() ? '' : emptyText(this.widgetService, '')));
  protected readonly transactions = computed(() => transactionsOf(this.widgetService));
  protected readonly change = computed(() => {
    const before = this.values()?.previousTotal ?? null;
    // Null means that there is nothing to compare with and hides the line, while a difference of 0
    // stays visible. After 120 dollars before and 90 now, the change is -3000 cents.
    return before === null ? null : this.total() - cents(before);
  });
  /**
   * In cents, so it can be compared with the total. Without a goal it is 0, which hides the bar
   * and keeps the template from reading a percentage divided by 0.
   */
  protected readonly goal = computed(() => cents(this.widgetService.GetWidgetGoal() ?? 0));
  protected readonly percent = computed(() => Math.min(100, (this.total() / this.goal()) * 100));
  protected readonly left = computed(() => {
    const left = this.goal() - this.total();
    // Less than one dollar over still counts as on the goal. With a goal of 50000 cents, a total
    // of 50099 leaves -99 and is right on it, while 50100 leaves -100 and is over. This has to
    // come before the test for a negative rest, which would otherwise catch both.
    if (left > -100 && left <= 0) return `Right on your goal of ${formatTotal(this.goal())}`;
    return left < 0
      ? `${formatTotal(-left)} over your goal`
      : `${formatTotal(left)} left of ${formatTotal(this.goal())}`;
  });
}
