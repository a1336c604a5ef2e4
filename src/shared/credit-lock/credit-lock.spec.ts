import { expect, it } from 'vitest';
import { isFrozen, lockLabel } from './credit-lock';

it.each([
  ['unlocked', 'Unlocked'],
  ['locked', 'Locked'],
  ['frozen', 'Frozen'],
  ['frozen_or_locked', 'Frozen'],
] as const)('a report that is %s reads "%s"', (lock, label) =>
  expect(lockLabel(lock !== 'unlocked', isFrozen(lock))).toBe(label),
);
