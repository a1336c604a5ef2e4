/*
 * Checks the label of each lock status, and that a stored status only counts for its own account.
 */
import { expect, it } from 'vitest';
import { shownAccount } from '../session/api-session';
import { creditLock, currentLock, isFrozen, lockLabel, setCreditLock } from './credit-lock';

it.each([
  ['unlocked', 'Unlocked'],
  ['locked', 'Locked'],
  ['frozen', 'Frozen'],
  ['frozen_or_locked', 'Frozen'],
] as const)('a report that is %s reads "%s"', (lock, label) =>
  expect(lockLabel(lock !== 'unlocked', isFrozen(lock))).toBe(label),
);

// The status is stored for the account null, so showing "10562" must hide it. The last call resets
// the shared account.
it('says nothing about the report of another account', () => {
  shownAccount(null);
  setCreditLock({ lock: 'locked' });
  expect([creditLock(), currentLock()]).toEqual(['locked', 'locked']);
  shownAccount('10562');
  expect([creditLock(), currentLock()]).toEqual([null, null]);
  shownAccount(null);
});
