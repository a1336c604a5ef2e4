/*
 * Pins down the calendar rules for payments: the days on offer, the service's clock, business
 * days, holidays and the 4 p.m. cutoff. The cases share fixed dates around Christmas 2026, when 21
 * December is a Monday and the 25th a Friday. Results are mostly compared as FormatDateKey texts,
 * which avoids comparing Date objects.
 */
import { describe, expect, it } from 'vitest';
import {
  ApplyCutoffToPayOnDate,
  AutopayDayValues,
  FormatDateKey,
  GetBusinessDaysBeforePayment,
  GetNextValidPayOnDate,
  HolidayKeys,
  IsScheduledPaymentToday,
  NormalizeToPossiblePayDay,
  PayOnDisclosure,
  ReadAppClock,
  ReferenceNow,
} from './payment-calendar';

/**
 * With a time but no zone, the text is read as local midnight. The date alone would be read as UTC
 * and could fall on the day before.
 */
const day = (text: string): Date => new Date(`${text}T00:00`);
/** 12 p.m. and 5 p.m. in New York. */
const noon = new Date('2026-12-21T17:00:00Z');
const evening = new Date('2026-12-21T22:00:00Z');
const none = new Set<string>();
/**
 * Covers each kind of input: the first is trimmed and cut to 2026-12-25, the empty ones are
 * dropped, the long form becomes 2027-01-01, and "soon" stays as a key that matches no day.
 */
const christmas = HolidayKeys([' 2026-12-25T00:00 ', '', null, 'January 1, 2027', 'soon']);

it('offers the days that every month has, or those of the service', () => {
  const { labels, values } = AutopayDayValues();
  expect(values).toHaveLength(28);
  expect([0, 1, 10, 22].map((place) => labels[place])).toEqual(
    ['1st', '2nd', '11th', '23rd'].map((text) => `${text} of each month`),
  );
  // Entries that aren't numbers are dropped, and the service's order is kept.
  expect(AutopayDayValues(['15', 'soon', 1]).values).toEqual(['15', '1']);
});

describe('the service’s day', () => {
  it('uses the phone’s time, unless it has its own', () => {
    const device = new Date('2026-03-04T15:15');
    expect(ReferenceNow(ReadAppClock('2026-12-21'), device)).toEqual(new Date('2026-12-21T15:15'));
    expect(ReferenceNow(ReadAppClock('2026-12-21 09:30'), device)).toEqual(new Date('2026-12-21T09:30'));
    // `toBe` requires the device's own Date object, since an unreadable clock returns it uncopied.
    expect(ReferenceNow(ReadAppClock('soon'), device)).toBe(device);
  });

  it.each([
    ['2026-12-21', true],
    [' 12/21/2026', true],
    ['Dec 21, 2026', true],
    ['2026-12-22', false],
    ['', false],
    ['soon', false],
  ])('a payment of "%s" is made on it: %s', (text, expected) => {
    expect(IsScheduledPaymentToday(text, new Date('2026-12-21T15:00'))).toBe(expected);
  });
});

// The start is excluded and the end included, so the same day gives 0, and so does an end before
// the start.
it.each([
  ['2026-12-21', '2026-12-21', 0],
  ['2026-12-21', '2026-12-22', 1],
  ['2026-12-24', '2026-12-28', 1], // Christmas and a weekend are in between
  ['2026-12-28', '2026-12-21', 0],
])('from %s to %s there are %i business days', (from, to, expected) => {
  expect(GetBusinessDaysBeforePayment(day(from), day(to), christmas)).toBe(expected);
});

// The pay days are unsorted on purpose: from the 20th none is left, so the result is the lowest
// one, the 1st, in the next month.
it.each([
  ['2026-12-20', [15, 1], '2027-01-01'],
  ['2026-12-15', [15, 1], '2026-12-15'],
  ['2026-12-10', [15, 1], '2026-12-15'],
  ['2026-12-10', [], '2026-12-10'],
])('%s with the pay days %j becomes %s', (from, days, expected) => {
  expect(FormatDateKey(NormalizeToPossiblePayDay(day(from), days))).toBe(expected);
});

it('finds a possible day that isn’t a holiday', () => {
  const rules = { holidays: christmas, days: [1, 25, 26] };
  // Skips Christmas, a Saturday and New Year's Day, and ends on a Monday.
  expect(FormatDateKey(GetNextValidPayOnDate(day('2026-12-25'), rules))).toBe('2027-01-25');
});

// The cutoff matters only for a payment dated today. In the last row the chosen day is already the
// 22nd, so it stays.
it.each([
  ['2026-12-21', noon, '2026-12-21'],
  ['2026-12-21', evening, '2026-12-22'],
  ['2026-12-22', evening, '2026-12-22'],
])('a payment for %s at %s is made on %s', (chosen, now, expected) => {
  expect(FormatDateKey(ApplyCutoffToPayOnDate(day(chosen), { holidays: none, days: [] }, now))).toBe(expected);
});

it('says when the payment is made', () => {
  expect(PayOnDisclosure(null, noon, none)).toBe('');
  // Zero business days lie ahead for a payment today, so the text depends on the hour. The 23rd is
  // two ahead and gets a plain date.
  expect(PayOnDisclosure(day('2026-12-21'), noon, none)).toContain('by 4:00 PM EST');
  expect(PayOnDisclosure(day('2026-12-21'), evening, none)).toContain('the next business day');
  expect(PayOnDisclosure(day('2026-12-23'), noon, none)).toBe('Your payment is scheduled for Dec 23, 2026.');
});
