/*
 * Runs `analyze` on small reports and compares the results with numbers that can be worked out by
 * hand. The helpers `account` and `report` fill in what a test doesn't care about, and the fixed
 * `today` keeps ages and years independent of the day of the run.
 */
import { expect, it } from 'vitest';
import type { BureauReport, TradelineRecord } from '../../../contract/report.ts';
import { ageText, analyze } from './analysis';

// Parts of a month are dropped, not rounded: 13.8 gives 1 month after the year, not 2. Zero months
// are left out, but zero years are kept.
it.each([
  [13.8, '1 year, 1 month'],
  [24, '2 years'],
  [6, '0 years, 6 months'],
])('%d months are %s', (months, text) => expect(ageText(months)).toBe(text));

const account = (id: string, dateOpened: string, more: Partial<TradelineRecord> = {}) =>
  ({
    tradeLineLogicalId: id,
    accountName: id,
    dateOpened,
    dateClosed: '',
    currentBalance: 0,
    creditLimit: '',
    payStatusStartDate: '2026-11-01',
    payStatusHistory: '',
    tradeLineUserData: {},
    ...more,
  }) as TradelineRecord;

const report = (tradelines: object, more: Partial<BureauReport> = {}) =>
  ({ accounts: { tradelines }, publicRecords: [], inquiries: [], ...more }) as unknown as BureauReport;
const today = '2026-12-23';

// The history starts with the newest month, November 2026, so the "2" in third place is September
// 2026 and the "1" is October 2025. Only the latest miss is listed for the account. The "U" isn't
// counted: 14 payments of the loan and 4 of the house make 18, of which 16 were on time.
it('finds the missed payments of each account, and counts them by year', () => {
  const opened = {
    install: [account('loan', 'Feb 1, 2025', { payStatusHistory: 'CC2CCCCCCCCCC1U' })],
    home: [account('house', 'Jan 1, 2020', { payStatusHistory: 'CCCC' })],
    // Collections don't count as missed payments. They have a section of their own.
    collections: [account('debt', 'Oct 1, 2025', { payStatusHistory: '66' })],
  };
  const { historyAcc, missed, payments, payment_rating } = analyze({ report: report({ opened }), today });
  expect(historyAcc).toEqual([
    { id: 'loan', name: 'loan', status: '60 days late', shortdate: 'Sep 2026', date: 'Oct 1, 2026' },
  ]);
  expect(missed.slice(-3).map(({ value }) => value)).toEqual([0, 1, 1]);
  expect(payments).toEqual({ on_time: 16, total: 18 });
  expect(payment_rating).toBe('Poor');
});

it('counts open collections and records, and rates paid ones less severely', () => {
  const record = { dateFiledDisplay: 'Feb 1, 2022' };
  const closed = { collections: [account('paid', 'Mar 1, 2021', { dateClosed: 'Oct 1, 2023' })] };
  const opened = { collections: [account('debt', 'Oct 1, 2025')] };
  const analysis = (part: object, publicRecords: object[] = []) =>
    analyze({ report: report(part, { publicRecords: publicRecords as never }), today });
  const all = analysis({ opened, closed }, [record]);
  // The values are for 2021 to 2026. The paid collection counts in 2021 and 2022 but not in 2023,
  // when it was closed; the record counts from 2022 and the open debt from 2025.
  expect(all.derogatory.map(({ value }) => value)).toEqual([1, 2, 1, 1, 2, 2]);
  const ratings = [all, analysis({ opened }), analysis({ closed }), analysis({})];
  expect(ratings.map(({ collection_rating }) => collection_rating)).toEqual(['Poor', 'Fair', 'Good', 'Excellent']);
});

it('calculates how much of the credit limits is used', () => {
  const opened = {
    'credit-card': [
      account('a', 'Jan 1, 2020', { currentBalance: 1118.4, creditLimit: '$6,000.00' }),
      account('b', 'Jan 1, 2020', { currentBalance: 642.15, creditLimit: '$3,500.00' }),
      account('no limit', 'Jan 1, 2020', { currentBalance: 900 }),
    ],
    auto: [account('car', 'Jan 1, 2020', { currentBalance: 9000, creditLimit: '$9,000.00' })],
  };
  const { utilization, utilization_rating } = analyze({ report: report({ opened }), today });
  // 1118.40 + 642.15 = 1760.55 of 9500 is 18.5%, rounded to 19. The card without a limit is left
  // out along with its balance, and so is the car loan, although it has a limit.
  expect(utilization).toMatchObject({ used: 1760.55, limit: 9500, share: 19 });
  expect(utilization.cards.map(({ id, share }) => [id, share])).toEqual([
    ['a', 19],
    ['b', 18],
  ]);
  expect(utilization_rating).toBe('Good');
});

it('the average age only includes accounts that were open at the time', () => {
  const { ageGraph, ageAcc, divers } = analyze({
    report: report({
      opened: { home: [account('old', 'Dec 23, 2022')], auto: [account('new', 'Jan 23, 2025')] },
      closed: { auto: [account('gone', 'Dec 23, 2010', { dateClosed: 'Jan 15, 2026' })] },
    }),
    today,
  });
  // The open accounts are 48 and 23 months old, which makes 35.5 on average.
  expect(ageGraph.at(-1)).toEqual({ date: today, value: 35.5 });
  // The two open accounts alone can't average more than 48 months, so a value above 70 proves that
  // the closed one was still included at that time.
  expect(ageGraph[1]?.value).toBeGreaterThan(70);
  expect(ageAcc.map(({ id, displayedTradelineAge }) => [id, displayedTradelineAge])).toEqual([
    ['old', '4 years'],
    ['new', '1 year, 11 months'],
  ]);
  expect(divers).toEqual({
    total: 2,
    kinds: [
      { name: 'Home loans', opened: 1, closed: 0 },
      { name: 'Car loans', opened: 1, closed: 1 },
    ],
  });
});

// No limits give a share of null rather than 0, and ratings without data are undefined. The
// collection rating is different: without any collections it is "Excellent", as tested above.
it('an empty report has nothing to rate', () => {
  const analysis = analyze({ report: report({}), today });
  expect(analysis.utilization.share).toBeNull();
  expect([analysis.payment_rating, analysis.age_rating, analysis.diversity_rating]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
  expect(analysis.ageGraph).toEqual([]);
});
