import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export interface OfferTab extends PageRow<keyof typeof modules> {
  /** In the bar of the hub; a step on the way to offers has none. */
  label?: string;
  /** Other addresses that lead to it. */
  short?: string[];
}

/** The tabs of the offers hub, each a page inside `Marketplace`. The first is the one that "marketplace" opens. */
export const tabs: OfferTab[] = [
  {
    path: 'marketplace/cards-for-me',
    title: 'Card offers',
    module: 'modules:/Pages/marketplace-offer/marketplace-module',
    shouldRefresh: true,
    label: 'Cards',
    short: ['marketplace', 'cards-for-me', 'future-credit-card-need'],
  },
];
