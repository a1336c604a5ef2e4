import type { InvestmentTransaction } from './transactions.ts';

/** One security in one investment account. Amounts are dollars; what nobody knows is null. */
export interface HoldingRecord {
  accountId: string;
  symbol: string;
  securityId: string;
  securityName: string;
  /** "cash" for the account's cash. */
  securityType: string;
  units: number;
  /** What the activities add up to. */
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
  /** At the last close. */
  previousPrice: number | null;
  dividends: number;
  gainLossAmount: number | null;
  effectiveGainLossAmount: number | null;
  /** The day's change. */
  pricePercentage: number | null;
  hasDetails: boolean;
  transactions: InvestmentTransaction[];
}

export interface HoldingCalls {
  'GET investments/holdings': { answer: { holdings: HoldingRecord[] } };
  /** What nobody knows but the member, in dollars: what it cost, and what it is worth where no market says so. */
  'POST investments/holdings/:accountId/:symbol': {
    params: { accountId: string; symbol: string };
    data: { costBasis?: number; marketValue?: number };
    answer: object;
  };
  /** Only where the member keeps it by hand. */
  'DELETE investments/holdings/:accountId/:symbol': { params: { accountId: string; symbol: string }; answer: object };
}
