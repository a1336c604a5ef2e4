import { accountId, givenName, limitOf, paymentOf, reportedPayment } from '../../contract/account.ts';
import { monthsBetween } from '../../contract/days.ts';
import type { TradelineRecord } from '../../contract/report.ts';
import { revolvingGroups } from '../../contract/score.ts';
import { rateOf as rateFrom } from '../accounts/payoff.ts';
import { showMoney } from '../core/cents.ts';
import { dayFromNow, dayIn } from '../core/clock.ts';
import { owedDuring } from '../credit/credit-account.ts';
import type { Account, Asset, Holder, Point } from '../seed/money-records.ts';

/** All that is known of one account. Amounts are whole cents. What its record says, both sides read in the same way. */
export { accountId, givenName as nameOf, limitOf, paymentOf, reportedPayment };

/** Open loans of the report, and all accounts that are linked or kept manually. */
export const accountsOf = (holder: Holder): Account[] => [
  ...Object.values(holder.report.accounts.other).flat(),
  ...openLoans(holder),
];

export const openLoans = ({ report }: Pick<Holder, 'report'>): Account[] =>
  Object.values(report.accounts.tradelines.opened).flat();

export const closedLoans = ({ report }: Pick<Holder, 'report'>): Account[] =>
  Object.values(report.accounts.tradelines.closed).flat();

export const isDebt = ({ Key }: Account): boolean => !['bank', 'cash', 'inv'].includes(Key);

export function setLimit(account: Account, cents: number): void {
  account.creditLimit = showMoney(cents);
}

export function setPayment({ tradeLineUserData: said }: Account, cents: number): void {
  said.monthlyPayment = cents / 100;
}

/** The usual rates, for loans that tell nothing of theirs. */
const usualRates: Partial<Record<string, number>> = {
  home: 6.5,
  heloc: 8.5,
  auto: 7,
  student: 5.5,
  install: 12,
  loc: 12,
};

/** What kind of loan it is: where the report doesn't say, the member may have. */
export const groupOf = ({ Key, tradeLineUserData: { loanGroup } }: Account): string =>
  Key === 'unknown' ? (loanGroup ?? Key) : Key;

/** From the payment that was agreed on, else what such loans cost. */
export function guessRate(account: Account): number {
  const { termMonths } = account;
  const agreed = termMonths > 0 ? rateFrom(limitOf(account), reportedPayment(account), termMonths) : null;
  return agreed ?? usualRates[groupOf(account)] ?? 21.5;
}

/** Until the end that was agreed on; 0 or less without one. */
export const monthsLeft = ({ termMonths, dateOpened }: Account): number =>
  termMonths - monthsBetween(dayIn(dateOpened), dayFromNow(0));

/** Percent a year. */
export const rateOf = (account: Account): number => account.tradeLineUserData.interestRate ?? guessRate(account);

// Balances

/** At the end of a day. Before the first day that is known, it is that day's: linking an account is no gain. */
const at = (points: Point[], day: string): number =>
  (points.findLast(([changed]) => changed <= day) ?? points[0])?.[1] ?? 0;

/** Loans that no bank keeps up to date follow their reports. */
function pointsOf({ money }: Holder, account: Account): Point[] {
  const known = money.history[accountId(account)] ?? [];
  if (account.budgetingId) return known;
  const last = known.at(-1)?.[0] ?? '';
  return [...known, ...(money.reported[account.tradeLineLogicalId] ?? []).filter(([day]) => day > last)];
}

/** What an account holds, or what is owed on a loan. */
export function balance(holder: Holder, account: Account, day = dayFromNow(0)): number {
  if (account.dateClosed && day >= dayIn(account.dateClosed)) return 0;
  const own = account.isCreditBuilderReportAccount && holder.creditBuilder?.account;
  return own ? owedDuring(own, day) : at(pointsOf(holder, account), day);
}

/** What the lender last told the bureau. Only a new report changes it. */
export const reportedBalance = ({ money }: Holder, { tradeLineLogicalId: id }: Account, day = dayFromNow(0)): number =>
  at(money.reported[id] ?? [], day);

/** What something is worth that the member owns beside accounts. */
export const valueOf = ({ money }: Holder, { id }: Asset, day = dayFromNow(0)): number =>
  at(money.history[id] ?? [], day);

const changed = (points: Point[] = [], cents: number): Point[] => {
  const today = dayFromNow(0);
  return [...points.filter(([day]) => day < today), [today, cents]];
};

/** The only way to change a balance or a value: what it was on the days before stays known. */
export function setBalance({ money }: Holder, id: string, cents: number): void {
  money.history[id] = changed(money.history[id], cents);
}

/** A lender reports to the bureau. */
export function reportBalance({ money }: Holder, { tradeLineLogicalId: id }: Account, cents: number): void {
  money.reported[id] = changed(money.reported[id], cents);
}

/** An account is the loan `from` now, or an account is gone and the loan `to` stays: the past belongs to it, too. */
export function joinBalances(holder: Holder, from: Account, to: Account): void {
  const { history } = holder.money;
  const known = history[accountId(to)] ?? [];
  const first = known[0]?.[0] ?? dayFromNow(1);
  history[accountId(to)] = [...pointsOf(holder, from).filter(([day]) => day < first), ...known];
}

/** Of an account or an asset that is deleted. */
export function forgetBalances({ money }: Holder, gone: string): void {
  money.history = Object.fromEntries(Object.entries(money.history).filter(([id]) => id !== gone));
}

/** The day of the balance: when the bank or the member said it, or else the day of the report. */
export function balanceDay({ report }: Holder, { tradeLineUserData }: Account): string {
  const said = tradeLineUserData.financialAccountUserData?.budgetingBalanceDate;
  return said ? dayIn(said) : report.userData.reportDate;
}

/** A loan that is paid off in rates was highest at its beginning. */
function highestBalance({ money }: Holder, account: Account): number {
  const is_revolving = revolvingGroups.some((group) => group === account.Key);
  const reported = (money.reported[account.tradeLineLogicalId] ?? []).map(([, cents]) => cents);
  return Math.max(0, is_revolving ? 0 : limitOf(account), ...reported);
}

/** An account as the app gets it. */
export function recordOf(holder: Holder, account: Account): TradelineRecord {
  const { financialAccountUserData: link, ...said } = account.tradeLineUserData;
  const now = balance(holder, account);
  const reported = account.tradeLineLogicalId ? reportedBalance(holder, account) : now;
  const highest = highestBalance(holder, account);
  return {
    ...account,
    currentBalance: reported / 100,
    balance: showMoney(reported),
    ...(highest > 0 && { highestBalance: highest / 100 }),
    ...(account.isCreditBuilderReportAccount && { balanceNow: now / 100 }),
    tradeLineUserData: { ...said, ...(link && { financialAccountUserData: { ...link, budgetingBalance: now / 100 } }) },
  };
}
