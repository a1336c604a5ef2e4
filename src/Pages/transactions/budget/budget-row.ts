import { Component, computed, input, output, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import type { BudgetCategoryRow, BudgetMonthData } from '../../../../contract/budget.ts';
import { CategoryMark } from '../../../shared/categories/category-mark';
import { pageParts } from '../../../shared/forms/page-parts';
import { mayEdit } from '../../../shared/session/user-session';
import { BudgetLine } from './budget-line';
import { dollars } from './budget-rules';

/** A category of the month. Its subcategories can be collapsed. */
@Component({
  selector: 'budget-row',
  imports: [BudgetLine, CategoryMark, pageParts],
  templateUrl: 'budget-row.html',
  styleUrl: 'budget-row.scss',
})
export class BudgetRow {
  readonly row = input.required<BudgetCategoryRow>();
  readonly month = input.required<BudgetMonthData>();
  /** The income that is left after this row, in dollars. If missing, the row doesn't show it. */
  readonly left = input<number>();
  /** Emits the key of the line whose details the member opens. */
  readonly opened = output<string>();
  /** The member wants to add a debt or goal to this row. */
  readonly added = output();

  protected readonly showMore = signal(false);
  protected readonly parts = computed(() => this.row().group.filter(({ isSyncedCreditCard }) => !isSyncedCreditCard));
  protected readonly cards = computed(() => this.row().group.filter(({ isSyncedCreditCard }) => isSyncedCreditCard));
  protected readonly addable = computed(() => {
    if (!mayEdit()) return '';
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
