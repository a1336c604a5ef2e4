/*
 * Puts together the sample money of one member and adds the matching accounts to the credit
 * report. `seedMoney` first creates accounts, holdings and transactions, then the plans that
 * depend on them, and last the balance histories, which are calculated from today's balances back
 * into the past. Accounts with seeded transactions get a history that agrees with these, and the
 * others a made-up monthly drift. Balances are in cents, while the amounts of transactions and the
 * market values of holdings are in dollars and are converted on the way.
 */
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, monthsBefore } from '../core/clock.ts';
import { accountId } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { seedCreditBuilder } from './credit-builder.ts';
import { linkLoans, otherAccount, seedActivities, seedHoldings } from './money-accounts.ts';
import { roles, seedCategories } from '../records/money-categories.ts';
import { notReviewed, type AccountIds, seedTransactions } from './money-months.ts';
import { joinTransactions } from './money-together.ts';
import { seedBudget, seedGoals, seedLabels, seedRuled, seedRules, usedCategories } from './money-plans.ts';
import type { Account, Holder, Money, Point } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import type { AccountSeed } from './people.ts';
import { linkedLoans, reportDays, reportedBalances, type ReportSeed } from './report.ts';

export interface MoneySeed {
  money: Money;
}

/** The names of the accounts: the first member has her own, everybody else the same two. */
const names = (email: string): [checking: string, savings: string] =>
  email.startsWith('member') ? ['Everyday Checking', 'Rainy Day Savings'] : ['Lakeshore Checking', 'Summer House Fund'];

/** Cents. */
const inHand = 8_400;
export const cashId = (owner: string): string => `b${owner}-QF-DEFAULT-CASH-IN-HAND`;

/** The ids of a sample member's accounts. */
export function accountIdsOf(owner: string): AccountIds {
  // The spread keeps the loans available under their lenders' names, next to the fixed keys. The
  // two cards are therefore found under both names.
  const loans = linkedLoans(owner);
  const id = (name: string) => `b${owner}-${name}`;
  return {
    ...loans,
    checking: id('checking'),
    savings: id('savings'),
    cash: cashId(owner),
    brokerage: id('brokerage'),
    retirement: id('retirement'),
    harbor: loans['Harbor Rewards Card'] ?? '',
    northstar: loans['Northstar Cash Card'] ?? '',
  };
}

/** Also adds the member's accounts to the report, because an account and its loan are one record. */
export function seedMoney(person: AccountSeed, seeded: ReportSeed, months = 14): ReportSeed & MoneySeed {
  // The report in `seeded` is changed in place, and the returned object shares it.
  const { privateId: owner, email, signon } = person;
  const { accounts } = seeded.report;
  const cash = otherAccount(cashId(owner), 'cash', 'Cash', {
    type: 'Cash In Hand',
    subtype: 'Cash In Hand',
    synced: false,
  });
  accounts.other = { cash: [cash] };
  // Without a full signon there is nothing but the cash account, with a single balance of 0 today.
  // It has to be in the report before this return.
  if (!signon.full) return { ...seeded, money: { ...noMoney(), history: { [cashId(owner)]: [[dayFromNow(0), 0]] } } };

  linkLoans(seeded.report);
  const [checking, savings] = names(email);
  const accountIds = accountIdsOf(owner);
  const holdings = seedHoldings(accountIds);
  // Rounding each holding avoids fractions of a cent: 1.15 * 100 is 114.99999999999999, and
  // becomes 115. A holding without a market value counts as 0.
  const invested = (account: string) =>
    holdings
      .filter(({ accountId }) => accountId === account)
      .reduce((sum, { marketValue }) => sum + Math.round((marketValue ?? 0) * 100), 0);
  const bank = { type: 'Bank Account', synced: true };
  const inv = { type: 'Investments', subtype: 'Brokerage', synced: true };
  // Replaces the list that was set above, and keeps the same cash record. For the retirement
  // account, the later fields override the subtype and `synced` of `inv`.
  accounts.other = {
    bank: [
      otherAccount(accountIds.checking, 'bank', checking, { ...bank, subtype: 'Checking' }),
      otherAccount(accountIds.savings, 'bank', savings, { ...bank, subtype: 'Savings' }),
    ],
    cash: [cash],
    inv: [
      otherAccount(accountIds.brokerage, 'inv', 'Tidewater Brokerage', inv),
      otherAccount(accountIds.retirement, 'inv', 'Old 401(k)', { ...inv, subtype: '401(k)', synced: false }),
    ],
  };

  const categories = usedCategories();
  // The transactions get the same list of categories that the member keeps below.
  // `joinTransactions` then changes these records in place, so `spent` already contains the
  // result.
  const spent = seedTransactions(owner, months, accountIds, categories);
  joinTransactions(spent);
  // The names are also the keys of `values` and `drifts`. An asset renamed here alone would get a
  // history of zeros.
  const assets: Money['assets'] = [
    {
      id: `p${owner}-home`,
      kind: 'property',
      name: '418 Juniper St',
      estimated: true,
      addressLine1: '418 Juniper St',
      city: 'Albany',
      state: 'NY',
      zipcode: '12208',
      primaryHome: true,
      loans: [accountIds['Beacon Home Lending'] ?? ''],
    },
    {
      id: `p${owner}-car`,
      kind: 'vehicle',
      name: 'Wagon',
      loans: [accountIds['Northway Auto Finance'] ?? ''],
    },
  ];
  const open = Object.values(accounts.tradelines.opened).flat();
  const car = open.find(({ Key }) => Key === 'auto')?.tradeLineLogicalId ?? '';
  const rules = seedRules(spent);
  // `history` and `reported` start empty and are filled by the loops below. The start of the goal
  // isn't part of `spent`, so its $9,000 affects neither the rules nor the replayed balance of the
  // savings.
  const money: Money = {
    history: {},
    reported: {},
    pastDue: {},
    known: {},
    ended: {},
    assets,
    transactions: [...spent, startOfGoal(owner, accountIds.savings, months)],
    activities: seedActivities(accountIds),
    holdings,
    categories,
    labels: seedLabels(),
    rules,
    ruled: seedRuled(rules, spent),
    goals: seedGoals(accountIds.savings, car, months),
    endedGoals: [],
    bills: new Map(),
    budget: seedBudget(accountIds),
    plan: noPlan(),
    merchants: new Map(),
    review: { requireMode: 'ALL_EXCEPT_EXCLUDED_MERCHANTS', excludedMerchants: [...notReviewed] },
    sync: null,
    link: null,
  };

  const { creditBuilder } = seedCreditBuilder(person);
  // Today's balances, from which the histories are calculated: 428_614 is $4,286.14. Accounts that
  // aren't listed take their balance from `reportedBalances` by name, or else 0.
  const today: Record<string, number> = {
    [accountIds.checking]: 428_614,
    [accountIds.savings]: 1_248_035,
    [accountIds.cash]: inHand,
    [accountIds.brokerage]: invested(accountIds.brokerage),
    [accountIds.retirement]: invested(accountIds.retirement),
  };
  // The accounts whose past is replayed from the transactions. An account outside this set gets a
  // drifted history, even if some transaction names it.
  const used = new Set([
    accountIds.checking,
    accountIds.savings,
    accountIds.cash,
    accountIds.harbor,
    accountIds.northstar,
  ]);
  for (const account of [...open, ...Object.values(accounts.other).flat()]) {
    const { accountName: name, tradeLineLogicalId: loan } = account;
    const id = accountId(account);
    const cents = today[id] ?? reportedBalances[name] ?? 0;
    const points = used.has(id) ? replayed(id, cents, account, spent) : drifted(name, cents);
    // A loan whose account id is its tradeline id has no history of its own, and its points go to
    // `reported` instead. This line has to come before `asReported`, which gets its balances
    // through `money`.
    if (id !== loan) money.history[id] = points;
    // A loan with its own account id, or the credit builder account, is reported with its balance
    // on the monthly report days.
    const follows = id !== loan || account.isCreditBuilderReportAccount;
    if (loan)
      money.reported[loan] = follows ? asReported({ report: seeded.report, money, creditBuilder }, account) : points;
  }
  for (const { id, name } of assets) money.history[id] = drifted(name, values[name] ?? 0);
  return { ...seeded, money };
}

/**
 * A function and not a constant, so that members don't share the same arrays.
 */
const noPlan = (): Money['plan'] => ({
  modes: [],
  order: [],
  buckets: [],
  cards: [],
  hideRemainIncome: false,
  hideRemainRest: false,
  showRemainingIncomeWaterFall: false,
});

/** The money of a member who hasn't begun. The categories exist for everybody. */
export const noMoney = (): Money => ({
  history: {},
  reported: {},
  pastDue: {},
  known: {},
  ended: {},
  assets: [],
  transactions: [],
  activities: [],
  holdings: [],
  categories: seedCategories(),
  labels: [],
  rules: [],
  bills: new Map(),
  goals: [],
  endedGoals: [],
  budget: [],
  plan: noPlan(),
  merchants: new Map(),
  review: { requireMode: 'ALL', excludedMerchants: [] },
  sync: null,
  link: null,
});

/**
 * The money that was already set aside when the goal began. `goalId` has to match the emergency
 * fund in `seedGoals`.
 */
const startOfGoal = (owner: string, accountId: string, months: number): TransactionRecord =>
  transaction('Starting Balance', {
    id: `x${owner}-goal`,
    transactionDatetime: `${monthsBefore(months)}T00:30:00`,
    amount: 9_000,
    accountId,
    userSubcategoryId: roles.transfer,
    userSubcategoryName: 'Transfers',
    userCategoryId: roles.transfer,
    userCategoryName: 'Transfers',
    virtualTransfer: true,
    goalId: 1,
    goalName: 'Emergency fund',
    isAddToGoal: true,
  });

/** The past balances of an account with all its transactions, calculated backwards from today's. */
function replayed(id: string, today: number, { Key }: Account, transactions: TransactionRecord[]): Point[] {
  // Bank and cash balances are what the member has, the others what the member owes, so the same
  // purchase moves them in opposite directions.
  const sign = ['bank', 'cash'].includes(Key) ? 1 : -1;
  const points: Point[] = [];
  let cents = today;
  for (const record of transactions) {
    // A transfer names both accounts: it comes into `accountIdTo` and leaves `accountId`.
    const comes = record.accountIdTo === id || (record.income && record.accountId === id);
    if ((!comes && record.accountId !== id) || record.isSplit) continue;
    const day = record.transactionDatetime.slice(0, 10);
    // The list must run from newest to oldest. The first record met on a day then finds the
    // balance at the end of that day, and `unshift` puts the oldest point first. Out of order, a
    // day could get two points.
    if (points[0]?.[0] !== day) points.unshift([day, cents]);
    // This undoes the transaction. Before a purchase of $25, a bank account with 10_000 cents
    // today had 12_500, and a card that owes 10_000 owed 7_500.
    cents -= sign * (comes ? 1 : -1) * Math.round(record.amount * 100);
  }
  // One more point, 14 months before the earliest day, holds the balance before the first
  // transaction. Without transactions, it is today's balance.
  return [[monthsBefore(14, points[0]?.[0] ?? dayFromNow(0)), cents], ...points];
}

/** Lenders report once a month what is owed on that day. */
const asReported = (holder: Holder, account: Account): Point[] =>
  reportDays(14)
    .map((day): Point => [day, balance(holder, account, day)])
    .reverse();

/** What the assets are worth today, in cents. */
const values: Record<string, number> = { '418 Juniper St': 19_650_000, Wagon: 1_240_000 };

/** For accounts without transactions: how much higher the balance was in each earlier month, in cents. */
const drifts: Record<string, number> = {
  'Beacon Home Lending': 26_200,
  'Northway Auto Finance': 25_800,
  'Meridian Student Loans': 10_200,
  'Summit Personal Loan': 9_600,
  Wagon: 21_000,
};
/** The same for the investments, from 1 to 14 months ago. */
const markets = [
  -21_799, -9_000, -31_000, -62_000, -58_000, -96_000, -131_000, -122_000, -158_000, -187_000, -196_000, -253_037,
  -251_000, -266_000,
];

/**
 * Fifteen monthly points, from 14 months ago to today. The wagon was worth 1_240_000 + 14 * 21_000
 * = 1_534_000 cents at first. For today `back` is 0, so nothing is added, and `markets[-1]` falls
 * back to 0.
 */
const drifted = (name: string, cents: number): Point[] =>
  Array.from({ length: 15 }, (_, i) => 14 - i).map((back) => [
    monthsBefore(back),
    cents + (drifts[name] ?? 0) * back + (name === 'Tidewater Brokerage' ? (markets[back - 1] ?? 0) : 0),
  ]);
