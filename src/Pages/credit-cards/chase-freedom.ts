/*
 * Shows one fixed card, with a lender's offer if the member has one. On entry the guard asks for
 * both at the same time. The card is essential, and without it the visit ends in a 404, while the
 * offer may be missing. The offer's id goes into the parsed card, and its tracking images into the
 * template, the second one only after the card has reported that the member applied.
 */
import { Component, signal } from '@angular/core';
import type { CardRecord, QuorlanOffer } from '../../../contract/cards.ts';
import { CreditCardComponent } from '../../shared/cards/credit-card-component';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { ParseCard } from '../../shared/cards/parse-card';
import { API, HttpFailure } from '../../shared/api/api';
import { LocalStorage } from '../../shared/core/stored';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { hasSession } from '../../shared/session/user-session';

/**
 * Offers are compared with this id as it is, but the card is requested as "382c".
 */
const id = '382';
const source = 'chase-freedom';

interface Promotion {
  card: CardRecord;
  /** The lender's offer for this member. */
  offer?: QuorlanOffer;
}

class PromotionGuard extends RouteGuard<Promotion> {
  override readonly access = 'any';

  async onEnter(): Promise<Promotion> {
    const options = { needs_session: false, events: false, retry: 1 } as const;
    // A failed card request rejects the whole entry. offerFor turns an HttpFailure of its own into
    // undefined, so that one doesn't.
    const [answer, offer] = await Promise.all([
      API.fetch({ ...options, data: { action: 'get-cc-data', pid: `${id}c` } }),
      offerFor(id),
    ]);
    const [card] = accepted(answer).cards;
    if (!card) throw new HttpFailure(404);
    return { card: ParseCard(card, source, { quorlan_id: offer?.quorlanId }), offer };
  }
}

/** If the lender makes no offer, the card is still shown. */
async function offerFor(card_id: string): Promise<QuorlanOffer | undefined> {
  if (!hasSession()) return undefined;
  try {
    const needs = accepted(await API.fetch({ data: { action: 'get_cards_needs' }, retry: 1, silent: true }));
    const cards = [...needs.preapproved, ...needs.groups.flatMap((group) => group.cards)];
    // Preapproved cards stand first in the list, so their offer wins if a group has the same card.
    // An entry without an offer is passed over and the search goes on.
    return cards.find((card) => card.id === card_id && card.quorlanDataOffer)?.quorlanDataOffer;
  } catch (failure) {
    // Only a failed request counts as "no offer"; an error in the code itself still comes to
    // light.
    if (!(failure instanceof HttpFailure)) throw failure;
    return undefined;
  }
}

/** The page of a single card that letters and other pages link to. */
@Component({
  selector: 'chase-freedom',
  imports: [CreditCardComponent, DisclosureComponent, pageParts],
  template: `
    <page-head with_back title="Credit Card Offer" />
    <div class="qf-main">
      <article
        class="qf-card"
        credit-card
        [heading-level]="2"
        [carddata]="data().card"
        [adview-queries]="pixel"
        (applied)="applied.set(true)"
      ></article>
      <disclosure-box [disclosure]="{ terms: true, odds: true, ads: 'general' }" />
    </div>
    @if (data().offer; as offer) {
      <!-- The lender counts who saw the offer and who went on to apply. -->
      <img hidden alt="" [src]="offer.viewTrackingUrl" />
      @if (applied()) {
        <img hidden alt="" [src]="offer.applyTrackingUrl" />
      }
    }
  `,
})
export class ChaseFreedomPage extends RoutePage<Promotion> {
  protected readonly applied = signal(false);
  private readonly _group = Number(LocalStorage.get('logout_group_id') ?? 0);
  /**
   * Groups 1 to 499 give 0. The result is 1 from 500 on, and also when nothing is stored or the
   * stored text isn't a number, since 0 and NaN are both falsy.
   */
  protected readonly pixel = { adview_page: source, adview_applybutton: this._group && this._group < 500 ? 0 : 1 };
}

export const RoutePageModule = pageRoutes(ChaseFreedomPage, PromotionGuard);
