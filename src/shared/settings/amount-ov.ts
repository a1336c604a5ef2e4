import { Component, computed, linkedSignal, signal } from '@angular/core';
import { change, type Once } from '../change/change';
import { Busy } from '../directives/busy';
import { NumberField } from '../forms/number/number-field';
import { OverlayContent } from '../overlay/overlay-content';

export interface AmountData {
  title: string;
  label: string;
  /** In whole dollars. */
  amount: number | null;
  max: number;
  button: string;
  /** The text of the button while the amount is unchanged. */
  confirm?: string;
  /** An empty field doesn't stand for 0. */
  required?: boolean;
  save: (amount: number, once: Once) => Promise<void>;
}

/** Asks for an amount. Returns it once it is saved. */
@Component({
  selector: 'amount-ov',
  imports: [Busy, NumberField],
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
        <button class="qf-button" type="submit" [busy]="inprogress()">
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
  protected readonly amount = linkedSignal(() => this.data().amount);
  /** The member hasn't entered an amount. */
  private readonly _missing = signal(false);
  private readonly _change = change({
    send: (amount: number, once) => this.data().save(amount, once),
    says: () => ['the amount', 'was saved'],
  });
  protected readonly inprogress = this._change.busy;
  protected readonly problem = computed(
    () => this._change.problem() || (this._missing() ? 'Please enter an amount.' : ''),
  );

  protected async Save(): Promise<void> {
    this._missing.set(this.amount() === null && this.data().required === true);
    const amount = this.amount() ?? 0;
    if (!this._missing() && (await this._change.run(amount))) this.closeDialog?.(amount);
  }
}
