import type { PageRow } from '../../shared/page/area';

interface OfferTab extends PageRow<`modules:/${string}`> {
  /** The label in the hub's bar. Pages that are a step on the way to offers have none. */
  label?: string;
  /** Guests on a shared account don't see the tab. */
  own_account_only?: boolean;
  /** Other addresses that lead to this page. */
  short?: string[];
}

/** Replaces the usual error message if the data of a tab can't be loaded. */
export const hub_failure = { failure: 'Oops, an unexpected error has occurred while processing your request.' };

/** The tabs of the offers hub. Each is a page inside `Marketplace`, and the address "marketplace" opens the first. */
export const tabs = [
  {
    path: 'marketplace/cards-for-me',
    title: 'Card offers',
    kind: 'main',
    module: 'modules:/Pages/marketplace-offer/marketplace-module',
    shouldRefresh: true,
    label: 'Cards',
    short: ['marketplace', 'cards-for-me', 'future-credit-card-need'],
  },
  {
    path: 'marketplace/loans-for-me',
    title: 'Personal loan offers',
    kind: 'main',
    module: 'modules:/Pages/marketplace-offer/personal-loans-module',
    shouldRefresh: true,
    label: 'Personal loans',
    own_account_only: true,
    short: ['loans-for-me'],
  },
  {
    path: 'marketplace/cars-for-me',
    title: 'Car loan offers',
    kind: 'main',
    module: 'modules:/Pages/marketplace-offer/car-loans-module',
    shouldRefresh: true,
    label: 'Car loans',
    short: ['cars-for-me', 'car-loans-for-me'],
  },
  {
    path: 'marketplace/car-insurance-for-me',
    title: 'Car insurance offers',
    kind: 'main',
    module: 'modules:/Pages/marketplace-offer/insurance-module',
    label: 'Car insurance',
  },
  {
    path: 'marketplace/home-insurance-for-me',
    title: 'Home insurance offers',
    kind: 'main',
    module: 'modules:/Pages/marketplace-offer/insurance-module',
    export: 'HomeInsuranceModule',
    label: 'Home insurance',
  },
  {
    path: 'marketplace/professionals-for-me',
    title: 'Professionals',
    kind: 'main',
    module: 'modules:/Pages/marketplace-offer/professionals-module',
    label: 'Professionals',
  },
  {
    path: 'marketplace/loan-request',
    title: 'Personal loan offers',
    kind: 'main',
    module: 'modules:/Pages/marketplace-offer/personal-loans-module',
    export: 'LoanRequestModule',
    short: ['loan-request'],
  },
  {
    path: 'marketplace/loan-consent',
    title: 'Ask lenders',
    kind: 'sub',
    parent: '/marketplace/cards-for-me',
    module: 'modules:/Pages/marketplace-offer/personal-loans-module',
    export: 'LoanConsentModule',
    short: ['loan-consent'],
  },
] satisfies OfferTab[];
