/*
 * Draws one line of the budget and reports when the member opens its details. All that it shows is
 * computed from the three inputs with the helpers of budget-rules, so new month data updates it
 * and no state is kept here. Editing is left to the nested budget-amount, which gets the line's
 * amount, name and target. A line without a budget shows no bar or amount, and its label stays
 * only for screen readers.
 */
import { Component, computed, input, output } from '@angular/core';
import type { BudgetCategoryRow, BudgetGroupRow, BudgetMonthData } from '../../../../contract/budget.ts';
import { BudgetAmount } from './budget-amount';
import { figureOf, nameOf, progressOf, targetOf } from './budget-rules';

/** A line of the budget: the budgeted amount, how much of it is used, and what is left. */
@Component({
  selector: 'budget-line',
  imports: [BudgetAmount],
  template: `
    <span class="name">
      <button type="button" aria-haspopup="dialog" (click)="opened.emit()">{{ name() }}</button>
      @if (is_hidden()) {
        <span class="qf-tag">Hidden</span>
      }
    </span>
    <span class="qf-money figure" [class]="figure().tone && 'qf-' + figure().tone">{{ figure().text }}</span>
    @if (has_budget()) {
      <span class="qf-support qf-muted label">{{ figure().label }}</span>
      <span class="qf-bar" aria-hidden="true">
        @if (progress().progressInGreen) {
          <i [style.width.%]="progress().progressInGreen * 100"></i>
        }
        @if (progress().progressInRed) {
          <i class="red" [style.width.%]="progress().progressInRed * 100"></i>
        }
      </span>
      <budget-amount
        class="qf-support qf-muted budgeted"
        [amount]="line().amount"
        [editable]="line().editable"
        [signed]="row().isMixed"
        [name]="name()"
        [target]="target()"
        [month]="month().current_year_month"
      />
    } @else {
      <span class="cdk-visually-hidden">{{ figure().label }}</span>
    }
  `,
  styleUrl: 'budget-line.scss',
  host: { '[class.plain]': '!has_budget()' },
})
export class BudgetLine {
  readonly line = input.required<BudgetCategoryRow | BudgetGroupRow>();
  /** The row that this line belongs to, or is itself. */
  readonly row = input.required<BudgetCategoryRow>();
  readonly month = input.required<BudgetMonthData>();
  /** Emits when the member opens the line's details. */
  readonly opened = output();

  protected readonly name = computed(() => nameOf(this.line()));
  /**
   * Compares by identity: only the row's own line gets the tag, not the lines inside it. The
   * parent has to pass the same object as `line` and `row` for that.
   */
  protected readonly is_hidden = computed(() => this.line() === this.row() && this.row().isHidden);
  protected readonly target = computed(() => targetOf(this.line()));
  /**
   * An editable line with an amount of 0 still counts, so that the member can set one. A line that
   * can't be edited counts only if its amount isn't 0; negative amounts count too.
   */
  protected readonly has_budget = computed(() => this.line().editable || this.line().amount !== 0);
  protected readonly figure = computed(() => figureOf(this.line(), this.row(), this.month()));
  /**
   * Both values are shares of the bar, which the template multiplies by 100: 0.4 becomes a width
   * of 40%. A share of 0 draws no segment.
   */
  protected readonly progress = computed(() => progressOf(this.line(), this.row()));
}
