import computer from '@phosphor-icons/core/regular/desktop.svg';
import phone from '@phosphor-icons/core/regular/device-mobile.svg';
import tablet from '@phosphor-icons/core/regular/device-tablet.svg';
import { dayOf, formatDay } from '../../../shared/util/dates';
import type { SignInRecord } from '../../../../contract/settings.ts';
import { decrypted } from '../../../shared/settings/decrypted';

export interface SignInEntry {
  icon: string;
  type: string;
  location: string;
  browser: string;
  time: string;
  current: boolean;
  ip: string;
  /** The location is more precise than the country, so it needs a tip that it is only an estimate. */
  tip: boolean;
}

const icons = { computer, tablet, phone };

/** The kind of device. Old records contain it only in the device's name. */
export function deviceKind({ version, deviceType, isTablet, isMobile }: Partial<SignInRecord>): keyof typeof icons {
  const newer = (version ?? 0) >= 1;
  if (newer ? isTablet : deviceType?.includes('Tablet')) return 'tablet';
  return (newer ? isMobile : deviceType?.includes('Mobile')) ? 'phone' : 'computer';
}

const minute = 60_000;

/** Such as "15 hrs. ago"; the date if it was more than a day ago. */
export function timeAgo(time: number, now: number): string {
  const minutes = Math.floor((now - time) / minute);
  if (minutes < 1) return 'Just now';
  if (minutes < 60) return `${minutes} min. ago`;
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return hours === 1 ? '1 hr. ago' : `${hours} hrs. ago`;
  return formatDay(dayOf(new Date(time)), dayOf(new Date(now)));
}

export function signInEntry(record: SignInRecord, now: number): SignInEntry {
  const { version, browser, platform, platformVersion, country, current, ip, deviceType } = record;
  const location = [decrypted(record.city), decrypted(record.stateCode), country].filter(Boolean).join(', ');
  const release = version && platformVersion && platformVersion !== 'Unknown' ? ` ${platformVersion}` : '';
  return {
    icon: icons[deviceKind(record)],
    type: deviceType,
    location,
    browser: `${browser}, ${platform}${release}`,
    time: timeAgo(record.creationTimestamp, now),
    current,
    ip,
    tip: location !== country,
  };
}
