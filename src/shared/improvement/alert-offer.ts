/*
 * Renders the recommended card of an alert under a heading that says what applying may bring. The
 * parent alert passes itself in, so card, tracking values and scores are read from its signals,
 * and nothing is rendered while it has no card.
 */
import { Component, computed, input } from '@angular/core';
import { scoreBand } from '../../../contract/score.ts';
import { CreditCardComponent } from '../cards/credit-card-component';
import type { OfferAlert } from './offer-alert';

/** The credit card that an alert recommends. */
@Component({
  selector: 'alert-offer',
  imports: [CreditCardComponent],
  template: `
    @if (alert().creditCard(); as card) {
      <h4>{{ heading() }}</h4>
      <section
        credit-card
        ad-note
        heading-level="4"
        [carddata]="card"
        [apply-utm]="alert().cc_utm()"
        [adview-queries]="alert().adview()"
      ></section>
    }
  `,
  styles: `
    h4 {
      margin: 0 0 8px;
      font-size: 1rem;
      font-weight: 640;
    }
    section {
      padding: 16px;
      border: 1px solid var(--qf-line);
      border-radius: var(--qf-r-control);
    }
  `,
})
export class AlertOffer {
  readonly alert = input.required<OfferAlert>();

  /**
   * With a target of 720 and a rise of 25, the comparison uses 695. If 695 is already in the band
   * `then`, the heading promises just the 720.
   */
  protected readonly heading = computed(() => {
    const { now, then } = this.alert().standings();
    const { creditScoreTo, riseInScore } = this.alert().content();
    if (!now) return 'Apply Now & Get Your First Credit Score.';
    // Time alone may lead to the next band, too.
    return scoreBand(creditScoreTo - riseInScore) === then
      ? `Apply Now & Reach a Score of ${creditScoreTo}.`
      : `Apply Now & Turn Your ${now} Credit into ${then} Credit.`;
  });
}
