import { Component, computed } from '@angular/core';
import { RouterLink } from '@angular/router';
import { showPhone } from '../../util/phone-number';
import { MoneyFormat } from '../../pipes/money-format';
import { AlertFrame } from '../alert-frame';
import { BrainAlert } from '../brain-alert';
import { AccountLink } from './account-link';
import { GotIt } from './got-it';

/** Ask the issuer for a higher limit. */
@Component({
  selector: 'cl-alert',
  imports: [AccountLink, AlertFrame, GotIt, MoneyFormat, RouterLink],
  template: `
    <alert-frame [card]="this">
      <p>
        You can reach a credit score of {{ content().creditScoreTo }} within {{ texttimeframe() }} by asking for
        {{ extra().limitIncrease | moneyformat: '$' }} more credit on your <account-link [account]="account()" />. A
        higher limit will reduce your <a class="qf-link" routerLink="/edu/credit-utilization">utilization ratio</a>,
        which is a big factor in determining your credit score.
      </p>
      <div>
        <h4>Your Proposed Plan</h4>
        <ol>
          <li>
            Call the issuer
            @if (extra().phoneNumber; as number) {
              at <a class="qf-link" [href]="'tel:' + number">{{ phone(number) }}</a>
            }
            and ask for an increase of {{ extra().limitIncrease | moneyformat: '$' }} or more.
          </li>
          <li>Keep spending the same or less, however high the new limit is.</li>
          <li>Pay all your bills on time.</li>
        </ol>
      </div>
      <p>
        Please remember that most creditors will pull your credit report before approving a credit limit increase, which
        may reduce your credit score. Our analysis predicts that your score will rebound within
        {{ extra().scoreRecoveryMonth }} months even if you're not approved for the higher credit limit.
      </p>
      <got-it actions [card]="this" />
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class ClAlert extends BrainAlert {
  protected readonly phone = showPhone;
  protected readonly account = computed(() => {
    const { accountName = '', issuerName = '', tradelineLogicalId = '' } = this.extra();
    return { accountName, issuerName, tradelineLogicalId };
  });
}
