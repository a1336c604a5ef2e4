import type { SignInRecord } from '../../contract/settings.ts';
import { shiftDays } from '../../contract/days.ts';
import { beganAt, beganOn, monthsBefore } from '../core/clock.ts';
import type { AccountSeed } from './people.ts';

export interface StoredSignIn extends Omit<SignInRecord, 'current'> {
  /** The id of the session that began with it. */
  session?: string;
}

/** The sample has no way to look up where an IP address is, so everybody signs in from here. */
export const place = { city: 'Albany', stateCode: 'NY', country: 'United States', ip: '203.0.113.24' };

const hour = 3_600_000;

const earlier = (hours: number, differs: Partial<StoredSignIn>): StoredSignIn => ({
  version: 2,
  deviceType: 'Computer',
  isTablet: false,
  isMobile: false,
  ...place,
  browser: 'Chrome',
  platform: 'Windows',
  platformVersion: '11',
  creationTimestamp: beganAt() - hours * hour,
  ...differs,
});

/** The sign-ins before the sample began, the newest first. New members have none. */
export const seedSignIns = ({ signon }: AccountSeed): StoredSignIn[] =>
  signon.full
    ? [
        earlier(15, { browser: 'Firefox', platform: 'macOS', platformVersion: 'Unknown' }),
        earlier(74, {
          deviceType: 'Tablet',
          isTablet: true,
          browser: 'Safari',
          platform: 'iPadOS',
          platformVersion: '18',
          city: 'New York',
        }),
        earlier(420, { city: '', stateCode: '', ip: '198.51.100.7', browser: 'Edge', platformVersion: '10' }),
      ]
    : [];

export interface CheckIns {
  from: string;
  until: string;
}

/** The sample's own members have checked in since half a year before it began. New members have yet to begin. */
export function seedCheckIns({ signon }: AccountSeed): CheckIns[] {
  const until = beganOn();
  return signon.full ? [{ from: monthsBefore(6, shiftDays(until, -9)), until }] : [];
}
