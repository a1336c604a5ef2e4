/*
 * Lays out a plan for asking the issuer of one card for a higher limit: the expected score, the
 * steps of the call, and a warning that the request itself may lower the score for a while. It
 * recommends no new card, so it builds on `BrainAlert` directly and has no offer section. The
 * amount, the phone number and the recovery time come from the alert's extra data, with a recovery
 * of 1 written as "one month" and 3 as "3 months".
 */
import { Component, computed } from '@angular/core';
import { pageParts } from '../../forms/page-parts';
import { showPhone } from '../../util/phone-number';
import { MoneyFormat } from '../../pipes/money-format';
import { AlertFrame } from '../alert-frame';
import { BrainAlert } from '../brain-alert';
import { AccountLink } from './account-link';
import { GotIt } from './got-it';

/** Suggests asking the issuer for a higher limit. */
@Component({
  selector: 'cl-alert',
  imports: [AccountLink, AlertFrame, GotIt, MoneyFormat, pageParts],
  template: `
    <alert-frame [card]="this">
      <p>
        Quillfin considered a number of options for how you can improve your credit score. We discovered that you can
        reach a credit score of {{ content().creditScoreTo }} {{ when() }} by requesting a credit limit increase of
        {{ extra().limitIncrease | moneyformat: '$' }} on your <account-link card [account]="account()" />. A higher
        limit will reduce your
        <a class="qf-link" routerLink="/edu/credit-utilization-guide/25601">utilization ratio</a>, which is a big factor
        in determining your credit score.
      </p>
      <div>
        <h4>Your Proposed Plan</h4>
        <ol>
          <li>
            Call the card's issuer
            @if (extra().phoneNumber; as number) {
              at <a class="qf-link" [href]="'tel:' + number">{{ phone(number) }}</a>
            }
            and request a credit limit increase of {{ extra().limitIncrease | moneyformat: '$' }} or more on your
            <account-link card [account]="account()" />.
            <br />
            Note: The higher the credit limit, the better. Here are some
            <a class="qf-link" routerLink="/edu/how-to-increase-credit-limit/25857">useful tips</a> on how to
            successfully request a credit limit increase from your issuer.
          </li>
          <li>Keep your spending the same (or spend less). Don't be tempted by the increased limit.</li>
          <li>
            Stay current on all your financial obligations to ensure that your credit report does not change in any
            negative way.
          </li>
        </ol>
      </div>
      <p>
        Please remember that most creditors will pull your credit report before approving a credit limit increase, which
        may reduce your credit score. Our analysis predicts that your score will rebound within
        {{ extra().scoreRecoveryMonth === 1 ? 'one month' : extra().scoreRecoveryMonth + ' months' }} even if you're not
        approved for the higher credit limit.
      </p>
      <p>
        By the way, don't worry if your score dips right after you apply for a new loan. That's standard. Your credit
        score will more than rebound by the 6-month mark as long as you follow our proposed plan.
      </p>
      <got-it actions [card]="this" />
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class ClAlert extends BrainAlert {
  /**
   * Used just for the visible text. The `tel:` link takes the number as it is in the data, and the
   * whole phrase is left out if there is none.
   */
  protected readonly phone = showPhone;
  /**
   * The account's fields lie loose among the extra data, while `account-link` expects them as one
   * object. A computed signal keeps that object the same until the data changes; a plain method
   * would make a new one at each check and so change the input of both links each time.
   */
  protected readonly account = computed(() => {
    // Absent fields become empty strings, so the link component gets text in all three.
    const { accountName = '', issuerName = '', tradelineLogicalId = '' } = this.extra();
    return { accountName, issuerName, tradelineLogicalId };
  });
}
