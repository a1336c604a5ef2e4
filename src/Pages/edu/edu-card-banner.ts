import { Component, input } from '@angular/core';
import type { CardRecord } from '../../../contract/cards.ts';
import { CreditCardComponent } from '../../shared/cards/credit-card-component';

/** The card that an article is about, with a link to apply. */
@Component({
  selector: 'edu-card-banner',
  imports: [CreditCardComponent],
  template: '<article credit-card class="qf-card" adview-section="edu" ad-note [carddata]="product()"></article>',
})
export class EduCardBanner {
  readonly product = input.required<CardRecord>();
}
