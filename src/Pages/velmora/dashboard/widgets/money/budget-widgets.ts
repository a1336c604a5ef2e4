/*
 * Shows the current month's budget on two cards, one with the daily allowance and one with
 * spending against the plan. Each card first narrows its loaded values to a budget or null, and
 * the rest of the card follows from that: figures if there is one, an invitation to set one up if
 * not. Amounts arrive in dollars and are converted to cents for display.
 */
import { Component, computed } from '@angular/core';
import { addressKind } from '../../../../../shared/core/address-kind';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { formatMonth } from '../../../../../shared/util/dates';
import { cents, formatTotal } from '../../../../../shared/util/money';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

const has_budget_page = (): boolean => addressKind('/budget') === 'page';

/**
 * What is left for the month, in total and per day.
 */
@Component({
  selector: 'left-to-spend',
  imports: [pageParts, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (budget(); as left) {
        <qf-figure [cents]="cents(left.leftToSpend)" />
        <p class="qf-support">{{ per_day() }} left to spend per day this month</p>
      } @else {
        <p class="qf-muted">Set up a budget to see what you can spend each day.</p>
        @if (has_page) {
          <button class="qf-button blue-brds" type="button" (click)="GoToBudget()">Set up your budget</button>
        }
      }
    </widget-card>
  `,
  styles: `
    p {
      margin: 4px 0 12px;
    }
  `,
})
export class LefToSpend extends WidgetBase<'#LEFT_TO_SPEND'> {
  protected readonly cents = cents;
  protected readonly has_page = has_budget_page();
  protected readonly budget = computed(() => {
    const values = this.values();
    // Tests for the field and not for its amount, because 0 left to spend is still a budget. The
    // test also narrows the type for the template.
    return values && 'leftToSpend' in values ? values : null;
  });
  protected readonly per_day = computed(() => formatTotal(cents(this.budget()?.leftToSpendPerDay ?? 0)));

  protected GoToBudget(): void {
    this._Open('home/budget');
  }
}

/** The path after "home/budget", because the service may send a complete address. */
export const budgetPath = (address: string): string => {
  // The rest is an empty string if the address ends with "home/budget" and undefined if it doesn't
  // contain it, so only undefined returns the address unchanged. "/app/home/budget?month=3"
  // becomes "home/budget?month=3".
  const [, rest] = address.split('home/budget');
  return rest === undefined ? address : `home/budget${rest}`;
};

/**
 * How the month is going. The bar turns red when the amount left is below 0, because its width
 * stops at 100 percent and can't show overspending.
 */
@Component({
  selector: 'month-budget',
  imports: [pageParts, WidgetCard],
  template: `
    <widget-card [widget]="this" [title]="title()">
      @if (summary(); as month) {
        <qf-figure [cents]="cents(month.left)" />
        <p class="qf-support qf-muted">Left to spend</p>
        <div class="qf-bar"><i [class.red]="month.left < 0" [style.width.%]="percent()"></i></div>
        <p class="ends qf-support">
          <span>{{ total(cents(month.spent)) }} <span class="qf-muted">spent</span></span>
          <span>{{ total(cents(month.budgeted)) }} <span class="qf-muted">budgeted</span></span>
        </p>
      } @else {
        <p class="qf-muted">Plan what you spend, and see here how the month is going.</p>
      }
      @if (has_page) {
        <button class="qf-link" type="button" (click)="GoToBudget()">
          {{ summary() ? 'View Budget' : 'Set up your budget' }}
        </button>
      }
    </widget-card>
  `,
  styles: `
    p {
      margin: 0 0 12px;
    }
    .ends {
      display: flex;
      justify-content: space-between;
      margin-top: 8px;
    }
  `,
})
export class MonthBudget extends WidgetBase<'#MONTH_BUDGET'> {
  protected readonly cents = cents;
  protected readonly total = formatTotal;
  protected readonly has_page = has_budget_page();
  /**
   * The month comes from the service's date, so the title doesn't depend on the loaded values.
   */
  protected readonly title = computed(() => `${formatMonth(this.widgetService.today())} Budget`);
  protected readonly summary = computed(() => {
    const summary = this.values()?.summary;
    // A summary can be present without a budget, so its existence alone isn't enough.
    return summary && 'budgeted' in summary ? summary : null;
  });
  protected readonly percent = computed(() => {
    const { spent = 0, budgeted = 0 } = this.summary() ?? {};
    // Dividing by 1 if nothing is budgeted avoids NaN for 0 of 0. Spending 30 of 120 gives 25, and
    // 50 of 0 gives 5000, which is capped at 100.
    return Math.min(100, (spent / (budgeted || 1)) * 100);
  });

  protected GoToBudget(): void {
    // Without an address from the service, the general budget page opens.
    this._Open(budgetPath(this.values()?.budgetUrl ?? 'home/budget'));
  }
}
