/*
 * Feeds a series of scroll positions to follow and checks the offset after each.
 */
import { expect, test } from 'vitest';
import { atTop, follow } from './sliding-header';

test('the header disappears when scrolling down, and returns gradually when scrolling up', () => {
  let place = atTop;
  // Each result is the next starting place: 380 gives -57 + 20 = -37, and 390.5 gives ~10.5 = -11,
  // since ~ drops the fraction.
  const offsets = [20, 400, 380, 390.5, 300, 0].map((position) => (place = follow(place, position)).offset);
  expect(offsets).toEqual([-21, -57, -37, -11, 0, 0]);
});
