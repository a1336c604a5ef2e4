/*
 * Plays through the schedule of a credit account day by day and checks what is paid, overdue and
 * reported. `begin` prepares the account and `live` plans autopay on each day, as the real
 * schedule depends on the clock. Payments count only once their day is over, so several checks
 * look at the day after.
 */
import { expect, test } from '@playwright/test';
import { steps } from '../../contract/periods.ts';
import { onDay, setClock } from '../core/clock.ts';
import type { StoredCreditAccount } from '../records/money-records.ts';
import { start } from '../sample/test-steps.ts';
import { mainPageData, monthsLate, overdue, owed, payable, planAutopay, upcoming } from './credit-account.ts';

/** A credit account that has a payment due on the 8th of each month. */
function begin(day: number): StoredCreditAccount {
  const { account } = start('2026-12-24').creditBuilder;
  if (!account) throw new Error('The sample member has no credit account');
  account.purchases.push({ id: 'more', day: '2026-12-20', cents: 40_000, product: '', name: 'More' });
  account.autopay.day = day;
  return account;
}

const live = (account: StoredCreditAccount, to: string, from = '2026-12-24'): void => {
  // One call isn't enough: `planAutopay` plans just the next payment and leaves one of today
  // alone, so the following one is planned on a later day.
  for (const day of steps({ from, to })) onDay(day, () => planAutopay(account));
};

test('autopay pays in time, whatever day the member has chosen', () => {
  for (let day = 1; day <= 28; day += 1) {
    const account = begin(day);
    live(account, '2027-02-10');
    // `overdue` gets the day as an argument and compares dates, so it can look back after the run.
    const late = steps({ from: '2026-12-24', to: '2027-02-10' }).find((today) => overdue(account, today));
    expect(late, `on day ${day}`).toBeUndefined();
  }
});

test('with autopay, a payment for a later day pays what autopay leaves', () => {
  const account = begin(1);
  // This covers the whole balance, so autopay's share has to be taken off it again by `lower`.
  account.payments.push({ id: 'later', day: '2027-01-20', cents: payable(account) });
  live(account, '2027-01-20');
  onDay('2027-01-09', () => expect(overdue(account)).toBeNull());
  onDay('2027-01-21', () => expect(owed(account)).toBe(0));
});

test('a payment on the day of a statement is made, and isn’t left to autopay', () => {
  const account = begin(1);
  account.payments.push({ id: 'closing', day: '2027-01-14', cents: payable(account) });
  live(account, '2027-01-15');
  onDay('2027-01-15', () => {
    expect(owed(account)).toBe(0);
    expect(upcoming(account)).toEqual([]);
  });
});

test('on the day of autopay, members can only pay the rest', () => {
  const account = begin(1);
  live(account, '2027-01-01');
  onDay('2027-01-01', () => expect(payable(account)).toBe(owed(account) - (upcoming(account)[0]?.cents ?? 0)));
});

test('a payment that the member has cancelled isn’t made on the due date', () => {
  const account = begin(1);
  planAutopay(account);
  const [next] = upcoming(account);
  if (next) next.cancelled = true;
  live(account, '2027-01-02');
  // The cancelled payment of 1 January is later than the last closing, so `autopayDay` doesn't
  // fall back to the due date, but waits for the next chosen day.
  onDay('2027-01-02', () => expect(upcoming(account)).toMatchObject([{ day: '2027-02-01' }]));
});

test('whoever turns on autopay with a payment past due isn’t reported as late', () => {
  const account = begin(1);
  account.autopay.on = false;
  onDay('2027-02-10', () => expect(overdue(account)).not.toBeNull());
  account.autopay.on = true;
  // Waiting for the chosen 1 March would be too late, as that day's report leaves out payments of
  // the same day. Overdue amounts are therefore paid the next day.
  live(account, '2027-03-01', '2027-02-10');
  onDay('2027-03-01', () => expect(monthsLate(account)).toBe(0));
});

test('a month that was reported late stays late, also if the member pays on the day of the report', () => {
  const account = begin(1);
  account.autopay.on = false;
  const onTime = (day: string): number => {
    setClock(`${day}T12:00:00`);
    return mainPageData(account).numMonthsInGoodStanding;
  };
  const reported = onTime('2027-03-01');
  // The report of 1 March adds no month on time: an amount due on 8 January is 52 days late by
  // then, a full month of 30 days.
  expect(reported).toBe(onTime('2027-02-28'));
  account.payments.push({ id: 'late', day: '2027-03-01', cents: 10_000 });
  expect(onTime('2027-03-02')).toBe(reported);
});
