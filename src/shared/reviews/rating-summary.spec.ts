/*
 * Checks how averages, bars and counts turn into text. The bar and count tests share one sample of
 * 200 ratings and override just the fields that a case is about.
 */
import { expect, it } from 'vitest';
import { othersText, overallText, ratingBars, totalText } from './rating-summary';

const stars = { r1: 1, r2: 0, r3: 0, r4: 49, r5: 150 };
const summary = {
  overall: 4.68,
  total: 200,
  stars,
  ratings_only: 1,
  external_only: 0,
  old_reviews: 0,
  last_updated: '',
};

it.each([
  [3.99, '3.9'],
  [4, '4.0'],
  [4.6, '4.6'],
  [0, '0.0'],
])('an average of %d reads %s', (overall, text) => expect(overallText(overall)).toBe(text));

it('the bars show whole percentages, halves rounded up, and nothing without a rating', () => {
  // 49 of 200 is 24.5%, shown as 25%, and 1 of 200 is 0.5%, shown as 1%. Each bar is rounded by
  // itself, so these add up to 101%.
  expect(ratingBars(summary).map(({ perc }) => perc)).toEqual(['75%', '25%', '0%', '0%', '1%']);
  // The stars stay filled in here, so a total of 0 alone has to prevent the division.
  expect(ratingBars({ stars, total: 0 }).every(({ value }) => value === 0)).toBe(true);
});

it('says where the ratings come from, with a correct singular', () => {
  expect(totalText(summary)).toBe('200 reviews');
  expect(totalText({ ...summary, external_only: 12 })).toBe('200 reviews from Quillfin and across the web');
  expect(totalText({ ...summary, total: 1, external_only: 1 })).toBe('1 review from across the web');
  expect(othersText({ ...summary, external_only: 1200, old_reviews: 1 })).toEqual([
    '+ 1 Quillfin user submitted a rating without writing a full review',
    '+ 1,200 ratings from across the web',
    '+ 1 older Quillfin review (not shown for brevity)',
  ]);
});
