/*
 * Shows the type of an account as a one-row list of facts, taken from the user data of its
 * tradeline.
 */
import { Component, computed, input } from '@angular/core';
import type { TradelineUserData } from '../../../../contract/report.ts';

/** The details of an account that isn't synced. */
@Component({
  selector: 'account-details',
  template: `
    <h2>Account Details</h2>
    <dl class="qf-facts">
      <div>
        <dt>Account Type</dt>
        <dd>{{ type() }}</dd>
      </div>
    </dl>
  `,
  styleUrl: 'facts.scss',
  host: { class: 'qf-card' },
})
export class TrdAccountDetails {
  readonly fields = input.required<TradelineUserData>();

  protected readonly type = computed(() => {
    const account = this.fields().financialAccountUserData;
    // An empty account type also falls through to the loan type. Without either, the row has no
    // value.
    return account?.qfAccountType || account?.qfLoanType;
  });
}
