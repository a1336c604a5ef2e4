import { isOwed, syncState } from '../../../../contract/account.ts';
import type { AccountKind, BureauReport, LoanGroup, TradelineRecord } from '../../../../contract/report.ts';
import { balanceOf } from './account-facts';

/** Accounts with a common heading. */
export interface AccountStack {
  name: string;
  /** The total balance in cents. */
  balance: number;
  accounts: TradelineRecord[];
  /** The accounts are in the credit report, so their rows show the payment status. */
  reported: boolean;
}

/** The groups in the order of the page. */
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

/** The name of a group in the credit report. */
export const groupName = (key: TradelineRecord['Key']): string =>
  loans.find(([, loan_key]) => loan_key === key)?.[2] ?? '';

const own: Partial<Record<AccountKind, [AccountGroup, name: string]>> = {
  bank: ['bank', 'Bank Accounts'],
  inv: ['investments', 'Investments'],
  cash: ['cash', 'Cash in Hand'],
};

/** Linked or manual debts that aren't matched to a loan in the credit report. */
const unmatchedDebts = (other: BureauReport['accounts']['other']): TradelineRecord[] =>
  Object.entries(other).flatMap(([kind, accounts]) => (kind in own ? [] : accounts));

const stack = (name: string, accounts: TradelineRecord[] = [], reported = false): AccountStack => ({
  name,
  accounts,
  reported,
  balance: accounts.reduce((sum, account) => sum + balanceOf(account), 0),
});

/**
 * Sorts the accounts into groups. Debts that aren't in the credit report, and those of somebody else, have groups of their
 * own. Groups can be empty.
 */
export function groupAccounts({ accounts: { tradelines, other } }: BureauReport): Record<AccountGroup, AccountStack[]> {
  const groups = Object.fromEntries(accounts_order.map((group) => [group, []])) as unknown as Record<
    AccountGroup,
    AccountStack[]
  >;
  for (const [group, key, name] of loans) groups[group].push(stack(name, tradelines.opened[key]?.filter(isOwed), true));
  const foreign = Object.values(tradelines.opened).flatMap((accounts) =>
    accounts.filter((account) => !isOwed(account)),
  );
  groups.credit.push(stack('Authorized-User Accounts', foreign, true));
  for (const [kind, [group, name]] of Object.entries(own)) groups[group].push(stack(name, other[kind as AccountKind]));
  groups.other.push(stack('Other Accounts', unmatchedDebts(other)));
  for (const group of accounts_order)
    groups[group] = groups[group].filter(({ accounts }) => accounts.length || group === 'cash');
  return groups;
}

/** Accounts with a problem that only the member can solve. */
export const needsAttention = (groups: Record<AccountGroup, AccountStack[]>): TradelineRecord[] =>
  accounts_order.flatMap((group) =>
    groups[group].flatMap(({ accounts }) => accounts.filter((account) => syncState(account) === 'expired')),
  );
