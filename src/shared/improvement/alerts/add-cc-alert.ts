import { Component } from '@angular/core';
import { MoneyFormat } from '../../pipes/money-format';
import { AlertFrame } from '../alert-frame';
import { AlertOffer } from '../alert-offer';
import { OfferAlert } from '../offer-alert';

/** Open another credit card, and use it with care. */
@Component({
  selector: 'add-cc-alert',
  imports: [AlertFrame, MoneyFormat, AlertOffer],
  template: `
    <alert-frame [card]="this">
      @if (thinfile()) {
        <p>
          Opening a credit card gives you an opportunity to add positive information to your credit reports each month,
          which benefits your credit score over time. Of course, the key to all of this is responsible use. That means
          meeting all of your obligations on time (i.e., no missed payments, collections accounts, etc.) and keeping
          your balance well below your account limit.
        </p>
      } @else {
        <p>
          Quillfin considered a number of options for how you can improve your credit score. We discovered that you can
          reach a credit score of {{ content().creditScoreTo }} within {{ texttimeframe() }} by opening a new credit
          card and responsibly managing all of your financial obligations. Here is our proposed action plan:
        </p>
        <ol>
          <li>Apply for a card with a limit of about {{ content().creditLimitAmount | moneyformat: '$' }}.</li>
          <li>Use it for small purchases, and pay it in full each month.</li>
          <li>Keep your other cards, and pay all your bills on time.</li>
        </ol>
      }
      <alert-offer [alert]="this" />
      @if (!thinfile()) {
        <p>
          Opening a new credit card gives you an extra opportunity to add positive information to your credit reports
          each month, which benefits your credit score over time. Of course, the key to all of this is responsible money
          management. That means meeting all of your obligations on time (i.e., no missed payments, collections
          accounts, etc.) and keeping your balances well below your account limits. Our credit score estimates are based
          on the VantageScore 3.0 model and your TransUnion credit report.
        </p>
      }
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class AddCCAlert extends OfferAlert {}
