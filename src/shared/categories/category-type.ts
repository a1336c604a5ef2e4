/*
 * Asks whether a category is for spending, for income or for both, and holds the answer as two
 * flags in a two-way model. The option texts are also the values of the radio group, so the flags
 * are turned into a text for display, and a chosen text back into flags. Choosing both also opens
 * a dialog about entering the budget.
 */
import { Component, computed, model } from '@angular/core';
import type { CategoryRecord } from '../../../contract/categories.ts';
import { pageParts } from '../forms/page-parts';
import { DeleteConfirmOv } from '../overlay/delete-confirm-ov';
import { dialogHost } from '../overlay/modal-dialog';

export type CategoryKind = Pick<CategoryRecord, 'income' | 'mixed'>;

const options = ['Mostly Expenses', 'Mostly Income', 'Both Expenses & Income'] as const;

/** Whether a category is for spending, for income, or for both. */
@Component({
  selector: 'category-type',
  imports: [pageParts],
  template:
    '<radio-group stacked question="Type" [answers]="answers" [value]="chosen()" (valueChange)="Choose($event)" />',
})
export class CategoryType {
  readonly kind = model.required<CategoryKind>();

  protected readonly answers = options.map((option) => [option, option] as const);
  /**
   * The mixed flag is tested first, so it wins if both flags are set.
   */
  protected readonly chosen = computed(() => options[this.kind().mixed ? 2 : this.kind().income ? 1 : 0]);

  private readonly _dialog = dialogHost();

  protected Choose(option: (typeof options)[number]): void {
    const mixed = option === 'Both Expenses & Income';
    // For the mixed option, income becomes false, so a choice made here never sets both flags.
    this.kind.set({ income: option === 'Mostly Income', mixed });
    if (!mixed) return;
    void this._dialog.Ask(
      DeleteConfirmOv,
      {
        title: 'Income and Expenses Category Type',
        content:
          'You\'ve selected a category type that includes both Income and Expenses. To set your budget for this category, use "+" before the amount if you expect your income to be higher than your expenses. Otherwise, simply enter the amount.',
        keepBtnText: 'OK',
        keepBtnClass: 'blue',
        hideDeleteBtn: true,
      },
      { withclose: false },
    );
  }
}
