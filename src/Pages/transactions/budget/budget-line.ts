import { Component, computed, input } from '@angular/core';
import type { BudgetCategoryRow, BudgetGroupRow, BudgetMonthData } from '../../../../contract/budget.ts';
import { dollars, figureOf, progressOf } from './budget-rules';

/** What is budgeted for one thing, how far it is used, and what is left. */
@Component({
  selector: 'budget-line',
  template: `
    <span class="name">{{ name() }}</span>
    <span class="qf-money figure" [class]="figure().tone && 'qf-' + figure().tone">{{ figure().text }}</span>
    @if (line().amount) {
      <span class="qf-support qf-muted label">{{ figure().label }}</span>
      <span class="qf-bar" aria-hidden="true">
        <i [style.width.%]="progress().progressInGreen * 100"></i>
        @if (progress().progressInRed) {
          <i class="red" [style.width.%]="progress().progressInRed * 100"></i>
        }
      </span>
      <span class="qf-support qf-muted budgeted">{{ dollars(line().amount) }} budgeted</span>
    } @else {
      <span class="cdk-visually-hidden">{{ figure().label }}</span>
    }
  `,
  styleUrl: 'budget-line.scss',
})
export class BudgetLine {
  readonly name = input.required<string>();
  readonly line = input.required<BudgetCategoryRow | BudgetGroupRow>();
  /** The row that it is, or belongs to. */
  readonly row = input.required<BudgetCategoryRow>();
  readonly month = input.required<BudgetMonthData>();

  protected readonly dollars = dollars;
  protected readonly figure = computed(() => figureOf(this.line(), this.row(), this.month()));
  protected readonly progress = computed(() => progressOf(this.line()));
}
