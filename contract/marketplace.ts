export type MarketplaceCalls = object;
