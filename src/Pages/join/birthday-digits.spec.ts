/*
 * Checks accepted and refused spellings of a birthday against a fixed today, 23 December 2026,
 * which leaves 12/24/2026 one day in the future.
 */
import { expect, it } from 'vitest';
import { birthdayDigits } from './birthday-digits';

it.each([
  ['04/12/1988', '04121988'],
  ['4/2/1988', '04021988'],
  ['04121988', '04121988'],
  ['1988-04-12', '04121988'],
  ['02/30/1988', null],
  ['13/01/1988', null],
  ['04/12/88', null],
  ['12/24/2026', null],
  ['', null],
])('takes "%s" as %s', (typed, digits) => expect(birthdayDigits(typed, new Date(2026, 11, 23))).toBe(digits));
