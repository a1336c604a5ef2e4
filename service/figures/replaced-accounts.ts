import { accountId, isDebt } from '../../contract/account.ts';
import { shiftDays } from '../../contract/days.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Account, Asset, Holder, Point } from '../records/money-records.ts';
import { accountsOf, isInReport, openLoans } from './account.ts';
import { daysToCorrect, keepPoints, without } from './balance-changes.ts';
import { at, balance, knownDays, pointsOf, storedPoints } from './balances.ts';
import { broughtTo, changesOf } from './loan-payments.ts';

/**
 * Whether a debt is also in the credit report, and the member hasn't matched the two: one of the same kind has owed about as
 * much on the first day and owes as much now.
 */
export function isThereTwice(holder: Holder, debt: Account): boolean {
  const days = [knownDays(holder, debt)[0] ?? '', dayFromNow(0)];
  const isAlike = (loan: Account, day: string): boolean => {
    const [owed, other] = [balance(holder, debt, day), balance(holder, loan, day)];
    return owed > 0 && Math.abs(owed - other) <= owed / 10;
  };
  return (
    isDebt(debt) &&
    !isInReport(debt) &&
    openLoans(holder).some((loan) => loan.Key === debt.Key && days.every((day) => isAlike(loan, day)))
  );
}

/** What is added within this many days before or after something else was deleted or emptied can replace it. */
export const daysToReplace = 30;

/**
 * Members delete an account because they have entered it again, or have moved its money to another bank. What they get for
 * a car can go to a new account, too. So an account that begins with about as much as something that was deleted lately
 * also has its earlier balances. Otherwise the money would be there twice before. Whoever keeps the old account, because
 * of its transactions, enters that nothing is left in it. Then the new one only counts from that day on.
 */
export function replaceDeleted(holder: Holder): void {
  const { money } = holder;
  const first = dayFromNow(-daysToReplace);
  const isAlike = (before: number, cents: number): boolean => Math.abs(before - cents) <= Math.abs(cents) / 10;
  /** An account that was added with what was `left` in another one on its last day, or with what has become of that. */
  const nextFor = (left: number, points: Point[], last: string, is_debt: boolean): Account | undefined =>
    accountsOf(holder).find((account) => {
      const [[added, cents] = ['', 0]] = storedPoints(holder, accountId(account));
      const is_new = added > first && added > (points[0]?.[0] ?? '') && cents > 0 && !isInReport(account);
      if (!is_new || isDebt(account) !== is_debt) return false;
      if (isAlike(left, cents)) return true;
      // A bank also tells what has happened before it was linked, such as the pay of that day.
      const day = last < added ? last : shiftDays(added, -1);
      const changes = changesOf(holder, account, { from: shiftDays(day, 1), to: added });
      const reported = changes.filter(({ userCreated }) => !userCreated);
      const brought = sum(reported, (change) => broughtTo(account, change));
      return brought !== 0 && isAlike(day === last ? left : at(points, day), cents + (is_debt ? brought : -brought));
    });
  for (const [gone, as] of Object.entries(money.ended)) {
    const points = money.history[gone] ?? [];
    // Some are emptied first, and deleted days later.
    const [[, last] = ['', 0], [until] = ['']] = points.slice(points.findLastIndex(([, cents]) => cents !== 0));
    if (until <= first) continue;
    const left = money.endedWith?.[gone] || last;
    const next = nextFor(left, points, until, as === 'debts');
    const [begun, ...later] = next ? storedPoints(holder, accountId(next)) : [];
    if (!next || !begun) continue;
    const earlier = points.filter(([day]) => day < until && day < begun[0]);
    const between: Point[] = until < begun[0] ? [[until, left]] : [];
    keepPoints(holder, accountId(next), [...earlier, ...between, begun, ...later]);
    money.history = without(money.history, gone);
    money.ended = without(money.ended, gone);
    money.endedWith &&= without(money.endedWith, gone);
  }
  for (const account of accountsOf(holder).filter((account) => !isInReport(account))) {
    const [emptied] = money.known[accountId(account)] ?? [];
    if (!emptied || emptied.cents !== 0 || emptied.day <= first) continue;
    const left = balance(holder, account, shiftDays(emptied.day, -1));
    const next = nextFor(left, pointsOf(holder, account), emptied.day, isDebt(account));
    if (!next) continue;
    const [added = ''] = knownDays(holder, next);
    // From the day on which it was added, its balances are worked out anew before each answer.
    const day = emptied.day < added ? emptied.day : added;
    const later = storedPoints(holder, accountId(next)).filter(([other], place) => place > 0 && other > day);
    keepPoints(holder, accountId(next), [[shiftDays(day, -1), 0], [day, balance(holder, next, day)], ...later]);
  }
}

/**
 * Lets an asset count only from a day on, because until then the member had the one that it replaces. So does a
 * loan that was taken out for it, unless that was added more than a week before.
 */
export function beginValues(holder: Holder, { id, loans }: Asset, day: string): void {
  const new_loans = loans.filter((loan) => {
    const [[added, cents] = ['', 0]] = holder.money.history[loan] ?? [];
    return cents > 0 && added > shiftDays(day, -daysToCorrect);
  });
  for (const begun of [id, ...new_loans]) {
    const [first, ...later] = storedPoints(holder, begun);
    if (!first) continue;
    const from = first[0] < day ? first[0] : day;
    keepPoints(holder, begun, [[shiftDays(from, -1), 0], [from, first[1]], ...later.filter(([other]) => other > from)]);
  }
}
