/*
 * Explains a balance transfer in one of two layouts and puts the offer of the new card below it.
 * The list of cards to transfer comes from the alert's extra data, and `single_trade` decides the
 * layout: one card gets a sentence and numbered steps, otherwise a table has a row for each card.
 * The button for members who pay in full goes through the inherited `Dismiss`, and appears only
 * while `can_correct()` holds.
 */
import { Component, computed } from '@angular/core';
import { MoneyFormat } from '../../pipes/money-format';
import { AlertFrame } from '../alert-frame';
import { AlertOffer } from '../alert-offer';
import { cardName, onlyOne } from '../brain-alert';
import { OfferAlert } from '../offer-alert';
import { AccountLink } from './account-link';

/** Suggests transferring the balance of a card to a new card. */
@Component({
  selector: 'bt-alert',
  imports: [AccountLink, AlertFrame, MoneyFormat, AlertOffer],
  template: `
    <alert-frame [card]="this">
      <p>
        You can reach a credit score of {{ content().creditScoreTo }} {{ within() }} by transferring
        @if (single_trade(); as card) {
          {{ card.amountToPay | moneyformat: '$' }} from your <account-link card [account]="card" /> to a new card.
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
          <li>Transfer {{ card.amountToPay | moneyformat: '$' }} from your {{ name(card) }} to the new card.</li>
          <li>Stop making new purchases on your {{ name(card) }} so that the balance on it stays low.</li>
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
                <td>
                  {{ card.amountToPay | moneyformat: '$' }}
                  <span class="qf-support qf-muted">
                    Transfer {{ card.amountToPay | moneyformat: '$' }} from this credit card to a new card.
                  </span>
                </td>
              </tr>
            }
          </tbody>
        </table>
      }
      <alert-offer [alert]="this" />
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class BTAlert extends OfferAlert {
  /**
   * Templates reach only members of the class, so the imported function needs a field. The steps
   * use it for plain text, and `account-link` with `card` set uses the same function, so both show
   * the same name.
   */
  protected readonly name = cardName;
  /**
   * Without a list in the data this is empty, so the loop of the table has something to run over.
   * Rows are tracked by `tradelineLogicalId`, which should therefore differ between cards.
   */
  protected readonly tradelines = computed(() => this.extra().creditCardsToTransfer ?? []);
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));
}
