/*
 * Pins down the texts and choices that the bill helpers make from incomplete data. Most cases
 * leave out a field or set it to null, because the helpers then have to fall back to a shorter
 * text, an empty one or a cautious answer.
 */
import { expect, it } from 'vitest';
import { billName, isIneligibleForRent, kindOf, lastPayment, reportedTime, shownTransactions } from './bills';

it('names a bill as it was approved, else by its first merchant', () => {
  expect(billName({ approvedDisplayName: '', qfDisplayMerchantNames: ['A', 'B'] })).toBe('A');
  expect(billName({ approvedDisplayName: 'Power', qfDisplayMerchantNames: ['A'] })).toBe('Power');
  expect(billName({})).toBe('');
});

// An amount of 0 is treated like a missing one, so only the date is shown.
it.each([
  [{ lastPaymentAmount: 118.4, lastPaymentDate: 'Dec 9' }, '$118.40 • Dec 9'],
  [{ lastPaymentAmount: 68 }, '$68.00'],
  [{ lastPaymentAmount: 0, lastPaymentDate: 'Dec 9' }, 'Paid on Dec 9'],
  [{}, ''],
])('the last payment of %j reads "%s"', (bill, expected) => expect(lastPayment(bill)).toBe(expected));

// A name may match the label or the kind, in upper or lower case: "electric" is found by its
// label, "TELCO" by its kind.
it.each([
  ['rent', 'RENT'],
  ['electric', 'POWER'],
  ['TELCO', 'TELCO'],
  ['boat', null],
  [undefined, null],
])('"%s" is the kind %s', (name, kind) => expect(kindOf(name)).toBe(kind));

it('shows the period in which a bill was reported, as far as it is known', () => {
  // Months count from 0, so 2 is March and 10 is November. Noon on the 9th keeps the month the
  // same in every time zone.
  const [first, last] = [Date.UTC(2026, 2, 9, 12), Date.UTC(2026, 10, 9, 12)];
  expect(reportedTime({ firstReportedPaymentTs: first, lastReportedTs: last })).toBe(
    'Reported from Mar 2026 to Nov 2026',
  );
  // If the first report is unknown or falls in the same month as the last, there is no period to
  // show.
  for (const firstReportedPaymentTs of [undefined, last])
    expect(reportedTime({ firstReportedPaymentTs, lastReportedTs: last })).toBe('Last reported in Nov 2026');
  expect(reportedTime({})).toBe('');
});

// Only an explicit false rules rent out. Null and a missing field both mean that it isn't known.
it.each([
  [{ eligibleForRent: false }, 'RENT', true],
  [{ eligibleForRent: null }, 'RENT', false],
  [{}, 'RENT', false],
  [{ eligibleForRent: false }, 'WATER', false],
  [null, 'RENT', false],
] as const)('%j as %s can be no rent: %s', (candidate, kind, expected) =>
  expect(isIneligibleForRent(candidate, kind)).toBe(expected),
);

// Leaving out the prior payment doesn't move the end of the short list: of six payments, the
// indexes 1 to 4 remain, which are four rows and not five.
it.each([
  [5, false, false, [0, 1, 2, 3, 4]],
  [6, false, false, [0, 1, 2, 3, 4]],
  [6, false, true, [0, 1, 2, 3, 4, 5]],
  [6, true, false, [1, 2, 3, 4]],
  [6, true, true, [1, 2, 3, 4, 5]],
  [1, true, false, []],
])('of %i payments (prior: %s, whole: %s) it shows %j', (count, prior, whole, expected) =>
  expect(
    shownTransactions(
      Array.from({ length: count }, (_, i) => i),
      prior,
      whole,
    ),
  ).toEqual(expected),
);
