import { expect, it } from 'vitest';
import { typedDay } from './day-input';

it.each([
  ['2027-01-15', false, '2027-01-15'],
  ['', false, ''],
  // The first digit of a month, and the first of a year.
  ['', true, null],
  ['0002-01-15', false, null],
])('a date field with "%s" (incomplete: %s) has the day %s', (value, badInput, day) =>
  expect(typedDay({ value, validity: { badInput } as ValidityState })).toBe(day),
);
