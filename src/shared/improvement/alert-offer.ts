import { Component, input } from '@angular/core';
import { CreditCardComponent } from '../cards/credit-card-component';
import type { OfferAlert } from './offer-alert';

/** The credit card that an alert proposes. */
@Component({
  selector: 'alert-offer',
  imports: [CreditCardComponent],
  template: `
    @if (alert().creditCard(); as card) {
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
    section {
      padding: 16px;
      border: 1px solid var(--qf-line);
      border-radius: var(--qf-r-control);
    }
  `,
})
export class AlertOffer {
  readonly alert = input.required<OfferAlert>();
}
