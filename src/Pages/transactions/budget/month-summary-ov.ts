/*
 * Shows a dialog with a month's title, message, figures and leftover. The opener passes the month
 * as a signal inside the dialog's data, and the texts are computed from it, so they stay current
 * while the dialog is open.
 */
import { Component, computed, type Signal } from '@angular/core';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { BudgetSummary } from './budget-summary';
import { leftoverText, monthMessage, monthText } from './budget-rules';

export interface MonthSummaryData {
  /** The month on the page. It changes while the summary is open. */
  month: Signal<BudgetMonthData>;
  first_name: string;
}

/** A summary of the whole month. */
@Component({
  selector: 'month-summary-ov',
  imports: [BudgetSummary],
  template: `
    <div class="qf-dialog">
      <h2>{{ title() }}</h2>
      <p>{{ message() }}</p>
      <budget-summary [month]="month()" />
      @if (leftover()) {
        <p class="qf-support qf-muted">{{ leftover() }}</p>
      }
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 20px;
    }
    .qf-muted {
      margin: 18px 0 0;
    }
  `,
})
export class MonthSummaryOv extends OverlayContent<MonthSummaryData, void> {
  /**
   * The first call reads the dialog's data, the second the signal within it. Both are tracked, so
   * a new month reaches the other computed values.
   */
  protected readonly month = computed(() => this.data().month());
  protected readonly title = computed(() => monthText(this.month().current_year_month));
  protected readonly message = computed(() => monthMessage(this.month(), this.data().first_name));
  /**
   * An empty text hides the paragraph for previous and next months.
   */
  protected readonly leftover = computed(() =>
    this.month().active_month_type === 'current' ? leftoverText(this.month().leftover) : '',
  );
}
