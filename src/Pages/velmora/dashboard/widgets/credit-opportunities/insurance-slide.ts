/*
 * Shows one insurance offer and, if the member may edit, a button that says why this kind of
 * insurance isn't needed. The slide saves nothing itself: a tap emits NextOffer, and the parent
 * stores the answer and loads other offers. It is inert unless the parent marks it as active.
 */
import { Component, input, output } from '@angular/core';
import type { InsuranceOffer, InsuranceType } from '../../../../../../contract/insurance.ts';
import { InsuranceOfferItem } from '../../../../../shared/insurance/insurance-offer';
import { mayEdit } from '../../../../../shared/session/user-session';

/** The reason why a member may not need this insurance. */
const answers: Record<InsuranceType, string> = {
  car: "I don't have a car",
  home: 'I rent my home',
  renter: 'I own my home',
};

/** An insurance offer among the opportunities. */
@Component({
  selector: 'insurance-slide',
  imports: [InsuranceOfferItem],
  template: `
    <insurance-offer plain [offer]="offer()" [totals]="total()" [position]="position()" />
    @if (may_edit()) {
      <button class="qf-link" type="button" (click)="NextOffer.emit()">{{ answers[type()] }}</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 12px;
    }
    button {
      align-self: start;
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'offer().name', '[inert]': '!active()' },
})
export class InsuranceSlide {
  readonly type = input.required<InsuranceType>();
  readonly offer = input.required<InsuranceOffer>();
  /** True while this slide is visible. */
  readonly active = input(false);
  readonly total = input<number>();
  readonly position = input<number>();
  /**
   * Carries no value, because the parent knows the type that its offers share.
   */
  readonly NextOffer = output();

  protected readonly answers = answers;
  /**
   * The function itself, which the template calls.
   */
  protected readonly may_edit = mayEdit;
}
