/*
 * Edits one whole-dollar amount in a dialog and closes only after the caller's `save` has
 * succeeded. The typed amount, the busy state and the problem text are signals that the template
 * reads; submitting runs `Save`, which updates the latter two and passes the amount to the closing
 * call.
 */
import { Component, linkedSignal, signal } from '@angular/core';
import { NumberField } from '../forms/number/number-field';
import { HttpFailure } from '../http/failure';
import { OverlayContent } from './overlay-content';

export interface AmountData {
  title: string;
  label: string;
  /** In whole dollars. */
  amount: number | null;
  max: number;
  button: string;
  /** The text of the button while the amount is unchanged. */
  confirm?: string;
  /** 0 is not accepted as an amount. */
  required?: boolean;
  /**
   * A rejection with an `HttpFailure` keeps the dialog open and shows its message under the
   * member's entry.
   */
  save: (amount: number) => Promise<unknown>;
}

/** Asks for an amount. Returns it once it is saved. */
@Component({
  selector: 'amount-ov',
  imports: [NumberField],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>{{ data().title }}</h2>
      <qf-number-field
        placeholder="$0"
        [value]="amount()"
        [max]="data().max"
        [options]="{ decimalPlaces: 0 }"
        [readonly]="inprogress()"
        [problem]="problem()"
        (valueChange)="amount.set($event)"
        >{{ data().label }}</qf-number-field
      >
      <div class="qf-dialog-actions">
        <button class="blue" type="submit" [class.loadactive]="inprogress()" [attr.aria-busy]="inprogress()">
          {{ (data().amount && data().amount === amount() && data().confirm) || data().button }}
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
export class AmountOv extends OverlayContent<AmountData, number> {
  /**
   * Starts from the given amount and can then be edited. If the data changes, the edit is replaced
   * by the new amount.
   */
  protected readonly amount = linkedSignal(() => this.data().amount);
  protected readonly inprogress = signal(false);
  protected readonly problem = signal('');

  protected async Save(): Promise<void> {
    // An empty field counts as 0, which is saved unless `required` is set.
    const amount = this.amount() ?? 0;
    if (!amount && this.data().required) return this.problem.set('Please enter an amount.');
    // A second submit during a save is ignored, so the amount isn't sent twice.
    if (this.inprogress()) return;
    this.inprogress.set(true);
    this.problem.set('');
    try {
      await this.data().save(amount);
      this.closeDialog?.(amount);
    } catch (failure) {
      // Other errors are passed on, because they have no text meant for the member.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.inprogress.set(false);
    }
  }
}
