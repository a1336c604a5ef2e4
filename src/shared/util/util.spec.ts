/*
 * Checks amounts of money, days, input rules and ids against fixed examples. Where a table holds
 * calls, they run while the table is built, before the first test starts.
 */
import { expect, it } from 'vitest';
import { formatDay, formatMonth } from './dates';
import { addDollars, cents, formatMoney, formatTotal, parseMoney } from './money';
import { uniqid } from './uniqid';
import { Validators } from './validators';

// `toBe` compares exactly, so the sum of 0.1, 0.2 and -0.3 has to be 0, not the tiny remainder
// that plain addition leaves.
it.each([
  [parseMoney('1,450'), 145_000],
  [parseMoney(' $8.4 '), 840],
  [parseMoney('0.29'), 29],
  [parseMoney('25.'), 2_500],
  [parseMoney('.5'), 50],
  [parseMoney('.'), null],
  [parseMoney('1,45'), 145],
  [parseMoney('1.450,5'), 145_050],
  [parseMoney('14,5000'), null],
  [parseMoney('12.345'), null],
  [parseMoney('-5'), null],
  [parseMoney(''), null],
  [cents(1.15), 115],
  [addDollars(0.1, 0.2, -0.3), 0],
  [formatMoney(111_840), '$1,118.40'],
  [formatTotal(184_216), '$1,842'],
  [formatDay('2026-12-01', '2026-12-21'), 'Dec 1'],
  [formatDay('2027-01-01', '2026-12-21'), 'Jan 1, 2027'],
  [formatMonth('2026-12-01'), 'December'],
])('%j is %j', (input, expected) => expect(input).toBe(expected));

// The refused passwords miss one condition each: seven characters, no sign, a space.
it.each([
  ['email', 'maya.torres@quill.test', true],
  ['email', 'maya+bank@gmail.com', true],
  ['email', "o'neil@quill.test", true],
  ['email', 'maya@studio.photography', true],
  ['email', 'maya@quill', false],
  ['email', 'maya@quill.', false],
  ['email', 'maya torres@quill.test', false],
  ['password', 'Quill-F7', true],
  ['password', 'Quill-7', false],
  ['password', 'QuillFin77', false],
  ['password', 'Quill Fin-77', false],
] as const)('the %s rule takes "%s": %s', (rule, text, fits) => expect(Validators[rule].test(text)).toBe(fits));

it('returns a new id at each call', () => {
  const ids = [uniqid('md-'), uniqid('md-')];
  // Eight digits for the second and five for the counter make 13.
  expect(ids).toEqual([expect.stringMatching(/^md-[0-9a-f]{13}$/), expect.stringMatching(/^md-[0-9a-f]{13}$/)]);
  // Both calls usually fall within one second, so the counter has to make the difference.
  expect(ids[0]).not.toBe(ids[1]);
});
