/*
 * Presents the plan for opening a new card as the content of an alert frame, with the offer and a
 * fold of assumptions below the steps. The inherited `thinfile()` switches the wording in three
 * places: the introduction, the closing paragraph and the assumptions. With it, the text speaks of
 * benefits over time; without it, the text names a target score and a time, so the assumptions
 * name that time too. The component hands itself to the frame and the offer, which read its
 * signals directly.
 */
import { Component, computed } from '@angular/core';
import { pageParts } from '../../forms/page-parts';
import { MoneyFormat } from '../../pipes/money-format';
import { numberSuffix, numberToCurrency } from '../../util/numbers';
import { AlertFrame } from '../alert-frame';
import { AlertOffer } from '../alert-offer';
import { OfferAlert } from '../offer-alert';

/** Suggests opening another credit card, and using it with care. */
@Component({
  selector: 'add-cc-alert',
  imports: [AlertFrame, AlertOffer, MoneyFormat, pageParts],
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
          reach a credit score of {{ content().creditScoreTo }} {{ within() }} by opening a new credit card and
          responsibly managing all of your financial obligations. Here is our proposed action plan:
        </p>
      }
      <ol>
        @if (content().creditLimitAmount; as limit) {
          <li>
            Apply and get approved for a credit card.
            <br />
            <span class="qf-support qf-muted"
              >Note: The higher the credit limit the better (we assumed {{ limit | moneyformat: '$' }} for these
              estimates)</span
            >
          </li>
        }
        <li>
          Make sure your balance is less than 10% of the card’s credit limit during the {{ timeframebullet() }} month.
          This will result in
          <a class="qf-link" routerLink="/edu/how-to-improve-credit-utilization/17190">good credit utilization</a> when
          your score is calculated.
        </li>
        <li>Pay all your bills on-time.</li>
        <li>
          Your credit report does not change in any major way, with the exception of what we’re recommending here.
        </li>
      </ol>
      <alert-offer [alert]="this" />
      <details>
        <summary>What we assume</summary>
        <ul>
          @for (assumption of assumptions(); track assumption) {
            <li>{{ assumption }}</li>
          }
        </ul>
      </details>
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
  styleUrls: ['alert.scss', '../../display/fold.scss'],
})
export class AddCCAlert extends OfferAlert {
  /**
   * The template puts this between "during the" and "month", so it has to read as an ordinal, such
   * as 6th for a timeframe of 6.
   */
  protected readonly timeframebullet = computed(() => numberSuffix(this.content().timeframe));
  /**
   * The template tracks these sentences by their own text, so no two in one list may be the same.
   */
  protected readonly assumptions = computed(() => {
    const { creditLimitAmount: limit } = this.content();
    // A missing or zero limit gives an empty array, which adds nothing when it is spread into
    // either list. The template tests the same amount before it shows the step that mentions it,
    // so the steps and the assumptions agree on whether a limit was assumed.
    const approved = limit ? [`You get approved for a credit limit of at least ${numberToCurrency(limit)}.`] : [];
    // With a limit of 5000, the thin-file list has five sentences and the other has three; without
    // a limit, four and two. The thin-file sentences give no period, because the introduction for
    // that case promises no score by a certain time.
    return this.thinfile()
      ? [
          ...approved,
          'You get approved for the credit card.',
          'The card’s balance is kept low.',
          'You make on-time payments for this card and all other loans and lines of credit.',
          'Your credit report does not change in any negative way in the interim.',
        ]
      : [
          ...approved,
          `You make on-time payments for this card and all other loans and lines of credit for the next ${this.texttimeframe()}.`,
          'Your credit report does not change in any material way in the interim (aside from following the recommendations in this alert).',
        ];
  });
}
