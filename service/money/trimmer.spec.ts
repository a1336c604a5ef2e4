/*
 * Checks which months the trimmer offers and what it compares them with, using sample members that
 * start on a given day. Some tests call spendingPeriods for its dates and labels, others go
 * through trimmerData, which builds on it. Several change the transactions or the period and look
 * at the same member again.
 */
import { expect, test } from '@playwright/test';
import { necessary } from '../../contract/categories.ts';
import { roles } from '../records/money-categories.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { spendingPeriods, trimmerData } from './trimmer.ts';

for (const [day, name, fullMonth, previous] of [
  ['2026-12-21', 'December 2026 so far', false, '2026-11-01 2026-11-21'],
  // A whole month is compared with the whole month before, even if that is longer.
  ['2026-11-30', 'November 2026', true, '2026-10-01 2026-10-31'],
  // February has no 30th.
  ['2026-03-30', 'March 2026 so far', false, '2026-02-01 2026-02-28'],
] as const)
  test(`on ${day} it is ${name}`, () => {
    // The member stays the same while the day changes, and the first period is the month that
    // contains that day.
    const [current] = spendingPeriods(start('2026-12-21'), day);
    expect(current).toMatchObject({ displayDate: name, fullMonth });
    expect(`${current?.previousStartDate} ${current?.previousEndDate}`).toBe(previous);
  });

test('a single day isn’t a range', () => {
  expect(spendingPeriods(start('2026-12-21'), '2026-12-01')[0]?.currentDateWithOutCurrentYear).toBe('December 1');
});

test('a month is only compared with a time that is known', () => {
  const member = start('2026-12-21');
  const { money } = member;
  const all = money.transactions;
  const now = () => trimmerData(member, 'December 2026 so far');
  expect(now()).toMatchObject({ hasPrevious: true, begins: null });
  // The times are ISO strings, so a month works as a bound: October sorts before '2026-11'. With
  // November empty there is nothing to compare, although the history still reaches back far
  // enough.
  money.transactions = all.filter(({ transactionDatetime: day }) => day < '2026-11');
  expect(now()).toMatchObject({ hasPrevious: false, begins: null });
  money.transactions = all.filter(({ transactionDatetime: day }) => day >= '2026-12-12');
  expect(now()).toMatchObject({ hasPrevious: false, begins: expect.stringMatching(/^2026-12-1/) as unknown });
});

test('without updates, it opens with the last month that the banks have reported to its end', () => {
  const member = start('2026-12-21', ['basic']);
  goTo(member, '2027-02-05');
  const { transactions } = member.money;
  const [purchase] = transactions;
  if (purchase) transactions.unshift({ ...purchase, id: 'by hand', transactionDatetime: '2027-01-24T12:00:00' });
  // Without a name the newest full month is taken, and the purchase copied into January must not
  // make January or December count as full.
  expect(trimmerData(member).period.displayDate).toBe('November 2026');
});

test('a rent that is paid at once isn’t compared with a part of the peers’ month', () => {
  const member = start('2026-12-21');
  const peersIn = (name: string) =>
    trimmerData(member, name).habits.map(({ id, peers }) => [Number(id), peers] as const);
  const [whole, so_far] = ['November 2026', 'December 2026 so far'].map((name) => new Map(peersIn(name)));
  // The home counts in full in both periods, while groceries get 21/31 of their month in December.
  expect(so_far?.get(roles.home)).toBe(whole?.get(roles.home));
  expect(so_far?.get(necessary.groceries)).toBeLessThan(whole?.get(necessary.groceries) ?? 0);
});
