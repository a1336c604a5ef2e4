import type { PageRow } from '../../shared/page/area';

interface OfferTab extends PageRow<`modules:/${string}`> {
  /** In the bar of the hub; a step on the way to offers has none. */
  label?: string;
  /** Other addresses that lead to it. */
  short?: string[];
}

/** The tabs of the offers hub, each a page inside `Marketplace`. The first is the one that "marketplace" opens. */
export const tabs = [
  {
    path: 'marketplace/cards-for-me',
    title: 'Card offers',
    module: 'modules:/Pages/marketplace-offer/marketplace-module',
    shouldRefresh: true,
    label: 'Cards',
    short: ['marketplace', 'cards-for-me', 'future-credit-card-need'],
  },
] satisfies OfferTab[];
