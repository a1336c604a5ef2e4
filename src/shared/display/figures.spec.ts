/*
 * Pins the border scores of the bands, where one point changes the name, and how a list of parts
 * shrinks to six.
 */
import { expect, it } from 'vitest';
import { scoreBand } from '../../../contract/score.ts';
import { sharesOf } from './shares';

it.each([
  [300, 'Poor'],
  [579, 'Poor'],
  [580, 'Fair'],
  [739, 'Good'],
  [740, 'Very good'],
  [850, 'Excellent'],
])('a score of %i is %s', (score, band) => expect(scoreBand(score)).toBe(band));

it('shows at most six parts, merges the smallest, and leaves out empty ones', () => {
  // Eight values are positive and add up to 100. The five largest keep their given order, and 4 +
  // 3 + 1 become the 8 of "Other".
  const parts = [5, 40, 0, 30, 1, 10, -8, 7, 4, 3].map((value, i) => ({ name: `p${i}`, value }));
  const shares = sharesOf(parts);
  expect(shares.map(({ name, value }) => [name, value])).toEqual([
    ['p0', 5],
    ['p1', 40],
    ['p3', 30],
    ['p5', 10],
    ['p7', 7],
    ['Other', 8],
  ]);
  expect(shares.reduce((sum, { percent }) => sum + percent, 0)).toBeCloseTo(100);
});
