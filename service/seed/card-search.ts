import type { SearchCard } from '../../contract/card-search.ts';

/** Issuers whose cards aren't of the usual network. */
export const networks: Record<string, string> = {
  'Meridian Trust': 'American Express',
  'Larkspur Bank': 'Mastercard',
  'Fieldstone Bank': 'Mastercard',
  'Tidewater Federal': 'Discover',
};

/** Those that the search can look for by name. */
export const issuerCodes: Record<string, number> = { Chase: 5 };

/** What sets a card apart. */
export const searchFacts: Record<string, Partial<SearchCard>> = {
  '302': { ANY_IMAGE_ALLOWED: true },
  '309': { AFFINITY: 'Nature & Wildlife Causes' },
  '315': { ANY_IMAGE_ALLOWED: true },
  '322': { AFFINITY: 'Hotel' },
  '330': { NETWORK: 'Store Card' },
};
