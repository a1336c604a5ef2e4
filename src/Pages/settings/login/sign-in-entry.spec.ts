/*
 * Checks how a sign-in record becomes a device kind, a relative time and the texts of an entry.
 * The current time is passed in as a fixed value, so the results don't depend on the clock.
 */
import { expect, it } from 'vitest';
import type { SignInRecord } from '../../../../contract/settings.ts';
import { deviceKind, signInEntry, timeAgo } from './sign-in-entry';

// The second record has a flag but no version, so only the name counts, and "Galaxy" doesn't
// contain "Mobile". The last one has both flags, and tablets are checked first.
it.each([
  [{ version: 2, isMobile: true, deviceType: 'Galaxy' }, 'phone'],
  [{ isMobile: true, deviceType: 'Galaxy' }, 'computer'],
  [{ deviceType: 'Mobile Safari' }, 'phone'],
  [{ version: 1, isTablet: true, isMobile: true }, 'tablet'],
] as const)('%o is a %s', (record, kind) => {
  expect(deviceKind(record)).toBe(kind);
});

/**
 * Months start at 0, so this is noon on December 23; 50 hours earlier is 10:00 on December 21.
 */
const now = new Date(2026, 11, 23, 12).getTime();
const hour = 3_600_000;

it.each([
  [0, 'Just now'],
  [hour / 2, '30 min. ago'],
  [hour, '1 hr. ago'],
  [15 * hour, '15 hrs. ago'],
  [50 * hour, 'Dec 21'],
  [365 * 24 * hour, 'Dec 23, 2025'],
])('%d ms before is "%s"', (ms, text) => {
  expect(timeAgo(now - ms, now)).toBe(text);
});

it('leaves out unknown facts', () => {
  const record: SignInRecord = {
    version: 2,
    deviceType: 'Computer',
    isTablet: false,
    isMobile: false,
    city: 'Albany',
    stateCode: '',
    country: 'United States',
    browser: 'Firefox',
    platform: 'macOS',
    platformVersion: 'Unknown',
    creationTimestamp: now,
    current: true,
    ip: '203.0.113.24',
  };
  expect(signInEntry(record, now)).toMatchObject({
    location: 'Albany, United States',
    browser: 'Firefox, macOS',
    tip: true,
  });
  expect(signInEntry({ ...record, city: '' }, now)).toMatchObject({ location: 'United States', tip: false });
});
