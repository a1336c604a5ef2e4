/*
 * Checks the exact texts that listings show for terms, fees, rate tiers and ratings, edge cases
 * included.
 */
import { expect, it } from 'vitest';
import { fee, termText } from './facts';
import { rateTiers, ratingOf } from './product-texts';

it.each([
  [24, '2 years'],
  [25, '2 years and 1 month'],
  [13, '1 year and 1 month'],
  [6, '6 months'],
])('%i months are "%s"', (months, text) => expect(termText(months)).toBe(text));

it.each([
  [12, '$12'],
  [4.95, '$4.95'],
  [2.5, '$2.50'],
  [0, 'None'],
])('a fee of %d is %s', (dollars, text) => expect(fee(dollars)).toBe(text));

// The second entry has no fourth part and the empty one has no parts at all, so both are dropped.
// A lower limit of "0" still counts as present, because it is a non-empty string.
it('the last tier has no upper limit, and incomplete tiers are left out', () =>
  expect(rateTiers(['0|2499.99|0.50|0.55', '0|5000|0.50', '', '100000|99999999|1.10|1.15'])).toEqual([
    { range: '$0 - $2,500', apy: '0.55%' },
    { range: '$100,000+', apy: '1.15%' },
  ]));

it('a CD is rated by its term, other accounts by their best purpose', () => {
  const cds = 'short|total|4.1|6, short|interest|4.25|6, long|total|3|60, long|fees|2|60';
  expect(ratingOf({ qf_ratings: cds, term: 60 })).toEqual({
    final_qf_rating: '3.0',
    need: 'long',
    lines: [{ label: 'Fees', value: '2.0' }],
  });
  // Without a term the `all` rating is used: 4.1, the higher of the totals 4.1 and 3.
  expect(ratingOf({ qf_ratings: cds, term: null })?.final_qf_rating).toBe('4.1');
  // No rating has the term 12, and there is no fallback to the best one.
  expect(ratingOf({ qf_ratings: cds, term: 12 })).toBeNull();
});
