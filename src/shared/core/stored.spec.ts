/*
 * Checks how `LocalStorage` reads, expires and replaces entries, whose keys join "cy_", the name
 * and the value's type.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LocalStorage } from './stored';

beforeEach(() => localStorage.clear());
afterEach(() => vi.useRealTimers());

it('reads plain texts from the shell, and ignores invalid values from older versions', () => {
  localStorage.setItem('cy_support_id.string', 'a-1');
  // This text isn't JSON, so reading it must give undefined instead of throwing.
  localStorage.setItem('cy_user_sign_on.object', '[object Object]');
  expect(LocalStorage.get('support_id')).toBe('a-1');
  expect(LocalStorage.get('user_sign_on')).toBeUndefined();
});

it('drops a value after its lifetime, and holds one value per name, whatever its type', () => {
  vi.useFakeTimers();
  LocalStorage.set('cc_id', [7], 1_000);
  LocalStorage.set('theme', 'dark');
  vi.advanceTimersByTime(999);
  expect(LocalStorage.get('cc_id')).toEqual([7]);
  // The lifetime excludes its end: at 999 ms the value is there, at 1,000 it is gone.
  vi.advanceTimersByTime(1);
  expect(LocalStorage.get('cc_id')).toBeUndefined();
  localStorage.setItem('cy_theme.number', '1');
  LocalStorage.set('theme', 'light');
  // The number entry had to go, and so did the expired `cc_id`.
  expect(Object.keys(localStorage)).toEqual(['cy_theme.string']);
});
