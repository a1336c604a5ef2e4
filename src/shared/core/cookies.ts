import { decoded } from '../util/query-text';

type CookieName =
  | 'cy_signon'
  | 'cy_sess_active'
  | 'cy_promo_plan'
  | 'cy_friend'
  | 'cy_prequal_start'
  | 'cy_cc-approval'
  | 'loan-request'
  | 'utm_vars'
  | 'optout'
  | 'testid'
  | 'site_id';

/** Cookies that the phone stores outside the web view, once they have been read. */
const native = new Map<string, string>();

export const Cookies = {
  enabled: (): boolean => navigator.cookieEnabled,

  get(name: CookieName): string | undefined {
    const cookie = document.cookie.split('; ').find((pair) => pair.startsWith(`${name}=`));
    return cookie === undefined ? native.get(name) : decoded(cookie.slice(name.length + 1));
  },

  /** With `days` 0 the cookie lasts as long as the web session; a negative number deletes it. */
  set(name: CookieName, value: string | null, days = 0): void {
    const lifetime = days ? `; Max-Age=${days * 86_400}` : '';
    document.cookie = `${name}=${encodeURIComponent(value ?? '')}; Path=/; SameSite=Lax${lifetime}`;
  },

  remove: (name: CookieName): void => Cookies.set(name, null, -1),

  takeNative(cookies: Record<string, string>): void {
    native.clear(); // a cookie that is missing now has expired
    for (const [name, value] of Object.entries(cookies)) native.set(name, value);
  },
};
