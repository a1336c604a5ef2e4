import { Component, computed, input } from '@angular/core';
import type { CardRecord } from '../../../contract/cards.ts';
import type { Pairs } from '../pixels/pixel';
import { CardActions } from './card-actions';
import { adPixel, CardOffer } from './card-offer';
import { CardSummary } from './card-summary';
import { CardTerms } from './card-terms';
import { CreditCard } from './credit-card';

/** The terms that matter most at first sight. */
const terms = ['Rewards Rate', 'Bonus Offer', 'Transfer Intro APR', 'Annual Fee'];

/** A short offer of a credit card, for members who compare it with a card that they have. */
@Component({
  selector: 'fitness-credit-card',
  imports: [CardActions, CardSummary, CardTerms],
  template: `
    <card-summary [card]="card()" [heading_level]="4" />
    <card-terms brief [only]="terms" [card]="card()" />
    <card-actions [card]="card()" [address]="apply_url()" [card-details]="false" (applied)="OnApply()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }
  `,
  hostDirectives: [adPixel],
  host: { role: 'group', '[attr.aria-label]': 'card().getNameVO()' },
})
export class FitnessCreditCardComponent extends CardOffer {
  readonly carddata = input.required<CardRecord>();
  readonly apply_utm = input<Pairs>({}, { alias: 'apply-utm' });

  readonly card = computed(() => new CreditCard(this.carddata()));
  protected override readonly utm = computed(() => this.apply_utm());
  protected readonly terms = terms;
}
