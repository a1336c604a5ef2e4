/*
 * Routes to the card offers page, whose guard loads nothing and simply passes the address query on
 * as page data.
 */
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import type { Address } from '../../shared/page/route-guard';
import type { Forced } from './card-groups';
import { OffersCardsForMe } from './offers-cards-for-me';

class CardsGuard extends RouteGuard<Forced> {
  onEnter({ query }: Address): Promise<Forced> {
    return Promise.resolve(query);
  }
}

export const RoutePageModule = pageRoutes(OffersCardsForMe, CardsGuard);
