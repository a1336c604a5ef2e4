/*
 * Checks that the figure and the stars change at matching borders, and pins the texts and class
 * names built from them.
 */
import { expect, it } from 'vitest';
import { ratingFigure, reviewCount, starClass, starFills } from './rating';

// Most ratings are close to a border. Plain rounding would turn 4.85 into 4.9, but its last star
// is three quarters full, so it reads 4.8.
it.each([
  [0, 0, '-----'],
  [4.1, 4, 'FFFF-'],
  [4.25, 4.2, 'FFFFq'],
  [4.39, 4.4, 'FFFFh'],
  [4.5, 4.5, 'FFFFh'],
  [4.65, 4.7, 'FFFFt'],
  [4.85, 4.8, 'FFFFt'],
  [4.9, 4.9, 'FFFFF'],
  [2.95, 3, 'FFF--'],
  [5, 5, 'FFFFF'],
])('a rating of %d reads %d and shows %s', (rating, figure, stars) => {
  // One sign for each fill makes five stars a short string.
  const signs = { full: 'F', quarter: 'q', half: 'h', 'three-quarter': 't', empty: '-' };
  expect(ratingFigure(rating)).toBe(figure);
  expect(
    starFills(rating)
      .map((fill) => signs[fill])
      .join(''),
  ).toBe(stars);
});

it.each([
  [0, '0 Reviews'],
  [1, '1 Review'],
  [12_500, '12,500 Reviews'],
])('%i reviews read "%s"', (count, text) => expect(reviewCount(count)).toBe(text));

it('gives the stars the classes that pages use', () => {
  expect([starClass('full', 2), starClass('half', 2), starClass('empty', 1)]).toEqual([
    'rv-star-full-fill',
    'rv-star-half-clear',
    'rv-star-empty-fill',
  ]);
});
