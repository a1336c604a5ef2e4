import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LocalStorage } from './stored';

beforeEach(() => localStorage.clear());
afterEach(() => vi.useRealTimers());

it('reads what the shell wrote as a plain text, and nothing where an older app left what is no value', () => {
  localStorage.setItem('cy_support_id.string', 'a-1');
  localStorage.setItem('cy_user_sign_on.object', '[object Object]');
  expect(LocalStorage.get('support_id')).toBe('a-1');
  expect(LocalStorage.get('user_sign_on')).toBeUndefined();
});

it('keeps a value for its lifetime only, and one of each name, whatever its kind', () => {
  vi.useFakeTimers();
  LocalStorage.set('cc_id', [7], 1_000);
  LocalStorage.set('theme', 'dark');
  vi.advanceTimersByTime(999);
  expect(LocalStorage.get('cc_id')).toEqual([7]);
  vi.advanceTimersByTime(1);
  expect(LocalStorage.get('cc_id')).toBeUndefined();
  localStorage.setItem('cy_theme.number', '1');
  LocalStorage.set('theme', 'light');
  expect(Object.keys(localStorage)).toEqual(['cy_theme.string']);
});
