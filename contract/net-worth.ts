import type { AssetKind } from './assets.ts';
import type { AccountKind, LoanGroup } from './report.ts';

/** The periods for which a change is shown. "All" covers the whole history. */
export type NetWorthPeriod = '1M' | '3M' | '6M' | '1Y' | 'All';

/** The change since the first day of each period, in dollars; null if the value on that day isn't known. */
export type NetWorthChanges = Partial<Record<NetWorthPeriod, number | null>>;

/** What one row shows: an account, a loan, or something else that the member owns. */
export interface NetWorthAccountEntry {
  id: string;
  name: string;
  kind: LoanGroup | AccountKind | AssetKind;
  /** Dollars. */
  value: number;
  changes: NetWorthChanges;
  /** Set for an open debt in the credit report that still has a balance. The payoff plan includes such debts. */
  tradeLineLogicalId?: string;
  /** For a paid-off loan: the whole months since it was closed. */
  monthsSinceClose?: number;
}

export interface NetWorthTypeGroup {
  total: number;
  data: NetWorthAccountEntry[];
}

export interface NetWorthSection {
  slug: 'assets' | 'debts';
  title: string;
  balance: number;
  changes: NetWorthChanges;
  /** By the name of the type. */
  data: Record<string, NetWorthTypeGroup>;
}

/** The types of entries, in the order in which they are shown. */
export const netWorthTypes: Record<NetWorthSection['slug'], [NetWorthAccountEntry['kind'], name: string][]> = {
  assets: [
    ['bank', 'Bank Accounts'],
    ['cash', 'Cash in Hand'],
    ['inv', 'Investments'],
    ['property', 'Real Estate'],
    ['vehicle', 'Vehicles'],
    ['other', 'Other Assets'],
  ],
  debts: [
    ['credit-card', 'Credit Cards'],
    ['loc', 'Lines of Credit'],
    ['home', 'Home Loans'],
    ['heloc', 'Home Equity Lines of Credit'],
    ['auto', 'Car Loans'],
    ['student', 'Student Loans'],
    ['install', 'Installment Loans'],
    ['revolv', 'Revolving Accounts'],
    ['unknown', 'Other Debts'],
    ['collections', 'Collections'],
  ],
};

/** Dollars by day: every day of the last month, and one day a week before that. */
export type NetWorthHistory = Record<string, number>;

export interface NetWorthData {
  netWorth: number;
  changes: NetWorthChanges;
  /**
   * The periods that the history is long enough for, with their first days. There are none on the member's first day.
   */
  periods: { name: NetWorthPeriod; from: string }[];
  netWorthHistoricalValues: NetWorthHistory;
  assetsHistoricalValues: NetWorthHistory;
  debtHistoricalValues: NetWorthHistory;
  /** Assets, then debts. */
  all_sections: [NetWorthSection, NetWorthSection];
  /** Debts that the member keeps out of the payoff plan, and why. */
  excluded_accounts: { id: string; name: string; reason: string }[];
}

export interface NetWorthCalls {
  'net-worth/history': { answer: NetWorthData };
}
