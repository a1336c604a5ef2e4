import { baseUrl } from '../shared/core/addresses';
import { Cookies } from '../shared/core/cookies';
import { isOnPhone } from '../shared/util/platform';

const names = ['cy_sess_active', 'cy_signon'];

/** A phone stores the service's cookies outside the web view. Without them, a member would look like a visitor. */
export const readNativeCookies = (): Promise<void> | undefined => (isOnPhone() ? read() : undefined);

async function read(): Promise<void> {
  const { getCookies } = await import('./app-http');
  const cookies = await getCookies({ domain: baseUrl() }).catch(() => null);
  // A failure says nothing about the session, so the last known cookies still count.
  if (!cookies) return;
  const known = names.flatMap((name) => (cookies[name] ? [[name, cookies[name].value]] : []));
  Cookies.takeNative(Object.fromEntries(known) as Record<string, string>);
}
