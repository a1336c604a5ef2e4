import { Component, computed, input, output, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import type { BudgetCategoryRow, BudgetMonthData } from '../../../../contract/budget.ts';
import { CategoryMark } from '../../../shared/categories/category-mark';
import { Icon } from '../../../shared/display/icon';
import { ToolTipComponent } from '../../../shared/display/tool-tip';
import { BudgetLine } from './budget-line';
import { dollars } from './budget-rules';

/** A category of the month. Its parts fold away. */
@Component({
  selector: 'budget-row',
  imports: [BudgetLine, CategoryMark, Icon, ToolTipComponent],
  templateUrl: 'budget-row.html',
  styleUrl: 'budget-row.scss',
})
export class BudgetRow {
  readonly row = input.required<BudgetCategoryRow>();
  readonly month = input.required<BudgetMonthData>();
  /** Dollars of income that are left after this row; without a number it doesn't say. */
  readonly left = input<number>();
  /** The key of the line that the member wants to look into. */
  readonly opened = output<string>();
  /** The member wants another debt or goal in it. */
  readonly added = output();

  protected readonly showMore = signal(false);
  protected readonly parts = computed(() => this.row().group.filter(({ isSyncedCreditCard }) => !isSyncedCreditCard));
  protected readonly cards = computed(() => this.row().group.filter(({ isSyncedCreditCard }) => isSyncedCreditCard));
  protected readonly addable = computed(() => {
    if (this.row().isDebtCategory) return 'add debt';
    return this.row().isGoal && this.month().active_month_type !== 'previous' ? 'add goal' : '';
  });
  protected readonly dollars = dollars;
  protected readonly down = down;
  protected readonly about_cards =
    'What you buy with these cards counts in its own category. Payments to the cards would count it twice, so they are left out of your budget.';

  protected ShowMoreToggle(): void {
    this.showMore.update((open) => !open);
  }
}
