import type { SearchCard } from '../../contract/card-search.ts';

/** Issuers whose cards don't use the usual network. */
export const networks: Record<string, string> = {
  'Meridian Trust': 'American Express',
  'Larkspur Bank': 'Mastercard',
  'Fieldstone Bank': 'Mastercard',
  'Tidewater Federal': 'Discover',
};

/** The issuers that the search can filter by. */
export const issuerCodes: Record<string, number> = { Chase: 5 };

/** Special features of some cards, by card id. */
export const searchFacts: Record<string, Partial<SearchCard>> = {
  '302': { ANY_IMAGE_ALLOWED: true },
  '309': { AFFINITY: 'Nature & Wildlife Causes' },
  '315': { ANY_IMAGE_ALLOWED: true },
  '322': { AFFINITY: 'Hotel' },
  '330': { NETWORK: 'Store Card' },
};
