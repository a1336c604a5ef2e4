import { Component, linkedSignal } from '@angular/core';
import type { TradelineUserData } from '../../../contract/report.ts';
import { change } from '../../shared/change/change';
import { SaveTradelineInput } from '../../shared/data/report-data';
import { Busy } from '../../shared/directives/busy';
import { ToolTipComponent } from '../../shared/display/tool-tip';
import { NumberField } from '../../shared/forms/number/number-field';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { MoneyFormat } from '../../shared/pipes/money-format';
import { changedFields } from '../../shared/util/diff';

export interface LoanEditData {
  id: string;
  loanname: string;
  apr: number | null;
  payment: number | null;
  balance: number;
  /** The highest monthly payment that can be entered. */
  mprange: number;
}

/** Corrects the rate and the payment of a loan from the credit report. Returns true after saving them. */
@Component({
  selector: 'loan-edit-dialog',
  imports: [Busy, MoneyFormat, NumberField, ToolTipComponent],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().loanname }}</h2>
      <form novalidate (submit)="$event.preventDefault(); LoanInfoSave()">
        <qf-number-field look="percent" placeholder="7%" [max]="50" [value]="apr()" (valueChange)="apr.set($event)"
          >Interest rate</qf-number-field
        >
        <qf-number-field
          placeholder="$300"
          [max]="data().mprange"
          [value]="payment()"
          (valueChange)="payment.set($event)"
          >Monthly payment</qf-number-field
        >
        <dl class="qf-facts">
          <div>
            <dt>Balance <tool-tip label="About the balance" [popupcontent]="balance_text" /></dt>
            <dd>{{ data().balance | moneyformat: '$' }}</dd>
          </div>
        </dl>
        @if (loan.problem(); as text) {
          <p class="qf-message bad" role="alert">{{ text }}</p>
        }
        <div class="qf-dialog-actions">
          <button class="qf-button grey-dark" type="button" (click)="LoanInfoCancel()">Cancel</button>
          <button class="qf-button" [busy]="loan.busy()">Save</button>
        </div>
      </form>
    </div>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--qf-5);
      margin-top: var(--qf-4);
    }
    p {
      margin: 0;
    }
  `,
})
export class LoanEditDialog extends OverlayContent<LoanEditData, boolean | null> {
  protected readonly apr = linkedSignal(() => this.data().apr);
  protected readonly payment = linkedSignal(() => this.data().payment);
  protected readonly loan = change({
    send: (facts: TradelineUserData, once) => SaveTradelineInput([facts], once),
    says: () => [`the terms of ${this.data().loanname}`, 'were saved'],
  });
  protected readonly balance_text =
    "The balance is automatically updated from your TransUnion credit report. Creditors usually update TransUnion once a month, so don't be surprised if your latest balance is not reflected yet.";

  protected async LoanInfoSave(): Promise<void> {
    const { id: tradeLineLogicalId, apr, payment } = this.data();
    const before = { interestRate: apr, monthlyPayment: payment };
    const changes = changedFields(before, { interestRate: this.apr(), monthlyPayment: this.payment() });
    if (!Object.keys(changes).length) return this.closeDialog?.(null);
    if (await this.loan.run({ tradeLineLogicalId, ...changes })) this.closeDialog?.(true);
  }

  protected LoanInfoCancel(): void {
    this.closeDialog?.(null);
  }
}
