import type { AccountKind, BureauReport, LoanGroup, TradelineRecord } from '../../../../contract/report.ts';
import { syncState } from '../../../shared/accounts/sync-state';
import { balanceOf } from './account-facts';

/** Accounts under one header. */
export interface AccountStack {
  name: string;
  /** In cents. */
  balance: number;
  accounts: TradelineRecord[];
  /** Of the credit report: its rows say how the bureau sees the payments. */
  reported: boolean;
}

/** The order in which the page shows them. */
export const accounts_order = [
  'bank',
  'credit',
  'loc',
  'home',
  'heloc',
  'auto',
  'student',
  'install',
  'unknown',
  'other',
  'investments',
  'cash',
  'collections',
] as const;

export type AccountGroup = (typeof accounts_order)[number];

const loans: [AccountGroup, LoanGroup, name: string][] = [
  ['credit', 'credit-card', 'Credit Cards'],
  ['loc', 'loc', 'Lines of Credit'],
  ['home', 'home', 'Home Loans'],
  ['heloc', 'heloc', 'Home Equity Lines of Credit'],
  ['auto', 'auto', 'Car Loans'],
  ['student', 'student', 'Student Loans'],
  ['install', 'install', 'Installment Loans'],
  ['unknown', 'revolv', 'Revolving Accounts'],
  ['unknown', 'unknown', 'Other Credit Accounts'],
  ['collections', 'collections', 'Collections'],
];

/** What a group of the report is called. */
export const groupName = (key: TradelineRecord['Key']): string => loans.find(([, one]) => one === key)?.[2] ?? '';

const own: Partial<Record<AccountKind, [AccountGroup, name: string]>> = {
  bank: ['bank', 'Bank Accounts'],
  inv: ['investments', 'Investments'],
  cash: ['cash', 'Cash in Hand'],
};

const stack = (name: string, accounts: TradelineRecord[] = [], reported = false): AccountStack => ({
  name,
  accounts,
  reported,
  balance: accounts.reduce((sum, one) => sum + balanceOf(one), 0),
});

/** Debts that the bureau doesn't know stand apart from its own. Groups without accounts are empty. */
export function groupAccounts({ accounts: { tradelines, other } }: BureauReport): Record<AccountGroup, AccountStack[]> {
  const groups = Object.fromEntries(accounts_order.map((group) => [group, []])) as unknown as Record<
    AccountGroup,
    AccountStack[]
  >;
  for (const [group, key, name] of loans) groups[group].push(stack(name, tradelines.opened[key], true));
  for (const [kind, [group, name]] of Object.entries(own)) groups[group].push(stack(name, other[kind as AccountKind]));
  const debts = Object.entries(other).flatMap(([kind, accounts]) => (kind in own ? [] : accounts));
  groups.other.push(stack('Other Accounts', debts));
  for (const group of accounts_order)
    groups[group] = groups[group].filter(({ accounts }) => accounts.length || group === 'cash');
  return groups;
}

/** Only the member can bring these up to date again. */
export const needsAttention = (groups: Record<AccountGroup, AccountStack[]>): TradelineRecord[] =>
  accounts_order.flatMap((group) =>
    groups[group].flatMap(({ accounts }) => accounts.filter((one) => syncState(one) === 'expired')),
  );
