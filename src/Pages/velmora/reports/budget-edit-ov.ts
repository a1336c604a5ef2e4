/*
 * Edits one budget amount in a dialog. The draft starts from the given amount, checks for an empty
 * field and sends the amount with the target and month from the dialog's data. A successful save
 * closes the dialog with true, which tells the report page to load its figures again, while Cancel
 * closes it without a value.
 */
import { Component } from '@angular/core';
import type { BudgetTarget } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface BudgetEditData {
  /** The category and the month of the budget. */
  title: string;
  subtitle: string;
  /** In dollars. */
  amount: number;
  target: BudgetTarget;
  /** The month as "YYYY-MM". */
  yearMonth: string;
}

/** Changes a budget in a report. Returns true if it was saved. */
@Component({
  selector: 'budget-edit-ov',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="budget.fields" (submit)="SetBudget()">
      <h2>{{ data().title }}</h2>
      <p class="qf-muted">{{ data().subtitle }}</p>
      <qf-number-field
        placeholder="$0"
        [options]="{ decimalPlaces: 0, selectOnFocus: true }"
        [formField]="budget.fields.amount"
        >Budget</qf-number-field
      >
      <div class="qf-dialog-actions">
        @if (budget.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="qf-button" [busy]="budget.busy()">Save</button>
      </div>
    </form>
  `,
  styles: `
    p {
      margin: -8px 0 0;
    }
  `,
})
export class BudgetEditOv extends OverlayContent<BudgetEditData, true> {
  protected readonly budget = draft({
    // The field takes no decimals, so 49.6 starts as 50. The type allows null because the field
    // can be emptied.
    start: () => ({ amount: Math.round(this.data().amount) as number | null }),
    // An empty field is refused here, but 0 is accepted as a budget.
    check: ({ amount }) => ({ amount: amount === null ? 'Please enter an amount.' : '' }),
    send: ({ amount }, once): Promise<object> => {
      const { target, yearMonth } = this.data();
      // The request needs a number, so null would become 0. It is `check` that refuses an empty
      // field.
      const data = { ...target, yearMonth, amount: amount ?? 0 };
      return API.fetchV3({ method: 'POST', action: 'budget/set-amount', data, ...once });
    },
    says: () => [`the budget for ${this.data().title}`, 'was changed'],
  });

  protected async SetBudget(): Promise<void> {
    // If the save fails, the dialog stays open and has room for the message.
    if (await this.budget.send()) this.closeDialog?.(true);
  }
}
