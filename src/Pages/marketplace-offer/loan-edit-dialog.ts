import { Component, linkedSignal, signal } from '@angular/core';
import { HttpFailure } from '../../shared/api/api';
import { SaveTradelineInput } from '../../shared/data/report-data';
import { ToolTipComponent } from '../../shared/display/tool-tip';
import { NumberField } from '../../shared/forms/number/number-field';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { MoneyFormat } from '../../shared/pipes/money-format';

export interface LoanEditData {
  id: string;
  loanname: string;
  apr: number | null;
  payment: number | null;
  balance: number;
  /** The highest monthly payment that can be entered. */
  mprange: number;
}

const shown_for = 2_400;

/** Corrects the rate and the payment of a loan from the credit report. Returns true after saving them. */
@Component({
  selector: 'loan-edit-dialog',
  imports: [MoneyFormat, NumberField, ToolTipComponent],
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
        @if (api_fail()) {
          <p class="qf-message bad" role="alert">We couldn't save this. Please try again.</p>
        }
        <div class="qf-dialog-actions">
          <button class="grey-dark" type="button" (click)="LoanInfoCancel()">Cancel</button>
          <button class="blue" [class.loadactive]="saving_fields()" [attr.aria-busy]="saving_fields()">Save</button>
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
  protected readonly saving_fields = signal(false);
  protected readonly api_fail = signal(false);
  protected readonly balance_text =
    "The balance is automatically updated from your TransUnion credit report. Creditors usually update TransUnion once a month, so don't be surprised if your latest balance is not reflected yet.";

  protected async LoanInfoSave(): Promise<void> {
    if (this.saving_fields()) return;
    const { id: tradeLineLogicalId, apr, payment } = this.data();
    const [interestRate, monthlyPayment] = [this.apr(), this.payment()];
    if (interestRate === apr && monthlyPayment === payment) return this.closeDialog?.(null);
    this.saving_fields.set(true);
    try {
      await SaveTradelineInput([{ tradeLineLogicalId, interestRate, monthlyPayment }]);
      this.closeDialog?.(true);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.saving_fields.set(false);
      this.api_fail.set(true);
      setTimeout(() => this.api_fail.set(false), shown_for);
    }
  }

  protected LoanInfoCancel(): void {
    this.closeDialog?.(null);
  }
}
