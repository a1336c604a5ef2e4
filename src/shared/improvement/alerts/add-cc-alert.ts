import { Component } from '@angular/core';
import { CreditCardComponent } from '../../cards/credit-card-component';
import { MoneyFormat } from '../../pipes/money-format';
import { AlertFrame } from '../alert-frame';
import { OfferAlert } from '../offer-alert';

/** Open another credit card, and use it with care. */
@Component({
  selector: 'add-cc-alert',
  imports: [AlertFrame, MoneyFormat, CreditCardComponent],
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
export class AddCCAlert extends OfferAlert {}
