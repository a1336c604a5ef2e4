/*
 * Checks the stored session data: token lifetimes, home pages, dashboard names, typed values and
 * what is left after the member is forgotten. The tests work on the real localStorage and a fake
 * clock, so storage, address and time are set up again before each one.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { SignOnRecord } from '../../../contract/session.ts';
import { baseUrl } from '../core/addresses';
import { events } from '../core/events';
import { onForget } from '../core/forget';
import { LocalStorage } from '../core/stored';
import { updateUserDashboard } from './user-dashboards';
import { clearUserInfo, getJwtStorageTtlMs, getSignOn, getUserHomepage, setUserDetails } from './user-session';

beforeEach(() => {
  localStorage.clear();
  // Test files share their modules, and another file may have set a different address.
  baseUrl('https://quill.test');
  // In seconds, the unit of a token's end, this is 1,000,000.
  vi.useFakeTimers({ now: 1_000_000_000 });
});
// The other test files run in the same window.
afterEach(() => vi.useRealTimers());

/**
 * The lifetime code only decodes the middle part, so the head and signature can be plain words.
 */
const token = (payload: object) => `head.${btoa(JSON.stringify(payload))}.signature`;

// One hour is 3,600,000 ms, less the 30,000 ms margin: 3,570,000. At 20 seconds the margin leaves
// -10,000, so the minimum of 1,000 applies. Without a readable end, the fallback of 5 is returned.
it.each([
  ['an hour ahead', token({ exp: 1_000_000 + 3_600 }), 3_570_000],
  ['as a text', token({ exp: '1000100' }), 70_000],
  ['20 seconds ahead', token({ exp: 1_000_020 }), 1_000],
  ['missing', token({}), 5],
  ['unreadable', 'none', 5],
  ['no text', null, 5],
])('keeps a token whose end is %s', (_, input, lifetime) => expect(getJwtStorageTtlMs(input, 5)).toBe(lifetime));

it.each([
  [true, true, false, '/home/dashboard?first=1'],
  [false, false, true, '/home/spending'],
  [false, false, false, '/homepage'],
])('sends full: %s, first: %s, light: %s to %s', (full, first, light, address) =>
  expect(getUserHomepage(full, first, light)).toBe(`https://quill.test${address}`),
);

it('renames a dashboard, or adds an unknown one, and announces the change', () => {
  const listener = vi.fn();
  events.subscribe('$user:dashboard-refresh', listener);
  setUserDetails({ userDashboards: ['user_Main', 'user_Trip'] });
  updateUserDashboard('user_Trip', 'user_Trip');
  // An unchanged name returns before anything is stored or emitted.
  expect(listener).not.toHaveBeenCalled();
  updateUserDashboard('user_Trip', 'user_Travel');
  updateUserDashboard('user_Gone', 'user_New');
  expect(getSignOn()?.userDashboards).toEqual(['user_Main', 'user_Travel', 'user_New']);
  expect(listener).toHaveBeenCalledTimes(2);
});

it('stores values with their type, lifetime and storage', () => {
  LocalStorage.set('userPlan', 'QUILLFIN_BASIC');
  LocalStorage.set('vs', 742, 60_000);
  LocalStorage.withSession(() => LocalStorage.set('skipped_tasks', ['a']));
  expect([LocalStorage.get('userPlan'), LocalStorage.get('vs')]).toEqual(['QUILLFIN_BASIC', 742]);
  // The same key in session storage is a separate value.
  expect(LocalStorage.get('skipped_tasks')).toBeUndefined();
  expect(LocalStorage.withSession(() => LocalStorage.get('skipped_tasks'))).toEqual(['a']);
  vi.advanceTimersByTime(60_001);
  expect(LocalStorage.get('vs')).toBeUndefined();
});

it("removes the member's values, and keeps the device's", () => {
  const forget = vi.fn();
  onForget(forget);
  setUserDetails({ id: 'm1', ufn: 'Maya' } as SignOnRecord);
  LocalStorage.set('cal_inputs_mortgage', { price: 1 });
  LocalStorage.set('support_id', 'S-1');
  // Written directly, to show that removal also reaches a key that the code doesn't know by name.
  localStorage.setItem('cy_nobody_listed_it.string', 'Maya');
  clearUserInfo();
  expect(forget).toHaveBeenCalledOnce();
  expect(getSignOn()).toBeUndefined();
  // The public id is here because setUserDetails copies id to pub_id.
  expect(Object.keys(localStorage).sort()).toEqual(['cy_pub_id.string', 'cy_support_id.string']);
});
