/*
 * Shows four card offers, each with a different mix of fields, and one disclosure box with its
 * options set. The offers start from common defaults and state just what sets them apart, then go
 * through a loop into the card component.
 */
import { Component } from '@angular/core';
import type { CardRecord } from '../../../../contract/cards.ts';
import { CreditCardComponent } from '../../../shared/cards/credit-card-component';
import { DisclosureComponent } from '../../../shared/cards/disclosure-box';
import type { GalleryEntry } from '../gallery-entry';

/**
 * The spread comes last, so fields in more win over the defaults. Arrays are replaced, not merged:
 * the second card ends with ['Bad'] alone. The id must differ between cards, since the loop tracks
 * by it.
 */
const record = (id: string, name: string, more: Partial<CardRecord>): CardRecord => ({
  id,
  name,
  issuer: 'Juniper Bank',
  rating: 4.4,
  votes: 128,
  regular_apr: '19.4%',
  min_credit_reqd: ['Good', 'Excellent'],
  ...more,
});

@Component({
  imports: [CreditCardComponent],
  template: `
    @for (card of cards; track card.id) {
      <section credit-card ad-note [carddata]="card"></section>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 40px;
    }
  `,
})
class Offers {
  /**
   * The third card passes an empty regular_apr on purpose of the override: leaving it out would
   * keep the default of 19.4%.
   */
  protected readonly cards = [
    record('1', 'With rewards', {
      rewards: 'Y',
      rew_earn_rt: '1% to 3%',
      rew_linked: true,
      rew_rate_tooltip: '3% at restaurants__1% on all other purchases',
      rew_dt: ['3% at restaurants', '1% on all other purchases'],
      ApprovalOdds: 'Pre-Approved',
    }),
    record('2', 'With a deposit', { min_deposit: '$200', min_credit_reqd: ['Bad'], issuer: 'Cedar Savings' }),
    record('3', 'Paid in full', { card_type: 'CHARGE', regular_apr: '', issuer: 'Meridian Trust' }),
    record('4', 'Prepaid', { card_type: 'PREPAID', monthly_fee: '$5', issuer: 'Pinewell Bank' }),
  ];
}

@Component({
  imports: [DisclosureComponent],
  template: `
    <disclosure-box
      [disclosure]="{ savings: true, terms: true, odds: true, sponsored: ['Juniper Everyday Card'], ads: 'loans' }"
      >A page's own.</disclosure-box
    >
  `,
})
class Disclosures {}

export const entries: GalleryEntry[] = [
  { name: 'Card offers', component: Offers },
  { name: 'Disclosures', component: Disclosures },
];
