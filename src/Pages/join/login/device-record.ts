import type { DeviceRecord, ScoreChangesRange } from '../../../../contract/session.ts';
import { Cookies } from '../../../shared/core/cookies';
import { browserId } from '../../../shared/outside/fingerprint';
import { isNativeAndroid, isNativeApp, isNativeIOS } from '../../../shared/util/platform';

/** Details of the device that are sent with a sign-in, so that the member can recognize the device later. */
export async function clientFingerPrint(): Promise<DeviceRecord> {
  const { userAgent, language } = navigator;
  const native = isNativeApp();
  const platform = isNativeAndroid() ? 'android' : isNativeIOS() ? 'ios' : 'web';
  return {
    deviceUniqueId: await browserId(),
    siteId: native ? null : (Cookies.get('site_id') ?? null),
    cookiesEnabled: String(!native && Cookies.enabled()),
    userAgent,
    os: systemOf(userAgent),
    deviceType: /\b(iPhone|iPad|Pixel( (?!Build)\w+)*|SM-\w+)/.exec(userAgent)?.[1] ?? 'Browser',
    timeZone: timeZone(Intl.DateTimeFormat().resolvedOptions().timeZone, new Date()),
    language,
    platform,
    doNotTrack: String(native && navigator.doNotTrack === '1'),
  };
}

/** The operating system and its version. Android also calls itself Linux. */
export function systemOf(userAgent: string): string {
  const system = /(Android|iPhone OS|Mac OS X|Windows NT|Linux(?!.*Android))[ /]?([\d._]*)/;
  const [, name = '', version = ''] = system.exec(userAgent) ?? [];
  return `${name} ${version.replace(/_/g, '.')}`.trim();
}

/** The name of a time zone. If it has characters other than letters, the minutes behind UTC are sent instead. */
export const timeZone = (name: string, today: Date): string | number =>
  /^[a-z -]+$/i.test(name) ? name : today.getTimezoneOffset();

const day = (date: Date): string =>
  [date.getFullYear(), String(date.getMonth() + 1).padStart(2, '0'), String(date.getDate()).padStart(2, '0')].join('/');

/** The period for score changes: from the first day of last month until today. */
export const scoreChangesDate = (today: Date): ScoreChangesRange => ({
  dateFrom: day(new Date(today.getFullYear(), today.getMonth() - 1, 1)),
  dateTo: day(today),
  useCustom: 'true',
  latestReport: 'true',
});
