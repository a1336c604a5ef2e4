/*
 * Calls the pipes' `transform` directly on new instances, without templates, and compares the
 * results with tables or a short list. Cases that depend on today fix the clock first; it is
 * released after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { MoneyFormat, NgDatePipe, ReplaceDateVariablesPipe, ShortNumberPipe, UniqueByKeyPipe } from './index';

const at = (now: Date) => vi.useFakeTimers({ now });
afterEach(() => vi.useRealTimers());

type MoneyArguments = Parameters<MoneyFormat['transform']>;
// Negative places count like positive ones, and rounding down cuts towards zero: -12.349 becomes
// -$12.34.
it.each<[MoneyArguments, string]>([
  [[1500, '$'], '$1,500'],
  [['$1,500.20', '$', 2, '', false, true], '$1,500.20'],
  [['soon'], ''],
  [['soon', '$', 0, 'value'], 'soon'],
  [[null, '$', 0, 'N/A'], 'N/A'],
  [[12.349, '$', -2, '', true], '$12.34'],
  [[-12.349, '$', 2, '', true], '-$12.34'],
  [[-12.9, '$', 0, '', true], '-$12'],
])('money of %j is "%s"', (input, expected) => expect(new MoneyFormat().transform(...input)).toBe(expected));

it.each([
  ['2026-12-05', 'DEC 05'],
  [' 2025-12-05 ', 'DEC 05, 2025'],
  ['2026-12-05T15:04:00', 'DEC 05 • 3:04 PM'],
  [new Date(2025, 0, 9, 0, 7), 'JAN 09, 2025 • 12:07 AM'],
  [new Date(2026, 4, 1, 12).getTime(), 'MAY 01 • 12:00 PM'],
  [new Date(2026, 4, 1, 12).getTime() / 1000, 'MAY 01 • 12:00 PM'],
  [0, null],
  ['soon', null],
  [{}, null],
])('the date %j is "%s"', (input, expected) => {
  // The year is left out only for dates in 2026, the year set here.
  at(new Date(2026, 11, 21));
  expect(new NgDatePipe().transform(input)).toBe(expected);
});

// From the 26th, 14 days are added: 26 December gives January 2027, while `CUR_` stays in
// December.
it.each([
  [new Date(2026, 8, 25), '[MMMMM] <yyyy>, [cur_mmm] [CUR_YYYY]', 'September 2026, Sep. 2026'],
  [new Date(2026, 11, 26), '[MMMMM] [YYYY], [MMMM], [CUR_MMMMM] <CUR_YYYY>', 'January 2027, Jan., December 2026'],
  [new Date(2026, 0, 1), String.raw`caf\u00e9 \/ \/ [MM] <b>`, 'café / / [MM] <b>'],
])('on %s "%s" reads "%s"', (now, input, expected) => {
  at(now);
  expect(new ReplaceDateVariablesPipe().transform(input)).toBe(expected);
});

// Units are rounded to one decimal before the letter is chosen: 949,999 is 0.9M, so it stays 950K,
// but 950,000 rounds to 1M.
it.each([
  [0, 0],
  ['', undefined],
  [undefined, undefined],
  ['soon', undefined],
  ['1234', '1.2K'],
  [-1234, '-1.2K'],
  [12.3456, '12.35'],
  [949.99, '949.99'],
  [1050, '1.1K'],
  [949_999, '950K'],
  [950_000, '1M'],
  [2.5e18, '2500Q'],
])('%j is short for %j', (value, text) => expect(new ShortNumberPipe().transform(value)).toBe(text));

it('keeps the first entry for each value', () => {
  const list = [
    { id: 1, kind: 'a' },
    { id: 2, kind: 'b' },
    { id: 3, kind: 'a' },
  ];
  expect(new UniqueByKeyPipe().transform(list, 'kind').map(({ id }) => id)).toEqual([1, 2]);
});
