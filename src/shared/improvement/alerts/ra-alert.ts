import { Component, computed } from '@angular/core';
import { settings } from '../../core/settings';
import { AlertFrame } from '../alert-frame';
import { BrainAlert, onlyOne } from '../brain-alert';
import { AccountLink } from './account-link';
import { GotIt } from './got-it';

/** Accounts of somebody else that weigh on the member's score. */
@Component({
  selector: 'ra-alert',
  imports: [AccountLink, AlertFrame, GotIt],
  template: `
    <alert-frame [card]="this">
      <p>
        You are listed as an authorized user
        @if (single_trade(); as account) {
          on your <account-link [account]="account" /> account, which was reported as {{ account.maxDelinquencyMOP }}.
          You have no responsibility towards it,
        } @else {
          on accounts that are associated with negative information. You have no responsibility towards them,
        }
        and could reach a credit score of {{ content().creditScoreTo }} within {{ texttimeframe() }} by having
        {{ single_trade() ? 'it' : 'them' }} permanently removed from your report.
      </p>
      @if (!single_trade()) {
        <table>
          <thead>
            <tr>
              <th scope="col">Account</th>
              <th scope="col">Negative Information</th>
            </tr>
          </thead>
          <tbody>
            @for (account of tradelines(); track account.tradelineLogicalId) {
              <tr>
                <td><account-link [account]="account" /></td>
                <td>{{ account.maxDelinquencyMOP }}</td>
              </tr>
            }
          </tbody>
        </table>
      }
      <div>
        <h4>Your Proposed Plan</h4>
        <ol>
          <li>
            @if (single_trade(); as account) {
              Contact the primary account holder of your <account-link [account]="account" /> account and make sure you
              are removed as an authorized user.
            } @else {
              Contact the primary account holders of these accounts and make sure you are removed as an authorized user.
            }
          </li>
          <li>
            <a class="qf-link" target="_blank" rel="noopener" [href]="disputes"
              >Dispute {{ single_trade() ? 'this account' : 'these accounts' }}</a
            >
            with TransUnion to have {{ single_trade() ? 'it' : 'them' }} permanently removed from your credit report.
          </li>
          <li>
            Confirm that
            {{ single_trade() ? 'this account no longer shows up' : 'these accounts no longer show up' }} on your credit
            report.
          </li>
        </ol>
      </div>
      <got-it actions [card]="this" />
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class RAAlert extends BrainAlert {
  protected readonly disputes = settings.disputes;
  protected readonly tradelines = computed(() => this.extra().authorizedAccountsToRemove ?? []);
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));
}
