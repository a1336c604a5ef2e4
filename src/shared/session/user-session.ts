import { computed, signal } from '@angular/core';
import type { SignOnRecord } from '../../../contract/session.ts';
import { baseUrl } from '../core/addresses';
import { Cookies } from '../core/cookies';
import { forgetAll } from '../core/forget';
import { settings } from '../core/settings';
import { LocalStorage, type StoredKey } from '../core/stored';
import { isNativeApp, isServerRender } from '../util/platform';
import { apiSession, dataHolder } from './api-session';

/** Counts changes of the stored record, so that templates and computed values that read it are updated. */
const changes = signal(0);
if (!isServerRender()) addEventListener('storage', () => changes.update((count) => count + 1));
const changed = (): void => changes.update((count) => count + 1);

const record = computed(() => {
  changes();
  return LocalStorage.get('user_sign_on');
});

/** Single facts that other modules read without the whole record, by the field that they come from. */
const single = {
  full: 'full',
  enhanced: 'enhanced',
  crd: 'standing',
  vs: 'score',
  userPlan: 'userPlan',
  accountId: 'accountId',
  has_debt: 'has_debt',
  has_transactions: 'has_transactions',
  has_holiday_budget: 'has_holiday_budget',
  transactions_imported_background: 'transactions_imported_background',
  pub_id: 'id',
  userBtmNav: 'userBtmNav',
  tr_review_sett: 'tr_review_sett',
} satisfies Partial<Record<StoredKey, keyof SignOnRecord>>;

export const getSignOn = (): SignOnRecord | undefined => record();

/** The public id of the member who is signed in, or was before their session ended. */
export const lastMember = (): string | undefined => dataHolder() ?? getSignOn()?.id;

export function setUserDetails(fields: Partial<SignOnRecord>): void {
  const merged = { ...LocalStorage.get('user_sign_on'), ...fields } as SignOnRecord;
  LocalStorage.set('user_sign_on', merged);
  for (const [key, field] of Object.entries(single) as [StoredKey, keyof SignOnRecord][])
    if (field in fields) LocalStorage.set(key, merged[field] as never);
  if ('optout' in fields) Cookies.set('optout', merged.optout ? '1' : '0', 365);
  changed();
}

/** Whether a member has a session. */
export function hasSession(): boolean {
  changes();
  return apiSession() !== null || LocalStorage.get('has-sess') === true;
}

/** Announces to the rest of the app that a session has begun or ended. */
export function markSession(on: boolean): void {
  if (!on) apiSession(null);
  LocalStorage.set('has-sess', on || null);
  if (on) LocalStorage.withSession(() => LocalStorage.set('in_tab', true));
  changed();
}

/** Whether a session was running in this tab. If so, the app was reloaded, not newly opened. */
export const wasInTab = (): boolean => LocalStorage.withSession(() => LocalStorage.get('in_tab')) === true;

export function isLoggedInWithAccessToken(): boolean {
  changes();
  return Boolean(LocalStorage.get('userAccessToken'));
}
export const isLoggedIn = (): boolean => hasSession() || isLoggedInWithAccessToken();
/** False while the member uses an account that somebody shares with them. Its personal pages are for its owner only. */
export const isOnOwnAccount = (): boolean => isLoggedIn() && !record()?.authUser;
/** Whether the member may change what they look at. Linking banks and paying are only for the owner of an account. */
export const mayEdit = (): boolean => record()?.may_edit === true;
/** Whether the member has finished signing up, for whatever is about joining, buying and their own settings. */
export const isFullUser = (): boolean => record()?.full === true;
/** Whether the account that the member looks at has a credit report. Most pages and menus depend on that. */
export const hasCreditReport = (): boolean => record()?.has_report === true;
export const isLightEnhanced = (): boolean => record()?.enhanced === true && !isFullUser();
export const isVelmoraUser = (): boolean => isLoggedIn() && (isFullUser() || isLightEnhanced() || hasCreditReport());

const isIn = (ids: string[]): boolean => ids.includes(record()?.groupId ?? '');
export const isTestGroup = (): boolean => isIn(settings.groups.test);
export const isEvilGroup = (): boolean => isIn(settings.groups.evil);
export const is6600Group = (): boolean => isIn(settings.groups.lockless);

/** The last choice on this device; undefined if nobody has made one yet. */
export const stayChoice = (): boolean | undefined => LocalStorage.get('stays_signed_in');
export const stayLoggedIn = (): boolean => stayChoice() === true;
export const setStayLoggedIn = (stays: boolean): void => LocalStorage.set('stays_signed_in', stays);

/** Whether a session may still be running when the app starts. Only then is the service asked. */
export const mayGoOn = (): boolean => wasInTab() || (stayLoggedIn() && getSignOn() !== undefined);

/** The session has ended, but the member hasn't signed out: their name and their choice to stay signed in are kept. */
export function ExpireSession(): void {
  LocalStorage.withSession(() => LocalStorage.remove('in_tab'));
  markSession(false);
}

/** Removes everything that belongs to the member, also from memory. */
export function clearUserInfo(): void {
  apiSession(null);
  LocalStorage.forgetMember();
  for (const name of ['loan-request', 'cy_prequal_start'] as const) {
    sessionStorage.removeItem(name);
    Cookies.remove(name);
  }
  forgetAll();
  changed();
}

export function getThemePref(): string | undefined {
  changes();
  return LocalStorage.get('theme');
}
export function setThemePref(theme: string): void {
  LocalStorage.set('theme', theme);
  changed();
}

const noScheme = {
  matches: false,
  media: '(prefers-color-scheme: dark)',
  addEventListener: () => undefined,
  removeEventListener: () => undefined,
  dispatchEvent: () => false,
};

/** The system's color scheme. It announces when that changes. */
export const getDarkModeScheme = (): MediaQueryList =>
  isServerRender() ? (noScheme as unknown as MediaQueryList) : matchMedia(noScheme.media);

export function isDarkMode(): boolean {
  const theme = getThemePref();
  return theme === 'light' || theme === 'dark' ? theme === 'dark' : getDarkModeScheme().matches;
}

export function getVelmoraUserDetails(): { crd?: string; vs?: number | null; full: boolean } | undefined {
  if (!isNativeApp() && isVelmoraUser())
    return { crd: LocalStorage.get('crd'), vs: LocalStorage.get('vs'), full: isFullUser() };
  const signon = record();
  return signon && { crd: signon.standing, vs: signon.score, full: signon.full };
}

/** The page that a member sees first after signing in. */
export function getUserHomepage(is_full: boolean, is_first: boolean, is_light_enhanced: boolean): string {
  if (!is_full) {
    if (is_light_enhanced) return `${baseUrl()}/home/spending`;
    return baseUrl() + (isNativeApp() ? '/homepage' : '/cofferly');
  }
  const query = [...(is_first ? ['first=1'] : []), ...campaign()];
  return `${baseUrl()}/home/dashboard${query.length ? `?${query.join('&')}` : ''}`;
}

function campaign(): string[] {
  if (isNativeApp()) return [];
  try {
    const parameters = JSON.parse(Cookies.get('utm_vars') ?? '{}') as Record<string, string>;
    return Object.entries(parameters).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  } catch {
    return [];
  }
}

export function hasTransactionsFromBackgroundImport(): boolean {
  const signon = record();
  const imported = isNativeApp()
    ? signon?.transactions_imported_background
    : LocalStorage.get('transactions_imported_background');
  return Boolean(imported && signon?.has_transactions);
}

/** How long a JSON web token may be stored: until shortly before it expires. */
export function getJwtStorageTtlMs(token: unknown, fallback: number, skew = 30_000, minimum = 1_000): number {
  const exp = typeof token === 'string' ? expiryOf(token) : NaN;
  const lifetime = exp * 1_000 - Date.now() - skew;
  if (!Number.isFinite(lifetime)) return fallback;
  return lifetime > 0 ? lifetime : minimum;
}

function expiryOf(token: string): number {
  try {
    const payload = (token.split('.')[1] ?? '').replace(/-/g, '+').replace(/_/g, '/');
    const { exp } = JSON.parse(atob(payload)) as { exp?: number | string };
    return exp === undefined || exp === '' ? NaN : Number(exp);
  } catch {
    return NaN;
  }
}
