/*
 * Checks the rules behind the debt pages: which reasons for leaving out a debt are offered, how a
 * debt becomes a row of texts, how intro rates are shown and converted, and which chart ranges are
 * available. The row tests share one record and one payoff, and each case overrides only the
 * fields it is about. Tests that depend on the current month compute their dates from now; the
 * others use fixed dates.
 */
import { expect, test } from 'vitest';
import type { DebtPayoff, DebtRole } from '../../../../contract/debt-payoff.ts';
import type { TradelineRecord, TradelineUserData } from '../../../../contract/report.ts';
import { endPeriod, rateFacts, rateInput, rateText, SwitchInterest } from '../../credit/rate-rules';
import { excludeReason, reasons } from '../../../../contract/account.ts';
import { buildAccountExcludeList, planRow, pointsOf, timeOptions } from './debt-rules';

const id = { tradeLineLogicalId: 't1' };
/**
 * The limit is a text, as in a report, and is read as 1000 dollars. The first character of the
 * history, 2, stands for 60 days late. The cast allows the other fields to be left out.
 */
const record = (more: Partial<TradelineRecord>): TradelineRecord =>
  ({
    ...id,
    Key: 'credit-card',
    accountName: 'Harbor',
    creditLimit: '$1,000.00',
    amountPastDue: 40,
    payStatusHistory: '2C',
    payStatusStartDate: '2026-11-01',
    tradeLineUserData: id,
    ...more,
  }) as TradelineRecord;
const payoff: DebtPayoff = {
  logicalId: 't1',
  monthsFaster: 1,
  diveZirezir_Ade: 25.5,
  reveRu_Zar: 'Mar 2029',
  estimated: true,
  apr: 21.5,
  negotiateAmount: 0,
};

/**
 * The first and the fourth reason are the ones that depend on the account, by their position in
 * the list.
 */
const [in_full, , , low] = reasons;
// The fourth reason is dropped above a balance of 100, so 100 and 100.01 sit on both sides of that
// limit. Case is ignored when the stored reason is looked up, which is why "OTHER" isn't added at
// the top.
test.each([
  ['credit-card', 100, undefined, reasons],
  ['credit-card', 100.01, undefined, reasons.filter((reason) => reason !== low)],
  ['install', 50, undefined, reasons.filter((reason) => reason !== in_full)],
  ['install', 500, 'Sold it', ['Sold it', reasons[1], reasons[2], 'Other']],
  ['install', 500, 'OTHER', [reasons[1], reasons[2], 'Other']],
])('%s with $%d, stored reason %s', (group, balance, stored, offered) => {
  expect(buildAccountExcludeList(group, balance, stored)).toEqual(offered);
});

test.each([
  ['credit-card', 'Pay in FULL', in_full],
  ['student', 'pay in full', reasons[1]],
  ['student', 'Sold it', 'Sold it'],
  ['credit-card', undefined, in_full],
] as const)('of a %s that is paid in full, "%s" is "%s" today', (Key, reasonWhySkipped, shown) => {
  expect(excludeReason({ Key, tradeLineUserData: { reasonWhySkipped, payInFull: true } })).toBe(shown);
});

// With a limit of 1000 and a balance of 250, 750 is left, or 75%. A balance of 1200 is held at 0
// instead of going negative. Collections use the highest balance, so 250 of 500 gives 50%, and
// without one the progress is null.
test.each<[DebtRole, number, Partial<TradelineRecord>, object]>([
  ['plan', 250, {}, { nextpay: '$25.50', paydate: 'Mar 2029', fasterby: '1 month faster', rate: '21.5% (estimate)' }],
  ['plan', 1200, {}, { progress: 0, progressinfo: '$0 available (0%)' }],
  ['plan', 250, { Key: 'auto' }, { progress: 0.75, progressinfo: '$750 paid off (75%)' }],
  ['plan', 250, { creditLimit: '' }, { progress: null, progressinfo: '' }],
  ['pastDue', 250, {}, { pastdue: '$40.00', late: '60 days late', latedate: 'Nov 2026', paydate: '' }],
  ['deferred', 250, {}, { deferred: true, nextpay: '', rate: '' }],
  ['collection', 250, { Key: 'collections' }, { negotiate: true, progress: null }],
  ['plan', 250, { Key: 'collections', highestBalance: 500 }, { progressinfo: '$250 paid off (50%)' }],
])('a row for "%s" with $%d and %j', (role, balance, more, shown) => {
  const standing = { logicalId: 't1', role, balance, pastDue: 40, lacks: [], esmonthly: 0, esrate: 0 };
  // The payoff is passed for each role, so the empty texts prove that the role decides, not a
  // missing payoff.
  expect(planRow(record(more), standing, payoff)).toMatchObject(shown);
});

test('an intro rate is shown while it lasts', () => {
  const now = new Date();
  // The 15th exists in every month, so the date can't roll over into the next one when the test
  // runs on the 31st.
  const end = (months: number) => new Date(now.getFullYear(), now.getMonth() + months, 15).getTime();
  const introRate = (months: number): TradelineUserData => ({
    ...id,
    promotionalRate: true,
    promotionalInterestRate: 0,
    promotionalPeriodEndDate: end(months),
    interestRate: 21.5,
  });
  const known = { apr: 21.5, estimated: false };
  expect(rateText(introRate(3), known)).toMatch(/^0% till \w{3} \d{4}, then 21.5%$/);
  // Without a saved normal rate, the text stops after the intro rate, even though the plan knows
  // an APR.
  expect(rateText({ ...introRate(3), interestRate: null }, known)).toMatch(/^0% till \w{3} \d{4}$/);
  expect(rateText(introRate(-1), known)).toBe('21.5%');
  expect(rateInput(introRate(3))).toMatchObject({ promotionalRate: true, promotionalPeriod: 3 });
  expect(rateInput(introRate(-1))).toMatchObject({ promotionalRate: false, interestRate: 21.5 });
});

test('switching the kind of rate moves the typed rate once', () => {
  const typed = { ...rateInput(id), interestRate: 3.9 };
  const intro = SwitchInterest(typed, true);
  expect(intro).toMatchObject({ interestRate: null, promotionalInterestRate: 3.9 });
  // Choosing the kind that is already set must return the same object, or the typed rate would be
  // moved a second time.
  expect(SwitchInterest(intro, true)).toBe(intro);
  expect(SwitchInterest(intro, false)).toEqual(typed);
  expect(rateFacts(typed).promotionalPeriodEndDate).toBeNull();
});

test('an intro rate of one month ends in the next month, even on the 31st', () => {
  // Months count from 0 in `Date`, so this goes from January 31 to February 28.
  expect(new Date(endPeriod(1, new Date(2027, 0, 31)))).toEqual(new Date(2027, 1, 28));
  expect(new Date(endPeriod(12, new Date(2027, 0, 31)))).toEqual(new Date(2028, 0, 31));
});

test('only ranges that the history covers are offered', () => {
  // One point on the 28th of each month, whose value is its index. The count can't exceed 12.
  const months = (count: number) =>
    Object.fromEntries(Array.from({ length: count }, (_, i) => [`2026-${String(i + 1).padStart(2, '0')}-28`, i]));
  const labels = (count: number) => timeOptions({ TOTAL: months(count) }).map(({ label }) => label);
  // A range is offered only if the history starts before it. Five points run from January 28 to
  // May 28; three months back is February 28, so "3M" fits, but "6M" would start in 2025. A single
  // point gives no range at all.
  expect([0, 1, 3, 5, 12].map(labels)).toEqual([[], [], ['All'], ['3M', 'All'], ['3M', '6M', 'All']]);
  // The start day is included: from December 28 back to September 28 makes four points, not three.
  expect(pointsOf({ TOTAL: months(12) }, 'TOTAL', 3).map(({ value }) => value)).toEqual([8, 9, 10, 11]);
  expect(pointsOf({}, 'auto', 3)).toEqual([]);
});
