/*
 * Explains how to get off accounts where the member is merely an authorized user. A single account
 * is named in the text with its reported delinquency, while several are listed in a table. The
 * steps lead from the primary holder to a dispute with the bureau and then to a check of the
 * report. The choice between one and several also drives the grammar, so the sentences agree in
 * number throughout.
 */
import { Component, computed } from '@angular/core';
import { settings } from '../../core/settings';
import { pageParts } from '../../forms/page-parts';
import { AlertFrame } from '../alert-frame';
import { BrainAlert, onlyOne } from '../brain-alert';
import { AccountLink } from './account-link';
import { GotIt } from './got-it';

/** Lists accounts of other people that lower the member's score. */
@Component({
  selector: 'ra-alert',
  imports: [AccountLink, AlertFrame, GotIt, pageParts],
  template: `
    <alert-frame [card]="this">
      <p>
        Quillfin considered a number of options for how you can improve your credit score. We noticed that you are
        listed as an <a class="qf-link" routerLink="/edu/authorized-user/24717">authorized user</a> on
        @if (single_trade(); as account) {
          your <account-link [account]="account" /> account, which was reported as {{ account.maxDelinquencyMOP }}.
        } @else {
          some of the accounts on your report, and these accounts are associated with negative information.
        }
        Since you don't have any responsibility towards {{ these() }}, we found that you could reach a credit score of
        {{ content().creditScoreTo }} {{ within() }} by having
        {{ single_trade() ? 'this account' : 'these negative accounts' }} permanently removed from your credit report.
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
            <a class="qf-link" target="_blank" rel="noopener" [href]="disputes">Dispute {{ these() }}</a>
            with TransUnion to have {{ single_trade() ? 'it' : 'them' }} permanently removed from your credit report.
          </li>
          <li>
            Confirm that {{ these() }} no longer {{ single_trade() ? 'shows' : 'show' }} up on your credit report.
          </li>
        </ol>
      </div>
      <got-it actions [card]="this" />
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class RAAlert extends BrainAlert {
  /**
   * Taken from the settings once, as the target of the dispute link, which opens in a new tab so
   * that the alert stays open beside it.
   */
  protected readonly disputes = settings.disputes;
  /**
   * Reads the accounts to remove from the alert's extra data. A missing list becomes an empty one,
   * so the loop and the test for a single account can use it directly.
   */
  protected readonly tradelines = computed(() => this.extra().authorizedAccountsToRemove ?? []);
  /**
   * Holds the account itself and not a flag, because the template takes the link and the
   * delinquency text from it. A falsy value brings in the table and the plural wording.
   */
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));
  /**
   * Used as the object in "Dispute this account" and as the subject in "Confirm that these
   * accounts no longer show up". The template picks "it" or "them" and "shows" or "show" by
   * testing single_trade as well, so a change to the condition here has to be made there too.
   */
  protected readonly these = computed(() => (this.single_trade() ? 'this account' : 'these accounts'));
}
