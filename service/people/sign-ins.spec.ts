/*
 * Checks the words by which a member recognizes a device in the list of sign-ins. Each row becomes
 * a test that feeds one device record to deviceOf and compares four of the returned fields, joined
 * to one line.
 */
import { expect, test } from '@playwright/test';
import type { DeviceRecord } from '../../contract/session.ts';
import { deviceOf } from './sign-ins.ts';

// The Edge row also names Chrome and Safari, so it only passes while Edg is looked for first.
for (const [model, platform, os, browser, says] of [
  ['Pixel 8', 'android', 'Android 16', 'Chrome/143.0.0.0 Mobile Safari/537.36', 'Pixel 8: Quillfin, Android 16'],
  ['iPad', 'ios', 'Mac OS X', 'Mobile/15E148', 'iPad: Quillfin, iPadOS Unknown'],
  [
    'Browser',
    'web',
    'Android 10',
    'Android 10; K) Chrome/143.0.0.0 Mobile Safari/537.36',
    'Phone: Chrome, Android Unknown',
  ],
  [
    'Browser',
    'web',
    'Windows NT 10.0',
    'Chrome/143.0.0.0 Safari/537.36 Edg/143.0.0.0',
    'Computer: Edge, Windows Unknown',
  ],
  ['Browser', 'web', 'Mac OS X 10.15.7', 'Version/26.1 Safari/605.1.15', 'Computer: Safari, macOS Unknown'],
] as const)
  test(`a sign-in with ${os} in ${browser} is listed as "${says}"`, () => {
    const device = deviceOf({ deviceType: model, platform, os, userAgent: `Mozilla/5.0 (${browser}` } as DeviceRecord);
    expect(`${device.deviceType}: ${device.browser}, ${device.platform} ${device.platformVersion}`).toBe(says);
  });
