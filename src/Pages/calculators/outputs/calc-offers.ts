/*
 * Shows the given cards in their order, and tells each one its position, counted from 1, and the
 * total. The button above the list calls the disclosure box below it through a template reference,
 * so both have to stay in this template.
 */
import { Component, input } from '@angular/core';
import type { CardRecord } from '../../../../contract/cards.ts';
import { CreditCardComponent } from '../../../shared/cards/credit-card-component';
import { DisclosureComponent } from '../../../shared/cards/disclosure-box';

/** Card offers that go with a calculator. Few calculators have any, so this is a chunk of its own. */
@Component({
  selector: 'calc-offers',
  imports: [CreditCardComponent, DisclosureComponent],
  template: `
    <div class="head">
      <h2>Card Offers</h2>
      <button class="qf-link qf-support" type="button" (click)="disclosures.scrollTo('disclosure')">
        Ad Disclosure
      </button>
    </div>
    @for (card of cards(); track card.id) {
      <article
        class="qf-card"
        credit-card
        adview-section="calculator"
        [carddata]="card"
        [adview-totals]="cards().length"
        [adview-position]="$index + 1"
      ></article>
    }
    <disclosure-box #disclosures [disclosure]="{ terms: true, odds: true, ads: 'general' }" />
  `,
  styles: `
    .head {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      margin: 0 4px var(--qf-3);
    }
    h2 {
      margin: 0;
      font-size: 1.25rem;
      font-weight: 640;
    }
  `,
  host: { class: 'qf-group' },
})
export class CalcOffers {
  /**
   * An empty list still leaves the heading and the disclosure, so whoever uses this component
   * decides whether it appears.
   */
  readonly cards = input.required<readonly CardRecord[]>();
}
