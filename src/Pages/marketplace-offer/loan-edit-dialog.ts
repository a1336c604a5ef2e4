/*
 * Lets a member correct two terms of a loan in a form whose draft starts from the values passed
 * in. Saving compares the draft with those values and sends just the differences. The dialog
 * closes with true after a successful save and with null if nothing was saved, which tells the
 * opener whether its data is out of date.
 */
import { Component } from '@angular/core';
import { draft } from '../../shared/change/draft';
import { SaveTradelineInput } from '../../shared/data/report-data';
import { pageParts } from '../../shared/forms/page-parts';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { MoneyFormat } from '../../shared/pipes/money-format';
import { changedFields, isSame } from '../../shared/util/diff';

/**
 * The opener supplies all of this. The id names the loan when saving, while loanname and balance
 * are only shown and can't be edited here.
 */
export interface LoanEditData {
  id: string;
  loanname: string;
  /**
   * Like payment, this may be null if no value is known; the draft then starts with null for that
   * field.
   */
  apr: number | null;
  payment: number | null;
  balance: number;
  /** The highest monthly payment that can be entered. */
  mprange: number;
}

/** Corrects the rate and the payment of a loan from the credit report. Returns true after saving them. */
@Component({
  selector: 'loan-edit-dialog',
  imports: [MoneyFormat, pageParts],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().loanname }}</h2>
      <form [formRoot]="loan.fields" (submit)="LoanInfoSave()">
        <qf-number-field look="percent" placeholder="7%" [max]="50" [formField]="loan.fields.interestRate"
          >Interest rate</qf-number-field
        >
        <qf-number-field placeholder="$300" [max]="data().mprange" [formField]="loan.fields.monthlyPayment"
          >Monthly payment</qf-number-field
        >
        <dl class="qf-facts">
          <div>
            <dt>Balance <tool-tip label="About the balance" [popupcontent]="balance_text" /></dt>
            <dd>{{ data().balance | moneyformat: '$' }}</dd>
          </div>
        </dl>
        @if (loan.problem(); as text) {
          <field-message role="alert" [text]="text" />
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
      margin-top: var(--qf-4);
    }
    p {
      margin: 0;
    }
  `,
})
export class LoanEditDialog extends OverlayContent<LoanEditData, boolean | null> {
  protected readonly loan = draft({
    start: () => ({ interestRate: this.data().apr, monthlyPayment: this.data().payment }),
    send: (loan, once): Promise<unknown> => {
      // If the rate goes from 7 to 6 and the payment stays at 300, only interestRate is sent along
      // with the id. The payment that the member didn't touch is thus not submitted as a
      // correction.
      const changes = changedFields(this.loan.before(), loan);
      return SaveTradelineInput([{ tradeLineLogicalId: this.data().id, ...changes }], once);
    },
    says: () => [`the terms of ${this.data().loanname}`, 'were saved'],
  });
  protected readonly balance_text =
    "The balance is automatically updated from your TransUnion credit report. Creditors usually update TransUnion once a month, so don't be surprised if your latest balance is not reflected yet.";

  protected async LoanInfoSave(): Promise<void> {
    // Unchanged values close the dialog without a request. If sending fails, neither branch closes
    // it, so the entries stay in the form and the problem appears above the buttons.
    if (isSame(this.loan(), this.loan.before())) this.closeDialog?.(null);
    else if (await this.loan.send()) this.closeDialog?.(true);
  }

  protected LoanInfoCancel(): void {
    // Gives null rather than true, so an opener that tests the answer skips its reload.
    this.closeDialog?.(null);
  }
}
