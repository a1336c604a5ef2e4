import { accountId, isDebt, isRevolving } from '../../contract/account.ts';
import { dayFromNow, dayIn } from '../core/clock.ts';
import type { Account, Asset, Holder, Point } from '../records/money-records.ts';
import { ownAccount } from './account.ts';
import { owedDuring } from './credit-account.ts';

/**
 * The amount at the end of a day; the points are in the order of their days. Days before the first known amount get
 * that first amount, so that a newly linked account doesn't look like a sudden gain.
 */
export function at(points: readonly Point[], day: string): number {
  let [low, high] = [0, points.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((points[middle]?.[0] ?? '') <= day) low = middle + 1;
    else high = middle;
  }
  return points[Math.max(0, low - 1)]?.[1] ?? 0;
}

/** What was told or entered about an account. If it isn't linked or kept manually, later credit reports continue it. */
export function toldOf({ money }: Holder, account: Account): Point[] {
  const known = money.history[accountId(account)] ?? [];
  if (account.budgetingId) return known;
  const last = known.at(-1)?.[0] ?? '';
  return [...known, ...(money.reported[account.tradeLineLogicalId] ?? []).filter(([day]) => day > last)];
}

/** What is stored of an account or an asset. */
export const storedPoints = ({ money }: Holder, id: string): Point[] => money.followed?.[id] ?? money.history[id] ?? [];

/** The balances of an account by day. */
export const pointsOf = (holder: Holder, account: Account): Point[] =>
  holder.money.followed?.[accountId(account)] ?? toldOf(holder, account);

/** The days on which a balance became known, the oldest first. Without any, nothing was known before today. */
export function knownDays(holder: Holder, account: Account): string[] {
  const own = ownAccount(holder, account);
  return own ? [own.openedOn] : pointsOf(holder, account).map(([day]) => day);
}

/** The money in an account, or the amount owed on a loan, at the end of a day. */
export function balance(holder: Holder, account: Account, day = dayFromNow(0)): number {
  if (account.dateClosed && day >= dayIn(account.dateClosed)) return 0;
  const own = ownAccount(holder, account);
  return own ? owedDuring(own, day) : at(pointsOf(holder, account), day);
}

/** The loans that nobody shops with, by id. Whatever comes in there has repaid them. */
export const onlyRepaid = (accounts: Account[]): Set<string> =>
  new Set(accounts.flatMap((account) => (isDebt(account) && !isRevolving(account) ? accountId(account) : [])));

/** Whether nothing is left to pay on a debt. Cards and credit lines only end like that if the member no longer uses them. */
export const isRepaid = (holder: Holder, account: Account, day?: string): boolean =>
  isDebt(account) &&
  (!isRevolving(account) || account.tradeLineUserData.cardInUse === false) &&
  balance(holder, account, day) <= 0;

/** A card's statement closes this many days before its payment is due. */
export const daysToPay = 25;

/** The balance that the lender last reported to the credit bureau. Only a new report changes it. */
export const reportedBalance = ({ money }: Holder, { tradeLineLogicalId: id }: Account, day = dayFromNow(0)): number =>
  at(money.reported[id] ?? [], day);

/** The balance with which the account first appeared in the credit report. */
export const firstReported = ({ money }: Holder, { tradeLineLogicalId: id }: Account): number =>
  money.reported[id]?.[0]?.[1] ?? 0;

/** The value of a home, a car or something else that the member owns besides accounts. */
export const valueOf = ({ money }: Holder, { id }: Pick<Asset, 'id'>, day = dayFromNow(0)): number =>
  at(money.history[id] ?? [], day);

/** The days on which the value was entered, the oldest first. */
export const valuedDays = ({ money }: Holder, { id }: Pick<Asset, 'id'>): string[] =>
  (money.history[id] ?? []).map(([day]) => day);
