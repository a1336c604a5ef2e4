import { Component, linkedSignal, signal } from '@angular/core';
import type { BudgetTarget } from '../../../../contract/budget.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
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
  imports: [NumberField],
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
        <button class="grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="blue" [class.loadactive]="isLoadingAmount()" [attr.aria-busy]="isLoadingAmount()">Save</button>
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
  protected readonly error = signal('');
  protected readonly isLoadingAmount = signal(false);

  protected async SetBudget(): Promise<void> {
    const amount = this.amount();
    if (this.isLoadingAmount()) return;
    if (amount === null) return this.error.set('Please enter an amount.');
    const { target, yearMonth } = this.data();
    this.isLoadingAmount.set(true);
    try {
      const data = { ...target, yearMonth, amount };
      accepted(await API.fetchV3({ method: 'POST', action: 'budget/set-amount', data, events: false }));
      this.closeDialog?.(true);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.error.set(failure.message);
    } finally {
      this.isLoadingAmount.set(false);
    }
  }
}
