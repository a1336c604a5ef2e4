/*
 * Checks the lines of the tip one by one, split at their breaks and trimmed, so that the spaces
 * around them don't matter.
 */
import { expect, it } from 'vitest';
import { EstPaymentTip } from './loan-facts';

it('an estimated payment states the loan amount including fees, in whole dollars', () => {
  // The loan has to round up to $10,350, while both percentages keep their decimals.
  const tip = EstPaymentTip({ loan: 10_349.6, fees: 350, apr: 12.5, orig_fee: 3.5, months: 36 });
  expect(tip.split('<br>').map((line) => line.trim())).toEqual([
    'The estimated monthly payment assumes the following values:',
    '- $10,350 Loan Balance (includes $350 in fees)',
    '- 12.5% APR',
    '- 3.5% Origination Fee',
    '- 36-Month Loan Term',
  ]);
});
