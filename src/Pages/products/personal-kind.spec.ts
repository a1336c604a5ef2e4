/*
 * Checks that an income of zero still limits the list, while null doesn't.
 */
import { expect, it } from 'vitest';
import { personalLoans } from './personal-kind';

it.each([
  [null, undefined],
  [0, '0'],
  [58_200, '58200'],
])('with an income of %s, the list is for %s', (income, asked) =>
  expect(personalLoans(income).fixed?.income).toBe(asked),
);
