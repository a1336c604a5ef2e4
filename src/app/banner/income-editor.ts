/*
 * Asks for a yearly income in a dialog form and closes with the amount once the request has gone
 * through. The form starts from the income in the dialog's data, and Save() sends what the field
 * holds by then. A failed request leaves the dialog open with its message, so the member can try
 * again.
 */
import { Component, linkedSignal, signal } from '@angular/core';
import { API, HttpFailure } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { NumberField } from '../../shared/forms/number/number-field';
import { OverlayContent } from '../../shared/overlay/overlay-content';

interface Income {
  /** Dollars a year. */
  income: number | null;
}

/** It closes with the income once that is saved. */
@Component({
  selector: 'income-editor',
  imports: [NumberField],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>{{ data().income ? 'Is this still your income?' : 'How much do you earn?' }}</h2>
      <qf-number-field
        placeholder="$0"
        [value]="income()"
        [max]="5_000_000"
        [options]="{ decimalPlaces: 0 }"
        [readonly]="inprogress()"
        [problem]="problem()"
        (valueChange)="income.set($event)"
        >Yearly income</qf-number-field
      >
      <div class="qf-dialog-actions">
        <button class="blue" type="submit" [class.loadactive]="inprogress()" [attr.aria-busy]="inprogress()">
          {{ data().income && data().income === income() ? 'Confirm' : 'Save' }}
        </button>
      </div>
    </form>
  `,
  styles: `
    qf-number-field {
      margin-top: 20px;
    }
  `,
})
export class IncomeEditor extends OverlayContent<Income, Income> {
  /**
   * Starts from the dialog's data and is overwritten by typing. New data would replace what was
   * typed.
   */
  protected readonly income = linkedSignal(() => this.data().income);
  protected readonly inprogress = signal(false);
  protected readonly problem = signal('');

  protected async Save(): Promise<void> {
    const income = this.income();
    // Both null and 0 end here, so an income of 0 can't be saved.
    if (!income) return this.problem.set('Please enter an amount.');
    // The form can be submitted again while a request is running, and that must not send a second
    // one.
    if (this.inprogress()) return;
    this.inprogress.set(true);
    this.problem.set('');
    try {
      accepted(await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data: { income }, events: false }));
      this.closeDialog?.({ income });
    } catch (failure) {
      // Other errors go on to the caller, but the finally block still unlocks the form.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.inprogress.set(false);
    }
  }
}
