/*
 * Advises keeping reported balances low on cards that are already paid in full. A single card is
 * named in the text together with its limit; otherwise a table lists the cards with their limits
 * and, where known, phone numbers. Besides confirming, the reader can correct the assumption about
 * paying in full, or pick the "later" answer when the alert's dismissals include one.
 */
import { Component, computed } from '@angular/core';
import type { CardToPay } from '../../../../contract/programme.ts';
import { pageParts } from '../../forms/page-parts';
import { MoneyFormat } from '../../pipes/money-format';
import { showPhone } from '../../util/phone-number';
import { AlertFrame } from '../alert-frame';
import { BrainAlert, onlyOne } from '../brain-alert';
import { DismissReasons } from '../dismiss-reasons';
import { AccountLink } from './account-link';
import { ceilingOf } from './card-rows';
import { GotIt } from './got-it';

/** For cards that are paid in full, but have a high balance on the day when it is reported. */
@Component({
  selector: 'pif-alert',
  imports: [AccountLink, AlertFrame, GotIt, MoneyFormat, pageParts],
  template: `
    <alert-frame [card]="this">
      @if (single_trade(); as card) {
        <p>
          Quillfin considered a number of options for how you can improve your credit score. Your credit report shows a
          high balance on your <account-link card [account]="card" /> even though you always pay it in full each month.
          Keeping the balance on this card below {{ ceiling(card) | moneyformat: '$' }} can boost your credit score by
          {{ points() }} {{ within() }}. One way to achieve this is to make multiple payments on this card each month,
          however, depending on your usage,
          <a class="qf-link" routerLink="/edu/how-to-improve-credit-utilization/17190">these other strategies</a> could
          also be useful.
        </p>
      } @else {
        <p>
          Quillfin considered a number of options for how you can improve your credit score. We noticed that you carry a
          high balance on the following cards even though you always pay them in full each month. Maintaining a lower
          balance on these cards can boost your credit score by {{ points() }} {{ within() }}. One way to achieve this
          is to make multiple payments on these cards each month, however, depending on your usage,
          <a class="qf-link" routerLink="/edu/how-to-improve-credit-utilization/17190">these other strategies</a> could
          also be useful.
        </p>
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
                <td>
                  <account-link [account]="card" />
                  @if (card.phoneNumber; as number) {
                    <br />
                    <span class="qf-caption qf-muted">{{ phone(number) }}</span>
                  }
                </td>
                <td>Make sure the balance is always below {{ ceiling(card) | moneyformat: '$' }}</td>
              </tr>
            }
          </tbody>
        </table>
      }
      @if (can_correct()) {
        <p>
          If you do not pay {{ single_trade() ? 'this card' : 'these cards' }} in full every month please
          <button class="qf-link" type="button" (click)="Dismiss('pay-in-full')">update your info</button>.
        </p>
      }
      <got-it actions [card]="this" />
      @if (reminder(); as later) {
        <button actions class="qf-button grey-brds" type="button" (click)="OnFeedback(later)">
          {{ later.reason }}
        </button>
      }
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class PifAlert extends BrainAlert {
  /**
   * Formats the number under a card in the table. A row without a phone number leaves out the
   * line, and the layout for a single card shows no number at all.
   */
  protected readonly phone = showPhone;
  /**
   * Gives the balance that a card should stay below. The sentence about a single card and the
   * table rows both call it, so the advice is the same in either layout.
   */
  protected readonly ceiling = ceilingOf;
  /**
   * The cards come from creditCardsToTransfer, the same field that the loan alert reads, although
   * here the advice is to keep balances low and not to move them. A missing field gives an empty
   * list, which the loop and the test for a single card can take as it is.
   */
  protected readonly tradelines = computed((): CardToPay[] => this.extra().creditCardsToTransfer ?? []);
  /**
   * Switches the whole alert between its two layouts, and also the words "this card" and "these
   * cards" in the correction sentence. A falsy result selects the table.
   */
  protected readonly single_trade = computed(() => onlyOne(this.tradelines()));
  /**
   * Undefined when the dismissals hold no LATER answer, and then the second button is not
   * rendered. The button shows the reason of the dismissal found here and sends that same object
   * to OnFeedback, so the label and the recorded answer stay in step.
   */
  protected readonly reminder = computed(() => this.dismissals().find(({ act }) => act === DismissReasons.LATER));
}
