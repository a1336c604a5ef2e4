/*
 * Checks that days are counted on the member's calendar, not in UTC. The clock is set to moments
 * at which the two disagree, and the results are read through the service's calls.
 */
import { expect, test } from '@playwright/test';
import { necessary } from '../../contract/categories.ts';
import type { DeviceRecord } from '../../contract/session.ts';
import { setClock } from '../core/clock.ts';
import { reset } from '../sample/reset.ts';
import { blankTransaction, start } from '../sample/test-steps.ts';
import { password } from '../seed/people.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

/**
 * The time zone is replaced in the test by the minutes behind UTC; the other values are just
 * filler.
 */
const phone: DeviceRecord = {
  deviceUniqueId: '',
  siteId: null,
  cookiesEnabled: 'true',
  userAgent: '',
  os: '',
  deviceType: '',
  timeZone: 'UTC',
  language: 'en',
  platform: 'ios',
  doNotTrack: 'false',
};

/** By how many minutes the member is behind UTC, the time in UTC, and the member's day. */
const places: Record<string, [minutes: number, time: string, today: string, tomorrow: string]> = {
  Tokyo: [-540, '2027-03-31T20:00Z', '2027-04-01', '2027-04-02'],
  Honolulu: [600, '2027-04-01T06:00Z', '2027-03-31', '2027-04-01'],
};
// For Tokyo, 20:00 UTC on 31 March plus 540 minutes is 05:00 on 1 April. For Honolulu, 06:00 UTC
// on 1 April minus 600 minutes is 20:00 on 31 March.
for (const [place, [timeZone, time, today, tomorrow]] of Object.entries(places))
  test(`what a member in ${place} buys today has been paid`, () => {
    start('2026-12-24');
    // Set after start, so that the login and the purchases happen at this moment.
    setClock(time);
    const ask = askAs();
    const device = { ...phone, timeZone };
    ask('login', { email: memberNamed('member').email, password, remember: false, device });
    for (const [day, amount] of [
      [today, 3],
      [tomorrow, 4],
    ] as const)
      ask('POST budgeting/transactions', {
        ...blankTransaction,
        transactionDatetime: `${day}T23:59:59`,
        amount,
        userDisplayMerchantName: 'Corner Kiosk',
        userSubcategoryId: necessary.groceries,
        accountId: '',
      });
    const { totalExpenses, upcoming } = ask('POST budgetingsearch/summary', { searchText: 'Corner Kiosk' });
    // The purchase of 3 is dated today and counts as spent, although its time is still to come;
    // the 4 of tomorrow are upcoming.
    expect([totalExpenses, upcoming.expenses]).toEqual([3, 4]);
  });

test('after the clocks were set back, shares are worth their price', () => {
  setClock('2027-11-01T16:00Z');
  reset();
  const member = memberNamed('member');
  for (const [time, minutesBehind] of [
    ['2027-11-05T16:00Z', 240],
    ['2027-11-10T04:30Z', 300],
  ] as const) {
    setClock(time);
    // At 04:30 UTC, 300 minutes behind is still 23:30 on 9 November, while the earlier 240 would
    // give 00:30 on the 10th.
    member.minutesBehind = minutesBehind;
    askAs(member)('GET investments/holdings');
  }
  const { holdings } = askAs(member)('GET investments/holdings');
  // Holdings without a price are skipped. The value may be off by less than 0.05, which allows for
  // rounding.
  for (const { units, currentPrice, marketValue } of holdings)
    if (currentPrice) expect(marketValue).toBeCloseTo(units * currentPrice, 1);
});
