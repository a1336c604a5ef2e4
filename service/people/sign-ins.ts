import type { DeviceRecord } from '../../contract/session.ts';
import type { SignInRecord } from '../../contract/settings.ts';
import { now } from '../core/clock.ts';
import { place, type StoredSignIn } from '../seed/sign-ins.ts';

const most = 50;

const browsers = [
  ['Edg', 'Edge'],
  ['Firefox', 'Firefox'],
  ['Chrome', 'Chrome'],
  ['Safari', 'Safari'],
] as const;

/** By the names that the app and the browsers give them. */
const systems: Record<string, string> = {
  android: 'Android',
  ios: 'iOS',
  'iPhone OS': 'iOS',
  'Mac OS X': 'macOS',
  'Windows NT': 'Windows',
};

type Device = Pick<SignInRecord, 'deviceType' | 'isTablet' | 'isMobile' | 'browser' | 'platform' | 'platformVersion'>;

/**
 * What a member can recognize a device by. Browsers no longer tell the version of their system: they all name an old one.
 */
export function deviceOf({ userAgent, os, deviceType: model, platform: shell }: DeviceRecord): Device {
  const system = os.replace(/ [\d.]+$/, '');
  const [, version] = /^(?:Android|iPhone OS) (.+)/.exec(os) ?? [];
  const in_app = shell !== 'web';
  const isTablet = model === 'iPad';
  const isMobile = !isTablet && (in_app || /Android|iPhone/.test(userAgent));
  return {
    deviceType: model === 'Browser' ? (isMobile ? 'Phone' : 'Computer') : model,
    isTablet,
    isMobile,
    browser: in_app ? 'Quillfin' : (browsers.find(([sign]) => userAgent.includes(sign))?.[1] ?? 'Unknown browser'),
    platform: isTablet ? 'iPadOS' : (systems[in_app ? shell : system] ?? (system || 'Unknown')),
    platformVersion: (in_app && version) || 'Unknown',
  };
}

const unknown: Device = {
  deviceType: 'Unknown device',
  isTablet: false,
  isMobile: false,
  browser: 'Unknown browser',
  platform: 'Unknown',
  platformVersion: 'Unknown',
};

/** Some islands are 14 hours ahead of UTC. */
const furthestZone = 14 * 60;

/** Adds a sign-in to those that the member can look through. `device` is missing if it couldn't be identified. */
export function noteSignIn(
  member: { signIns: StoredSignIn[]; minutesBehind?: number },
  session: string,
  device: DeviceRecord | undefined,
): void {
  const record: StoredSignIn = {
    version: 2,
    ...(device ? deviceOf(device) : unknown),
    ...place,
    creationTimestamp: now().getTime(),
    session,
  };
  const minutes = device?.timeZone === 'UTC' ? 0 : device?.timeZone;
  if (typeof minutes === 'number' && Math.abs(minutes) <= furthestZone) member.minutesBehind = minutes;
  member.signIns = [record, ...member.signIns].slice(0, most);
}
