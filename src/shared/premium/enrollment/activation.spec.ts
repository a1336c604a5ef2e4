/*
 * Checks the title that counts the failed features, and how the service's fields become entries
 * for each of the two plans.
 */
import { expect, test } from 'vitest';
import { activationEntries, activationErrorTitle } from './activation';

// The counts lie on both sides of the word list's end: 19 is its last word, and 20 falls back to
// digits.
test.each([
  ['QUILLFIN_PREMIUM', 1, 'premium features have been activated except one.'],
  ['QUILLFIN_PREMIUM_PLUS', 19, 'premium+ features have been activated except nineteen.'],
  ['QUILLFIN_PREMIUM', 20, 'premium features have been activated except 20.'],
] as const)('%s with %i failures', (plan, count, text) => {
  expect(activationErrorTitle(plan, count)).toBe(`Hooray! All your ${text}`);
});

test('each feature reads its own fields, and Premium+ has more features', () => {
  const fields = { creditLockError: true, creditLockErrorMessage: 'Frozen.', prioritySupportError: true };
  const failed = (plan: Parameters<typeof activationEntries>[0]) =>
    activationEntries(plan, { fields })
      .filter(({ error_status }) => error_status)
      .map(({ key, content }) => [key, content]);
  // The priority support error is ignored here, because Premium doesn't have that feature. For
  // Premium+ it counts, and its missing message becomes an empty text.
  expect(failed('QUILLFIN_PREMIUM')).toEqual([['credit-lock', 'Frozen.']]);
  expect(failed('QUILLFIN_PREMIUM_PLUS')).toEqual([
    ['credit-lock', 'Frozen.'],
    ['priority-support', ''],
  ]);
});
