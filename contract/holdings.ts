import type { InvestmentTransaction } from './transactions.ts';

/** One security in one investment account. Amounts are dollars; unknown values are null. */
export interface HoldingRecord {
  accountId: string;
  symbol: string;
  securityId: string;
  securityName: string;
  /** "cash" for the cash in the account. */
  securityType: string;
  units: number;
  /** The number of units that the activities add up to. */
  historyUnits: number;
  costBasis: number | null;
  costBasisPerShare: number | null;
  costBasisMissing: boolean;
  marketValue: number | null;
  /** Milliseconds, like the other dates. */
  marketValueDate: number;
  /** "Finicity" and "Polygon" keep the value up to date by themselves. */
  marketValueSource: 'Finicity' | 'Polygon' | 'Manual';
  currentPrice: number | null;
  currentPriceDate: number;
  /** At the last close; null if the value doesn't follow the price. */
  previousPrice: number | null;
  dividends: number;
  gainLossAmount: number | null;
  effectiveGainLossAmount: number | null;
  /** The price change of the day. */
  pricePercentage: number | null;
  hasDetails: boolean;
  transactions: InvestmentTransaction[];
}

/** The kinds of activity that the member sees, with the names that banks use for each, in lower case. */
export const activityKinds = {
  Buy: ['buy', 'purchased', 'purchasetoclose', 'optionexercise'],
  Sell: ['sell', 'sold', 'soldtoclose'],
  Dividend: ['dividend'],
  Reinvestment: ['dividendreinvest', 'reinvestmentofincome'],
  'Return of capital': ['returnofcapital'],
  Deposit: ['deposit', 'contribution'],
  Withdrawal: ['withdrawal'],
  Fee: ['fee'],
  Split: ['split'],
} as const satisfies Record<string, readonly string[]>;

export type ActivityKind = keyof typeof activityKinds;

/** null for types that we have no name for. */
export function activityKind(type: string): ActivityKind | null {
  const kinds = Object.entries(activityKinds) as [ActivityKind, readonly string[]][];
  return kinds.find(([, types]) => types.includes(type.toLowerCase()))?.[0] ?? null;
}

/** Whether shares come or go for a price. */
export const isTrade = (kind: ActivityKind | null): boolean =>
  kind === 'Buy' || kind === 'Sell' || kind === 'Reinvestment';

/**
 * The fields of an activity that the member can enter. The amount of a purchase or sale follows from shares and price.
 */
export type ActivityFields = Pick<
  InvestmentTransaction,
  | 'accountId'
  | 'investmentTransactionType'
  | 'transactionDatetime'
  | 'ticker'
  | 'amount'
  | 'unitQuantity'
  | 'unitPrice'
  | 'sharesBefore'
  | 'sharesAfter'
  | 'description'
>;

export interface NewActivity extends ActivityFields {
  requestId: string;
}

export interface NewHolding {
  requestId: string;
  accountId: string;
  symbol: string;
  securityName: string;
  securityType: string;
  units: number;
  /** Dollars for all shares; null when the member doesn't know it. */
  costBasis: number | null;
  /** "YYYY-MM-DD". This day and the cost become the first activity of the holding. */
  dateOfPurchase: string | null;
  /** Dollars for one share, if there is no market price. */
  price: number | null;
}

export interface HoldingCalls {
  'GET investments/holdings': { answer: { holdings: HoldingRecord[] } };
  /** Only in accounts that no bank keeps up to date. */
  'POST investments/holdings': { data: NewHolding; answer: object };
  'POST investments/holdings/:accountId/cash': {
    params: { accountId: string };
    data: { amount: number };
    answer: object;
  };
  /**
   * Values that only the member knows, in dollars: what the holding cost and, without a market price, what it is worth.
   */
  'POST investments/holdings/:accountId/:symbol': {
    params: { accountId: string; symbol: string };
    data: { costBasis?: number; marketValue?: number };
    answer: object;
  };
  /** Only for holdings that the member enters manually. */
  'DELETE investments/holdings/:accountId/:symbol': { params: { accountId: string; symbol: string }; answer: object };
  'POST investments/activities': { data: NewActivity; answer: InvestmentTransaction };
  /** In an activity from a bank, only missing values can be filled in. */
  'POST investments/activities/:id': {
    params: { id: string };
    data: Partial<ActivityFields>;
    answer: InvestmentTransaction;
  };
  'DELETE investments/activities/:id': { params: { id: string }; answer: object };
}
