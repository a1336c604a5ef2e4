import { expect, it } from 'vitest';
import { cameraHelp, GetOS } from './operating-system';

it.each([
  ['MacIntel', 'Mac OS'],
  ['iPad', 'iOS'],
  ['Win32', 'Windows'],
  ['Linux armv8l', 'Linux'],
  ['FreeBSD', undefined],
])('the platform %s is %s', (platform, os) => expect(GetOS({ platform, userAgent: '' })).toBe(os));

it('knows Android by its browser, since its platform is a Linux', () => {
  expect(GetOS({ platform: 'Linux armv8l', userAgent: 'Mozilla/5.0 (Linux; Android 14)' })).toBe('Android');
});

const web = { in_app: false, chrome: true };
it.each([
  [{ ...web, os: 'Android', system_denied: false }, 'steps'],
  [{ ...web, os: 'Windows', system_denied: false }, 'check your browser settings'],
  [{ ...web, os: 'Mac OS', system_denied: true }, 'allow Chrome to access the camera'],
  [{ ...web, os: 'iOS', system_denied: true, chrome: false }, 'allow access the camera'],
  [{ in_app: true, chrome: false, os: 'iOS', system_denied: true }, 'Open Settings on your iPhone'],
  [{ in_app: true, chrome: true, os: 'Android', system_denied: false }, 'tap Apps'],
] as const)('a camera that is blocked: %j', (blocked, words) => expect(cameraHelp(blocked)).toContain(words));
