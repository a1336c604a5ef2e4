import { Component, computed, linkedSignal, signal } from '@angular/core';
import type { BudgetTarget } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { Busy } from '../../../shared/directives/busy';
import { NumberField } from '../../../shared/forms/number/number-field';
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
  imports: [Busy, NumberField],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); SetBudget()">
      <h2>{{ data().title }}</h2>
      <p class="qf-muted">{{ data().subtitle }}</p>
      <qf-number-field
        placeholder="$0"
        [value]="amount()"
        [max]="999_999_999"
        [options]="{ decimalPlaces: 0, selectOnFocus: true }"
        [problem]="error()"
        (valueChange)="amount.set($event)"
        >Budget</qf-number-field
      >
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="qf-button" [busy]="isLoadingAmount()">Save</button>
      </div>
    </form>
  `,
  styles: `
    p {
      margin: 4px 0 16px;
    }
  `,
})
export class BudgetEditOv extends OverlayContent<BudgetEditData, true> {
  protected readonly amount = linkedSignal<number | null>(() => Math.round(this.data().amount));
  private readonly _missing = signal(false);
  private readonly _change = change({
    send: (amount: number, once) => {
      const { target, yearMonth } = this.data();
      return API.fetchV3({
        method: 'POST',
        action: 'budget/set-amount',
        data: { ...target, yearMonth, amount },
        ...once,
      });
    },
    says: () => [`the budget for ${this.data().title}`, 'was changed'],
  });
  protected readonly error = computed(
    () => this._change.problem() || (this._missing() ? 'Please enter an amount.' : ''),
  );
  protected readonly isLoadingAmount = this._change.busy;

  protected async SetBudget(): Promise<void> {
    const amount = this.amount();
    this._missing.set(amount === null);
    if (amount !== null && (await this._change.run(amount))) this.closeDialog?.(true);
  }
}
