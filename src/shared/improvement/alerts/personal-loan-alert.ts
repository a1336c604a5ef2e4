/*
 * Advises paying down credit cards with a loan, using the amounts in the alert's extra data. One
 * card gets its own sentence and numbered steps, while several cards get a table with a balance
 * limit per row. The reader can confirm the alert, correct the assumption about paying in full, or
 * go on to the loan page with the suggested amount.
 */
import { Component, computed } from '@angular/core';
import { addressKind } from '../../core/address-kind';
import { navigateTo } from '../../core/navigate';
import { MoneyFormat } from '../../pipes/money-format';
import { getSignOn } from '../../session/user-session';
import { AlertFrame } from '../alert-frame';
import { BrainAlert, onlyOne } from '../brain-alert';
import { AccountLink } from './account-link';
import { ceilingOf } from './card-rows';
import { GotIt } from './got-it';

/**
 * Used both to test whether the address is a page here and to build the link, so the check and the
 * navigation stay on the same path.
 */
const loans = '/marketplace/loans-for-me';

/** Suggests paying off cards with a cheaper loan. */
@Component({
  selector: 'personal-loan-alert',
  imports: [AccountLink, AlertFrame, GotIt, MoneyFormat],
  template: `
    <alert-frame [card]="this">
      <p>
        You can reach a credit score of {{ content().creditScoreTo }} {{ within() }} by paying down
        @if (single_trade(); as card) {
          your <account-link card [account]="card" />
        } @else {
          the following cards
        }
        with a personal loan of {{ extra().loanAmount | moneyformat: '$' }}.
      </p>
      @if (!single_trade()) {
        <table>
          <thead>
            <tr>
              <th scope="col">Credit Card</th>
              <th scope="col">Recommendation</th>
            </tr>
          </thead>
          <tbody>
            @for (card of tradelines(); track card.tradelineLogicalId) {
              <tr>
                <td><account-link [account]="card" /></td>
                <td>Bring balance below {{ ceiling(card) | moneyformat: '$' }}</td>
              </tr>
            }
          </tbody>
        </table>
      }
      @if (can_correct()) {
        <p>
          If you pay {{ single_trade() ? 'this card' : 'any of the above cards' }} in full every month please
          <button class="qf-link" type="button" (click)="Dismiss('pay-in-full')">update your info</button>.
        </p>
      }
      @if (single_trade(); as card) {
        <ol>
          <li>
            Use the proceeds of the loan to pay off at least {{ card.amountToPay | moneyformat: '$' }} of your
            <account-link card [account]="card" /> balance.
          </li>
          <li>Keep the balance on this credit card below {{ ceiling(card) | moneyformat: '$' }} at all times.</li>
        </ol>
      }
      <p>
        Find out if you qualify for a {{ extra().loanAmount | moneyformat: '$' }} personal loan (does not affect your
        credit score). You can also get great savings with a personal loan, as they usually have lower interest rates
        than credit cards.
      </p>
      <got-it actions [card]="this" />
      @if (has_loans) {
        <button actions class="qf-button blue-brds" type="button" (click)="Prequalify()">See if you qualify</button>
      }
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class PersonalLoanAlert extends BrainAlert {
  /**
   * Angular templates can reach only members of the class, so the imported function is exposed
   * here. The table rows and the steps for a single card share it and so state the same limit.
   */
  protected readonly ceiling = ceilingOf;
  /**
   * Worked out once, when the component is created, and not a signal. The button needs both a
   * loans address of the kind 'page' and a sign-on without authUser; otherwise it is left out and
   * the confirm button stands alone.
   */
  protected readonly has_loans = addressKind(loans) === 'page' && !getSignOn()?.authUser;
  /**
   * A missing list becomes an empty one, so that the loop and the test for a single card need no
   * null checks.
   */
  protected readonly tradelines = computed(() => this.extra().creditCardsToTransfer ?? []);
  /**
   * Decides the layout: with a card here the text names it and the steps show; without one the
   * table shows. The template tests it in several places, so the wording changes together.
   */
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));

  /**
   * Reads the loan amount at the moment of the click. An amount of 5000 opens the loans path with
   * ?amt=5000.
   */
  protected Prequalify = (): void => navigateTo(`${loans}?amt=${this.extra().loanAmount}`);
}
