/*
 * Tests the choice of card and the deposit proposal at the edges of the bucket ranges and of the
 * score limit, where 550 still counts as low.
 */
import { expect, it } from 'vitest';
import { cardFor, proposesDeposit } from './card-choice';

it.each([
  [551, 34, true, 75],
  [551, 33, true, null],
  [551, 34, false, null],
  [550, 0, true, null],
  [550, 17, true, 75],
  [550, 10, true, null],
  [550, 66, true, null],
  [550, 70, true, 726],
  [550, 70, false, null],
])('score %i, bucket %i, from the card pages: %s gives card %s', (score, bucket, from, card) =>
  expect(cardFor(726, score, bucket, from)).toBe(card),
);

// Bucket 26 lies between the ranges 17–25 and 34–42, so there the checking account alone decides.
it.each([
  [false, 34, true],
  [false, 26, false],
  [true, 26, true],
  [false, 0, true],
])('with a checking account: %s, bucket %i it proposes a deposit: %s', (checkings, bucket, proposes) =>
  expect(proposesDeposit(checkings, bucket)).toBe(proposes),
);
