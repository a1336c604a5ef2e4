/*
 * Shows the month's totals for income and expenses, with a line for goals if there is something to
 * show. The figures come from the month's budget_summary, and the goals line from its categories.
 * The two budgeted amounts can be edited only in a simple budget, and while one of them is loading
 * the other is locked, so that they don't change at the same time.
 */
import { Component, computed, input } from '@angular/core';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import { BudgetAmount } from './budget-amount';
import { dollars, earnedText, targetOf } from './budget-rules';

/**
 * The month's total income and spending. In a simple budget, these are the only two amounts, and members set them here.
 */
@Component({
  selector: 'budget-summary',
  imports: [BudgetAmount],
  template: `
    <div class="line">
      <span class="qf-name">Income</span>
      <span class="qf-money" [class.qf-good]="summary().actualIncome > 0">{{
        earnedText(summary().actualIncome)
      }}</span>
      <budget-amount
        #income
        class="qf-support qf-muted"
        name="Income"
        [amount]="summary().budgetedIncome"
        [editable]="editable() && !expenses.isLoadingAmount()"
        [target]="income_target()"
        [month]="month().current_year_month"
      />
      <span class="qf-support qf-muted">earned</span>
    </div>
    <div class="line">
      <span class="qf-name">Expenses</span>
      <span class="qf-money">{{ dollars(summary().actual) }}</span>
      <budget-amount
        #expenses
        class="qf-support qf-muted"
        name="Expenses"
        [amount]="summary().budgeted"
        [editable]="editable() && !income.isLoadingAmount()"
        [target]="{}"
        [month]="month().current_year_month"
      />
      <span class="qf-support qf-muted">spent</span>
    </div>
    @if (goals(); as goals) {
      <div class="line">
        <span class="qf-name">{{ goals.userCategoryName }}</span>
        <span class="qf-money">{{ dollars(goals.actual) }}</span>
        <span class="qf-support qf-muted">{{ dollars(goals.amount) }} budgeted</span>
        <span class="qf-support qf-muted">saved</span>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 18px;
    }
    .line {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: 6px 12px;
      align-items: baseline;
    }
    .line > :nth-child(even) {
      justify-self: end;
    }
  `,
})
export class BudgetSummary {
  readonly month = input.required<BudgetMonthData>();

  protected readonly dollars = dollars;
  protected readonly earnedText = earnedText;
  /**
   * Derived from the input, so new data for the month updates the totals without any copy to keep
   * in step.
   */
  protected readonly summary = computed(() => this.month().budget_summary);
  /**
   * Both conditions must hold: in the other modes these amounts are only displayed, and a past
   * month's budget stays as it is.
   */
  protected readonly editable = computed(
    () => this.month().budgetingMode === 'BY_SIMPLE' && this.month().active_month_type !== 'previous',
  );
  /**
   * A goals category with neither a budget nor savings gives undefined, and the template then
   * leaves out the line. Either figure alone is enough: amount 0 with 50 saved is shown.
   */
  protected readonly goals = computed(() =>
    this.month().categories.find(({ isGoal, amount, actual }) => isGoal && (amount || actual)),
  );
  /**
   * A category has no subcategory fields, so targetOf returns just its userCategoryId. That id
   * sets the income apart from the expenses, whose target in the template is an empty object.
   */
  protected readonly income_target = computed(() => {
    const income = this.month().categories.find(({ isIncomeCategory }) => isIncomeCategory);
    return income ? targetOf(income) : {};
  });
}
