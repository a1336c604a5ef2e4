/*
 * Shows the past months of one budget line as a bar chart, starting as a button that requests
 * them. Once a chart is on screen, an effect requests it again when the month or the line's total
 * changes. The loading, failed and history signals decide between them what the template shows: a
 * chart if there is history, otherwise the button with any failure message below it.
 */
import { Component, computed, effect, input, signal, untracked } from '@angular/core';
import type { BudgetCategoryRow, BudgetTarget } from '../../../../contract/budget.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import type { ChartPoint } from '../../../shared/display/chart/plot';
import { HistoryChartComp } from '../../../shared/display/history-chart/history-chart';
import { pageParts } from '../../../shared/forms/page-parts';
import { addDollars } from '../../../shared/util/money';
import { dollars } from './budget-rules';

/** The totals of a line for the last months. They are loaded when the member asks for them. */
@Component({
  selector: 'line-history',
  imports: [HistoryChartComp, pageParts],
  template: `
    @if (history(); as history) {
      <section class="qf-card" aria-labelledby="line-history">
        <div class="qf-card-head">
          <h2 id="line-history">Historical {{ kind() }}</h2>
          <span class="qf-support qf-muted">{{ average() }}</span>
        </div>
        <history-chart type="bar" [label]="kind()" [data]="history" [tooltip]="{ dateFormat: 'MMM YYYY' }" />
      </section>
    } @else {
      <button class="qf-link" type="button" [busy]="loading()" (click)="GetHistoricalInfo()">
        show historical {{ kind() }}
      </button>
      @if (failed()) {
        <p class="qf-message bad" role="alert">{{ failed() }}</p>
      }
    }
  `,
  styleUrl: 'line-history.scss',
})
export class LineHistory {
  readonly target = input.required<BudgetTarget>();
  readonly row = input.required<BudgetCategoryRow>();
  /** The last month, as "YYYY-MM". */
  readonly month = input.required<string>();

  /**
   * The order matters when several flags are set: income wins over goal, and goal over debt. A row
   * that is both a goal and a debt category reads "savings".
   */
  protected readonly kind = computed(() => {
    const { isIncomeCategory, isDebtCategory, isGoal } = this.row();
    if (isIncomeCategory) return 'income';
    if (isGoal) return 'savings';
    return isDebtCategory ? 'payments' : 'spending';
  });
  protected readonly history = signal<ChartPoint[] | null>(null);
  private readonly _average = signal<number | null>(null);
  /**
   * Without an average, the heading falls back to the sum of the loaded points: values of 20 and
   * 30 give the text for 50, followed by "so far".
   */
  protected readonly average = computed(() => {
    const average = this._average();
    if (average !== null) return `${dollars(average)} a month`;
    return `${dollars(addDollars(...(this.history() ?? []).map(({ value }) => value)))} so far`;
  });
  protected readonly loading = signal(false);
  protected readonly failed = signal('');

  constructor() {
    // The history follows the month and the line's total.
    const total = computed(() => `${this.month()} ${this.row().actual}`);
    // The effect depends on the computed text alone, so a new row object with the same total
    // causes no request. Reading the history and making the request are untracked; otherwise the
    // signals that the request reads and sets would run the effect again.
    effect(() => {
      total();
      if (untracked(this.history)) void untracked(() => this.GetHistoricalInfo());
    });
  }

  protected async GetHistoricalInfo(): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    this.failed.set('');
    try {
      const data = { ...this.target(), yearMonth: this.month() };
      const answer = await API.fetchV3({ method: 'POST', action: 'budget/line-history', data, events: false });
      const { history, average } = accepted(answer);
      this._average.set(average);
      this.history.set(history);
    } catch (failure) {
      // Other errors are passed on, but the finally block still ends the loading state first.
      if (!(failure instanceof HttpFailure)) throw failure;
      // Clearing the history brings back the button, since the template has room for the message
      // only in that branch.
      this.history.set(null);
      this.failed.set(failure.message);
    } finally {
      this.loading.set(false);
    }
  }
}
