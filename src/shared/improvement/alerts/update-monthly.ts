/*
 * Asks for a monthly amount and runs the payoff simulation with it before handing the amount back
 * to whoever opened the dialog. A failed request leaves the dialog open with a message, so the
 * member can try again.
 */
import { Component, linkedSignal, signal } from '@angular/core';
import { HttpFailure } from '../../api/api';
import { NumberField } from '../../forms/number/number-field';
import { OverlayContent } from '../../overlay/overlay-content';
import { RunPayoffSimulation } from '../alert-calls';

/**
 * Serves as both the dialog's input and its result. The input may be null, but RunSim always
 * closes with a number.
 */
interface Payment {
  /** Dollars. */
  payment: number | null;
}

/** How much a member can put towards collections. It closes with the amount once the plan has been worked out for it. */
@Component({
  selector: 'update-monthly',
  imports: [NumberField],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); RunSim()">
      <h2>How much can you comfortably afford to pay toward your collections account(s)?</h2>
      <qf-number-field
        placeholder="$0"
        [value]="payment()"
        [max]="100_000"
        [options]="{ decimalPlaces: 0 }"
        [problem]="problem()"
        (valueChange)="payment.set($event)"
        >Each month</qf-number-field
      >
      <div class="qf-dialog-actions">
        <button class="blue" type="submit" [class.loadactive]="saving_payment()" [attr.aria-busy]="saving_payment()">
          Submit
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
export class UpdateMonthly extends OverlayContent<Payment, Payment> {
  /**
   * Starts with the amount passed in and can be edited; new data replaces the edit.
   */
  protected readonly payment = linkedSignal(() => this.data().payment);
  protected readonly saving_payment = signal(false);
  protected readonly problem = signal('');

  protected async RunSim(): Promise<void> {
    // The button only looks busy and isn't disabled, so a second submit has to be stopped here.
    if (this.saving_payment()) return;
    // A missing amount counts as 0, both for the simulation and in the result.
    const payment = this.payment() ?? 0;
    this.saving_payment.set(true);
    this.problem.set('');
    try {
      await RunPayoffSimulation(payment);
      this.closeDialog?.({ payment });
    } catch (failure) {
      // Only failures of the request are shown next to the field; any other error is passed on.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.saving_payment.set(false);
    }
  }
}
