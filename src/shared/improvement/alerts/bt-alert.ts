import { Component, computed } from '@angular/core';
import { CreditCardComponent } from '../../cards/credit-card-component';
import { MoneyFormat } from '../../pipes/money-format';
import { hasSession } from '../../session/user-session';
import { AlertFrame } from '../alert-frame';
import { accountName, onlyOne } from '../brain-alert';
import { OfferAlert } from '../offer-alert';
import { AccountLink } from './account-link';

/** Move what is owed on a card to a new one. */
@Component({
  selector: 'bt-alert',
  imports: [AccountLink, AlertFrame, MoneyFormat, CreditCardComponent],
  template: `
    <alert-frame [card]="this">
      <p>
        You can reach a credit score of {{ content().creditScoreTo }} within {{ texttimeframe() }} by transferring
        @if (single_trade(); as card) {
          {{ card.amountToPay | moneyformat: '$' }} from your <account-link [account]="card" /> card to a new card.
        } @else {
          these balances to a new card.
        }
        @if (can_correct()) {
          If you pay {{ single_trade() ? 'this card' : 'these cards' }} in full every month please
          <button class="qf-link" type="button" (click)="Dismiss('pay-in-full')">update your info</button>.
        }
      </p>
      @if (single_trade(); as card) {
        <ol>
          <li>Transfer {{ card.amountToPay | moneyformat: '$' }} from your {{ name(card) }} card to the new card.</li>
          <li>Stop making new purchases on your {{ name(card) }} card so that the balance on it stays low.</li>
        </ol>
      } @else {
        <table>
          <thead>
            <tr>
              <th scope="col">Current Card</th>
              <th scope="col">Balance transfer to new card</th>
            </tr>
          </thead>
          <tbody>
            @for (card of tradelines(); track card.tradelineLogicalId) {
              <tr>
                <td><account-link [account]="card" /></td>
                <td>Transfer {{ card.amountToPay | moneyformat: '$' }} from this credit card to a new card.</td>
              </tr>
            }
          </tbody>
        </table>
      }
      @if (creditCard(); as card) {
        <section
          credit-card
          ad-note
          heading-level="4"
          [carddata]="card"
          [apply-utm]="cc_utm()"
          [adview-queries]="adview()"
        ></section>
      }
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class BTAlert extends OfferAlert {
  protected readonly name = accountName;
  protected readonly can_correct = hasSession;
  protected readonly tradelines = computed(() => this.extra().creditCardsToTransfer ?? []);
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));
}
