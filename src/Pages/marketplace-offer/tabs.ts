interface OfferTab {
  path: string;
  label: string;
  /** Guests on a shared account don't see the tab. */
  own_account_only?: boolean;
}

/** Replaces the usual error message, and the text of its button, if the data of a tab can't be loaded. */
export const hub_failure = {
  failure: 'Oops, an unexpected error has occurred while processing your request.',
  retry: 'Try Again',
};

/** The bar of the offers hub. Each tab is a page inside `Marketplace`. */
export const tabs: OfferTab[] = [
  { path: 'marketplace/cards-for-me', label: 'Cards' },
  { path: 'marketplace/loans-for-me', label: 'Personal loans', own_account_only: true },
  { path: 'marketplace/cars-for-me', label: 'Car loans' },
  { path: 'marketplace/car-insurance-for-me', label: 'Car insurance' },
  { path: 'marketplace/home-insurance-for-me', label: 'Home insurance' },
  { path: 'marketplace/professionals-for-me', label: 'Professionals' },
];
