/*
 * Checks when a review is due: the number of starts, the version and the pause since the last
 * question.
 */
import { expect, it } from 'vitest';
import { isReviewDue } from './review-turn';

const day = 24 * 3_600_000;

// Now is day 100. Asked on day 20, only 80 days have passed; asked on day 10, exactly 90 have,
// which is enough.
it.each([
  { starts: 4, due: false },
  { starts: 5, due: true },
  { starts: 9, asked: { version: '5.2.0', at: 0 }, due: false },
  { starts: 9, asked: { version: '5.1.0', at: 20 * day }, due: false },
  { starts: 9, asked: { version: '5.1.0', at: 10 * day }, due: true },
])('after $starts starts, asked before: $asked, a review is due: $due', ({ due, ...prompt }) =>
  expect(isReviewDue(prompt, '5.2.0', 100 * day)).toBe(due),
);
