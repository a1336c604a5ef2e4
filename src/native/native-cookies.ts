import { baseUrl } from '../shared/core/addresses';
import { Cookies } from '../shared/core/cookies';
import { isOnPhone } from '../shared/util/platform';

const names = ['cy_sess_active', 'cy_signon'];

/** A phone keeps the service's cookies outside the web view: without them a member would pass for a visitor. */
export const readNativeCookies = (): Promise<void> | undefined => (isOnPhone() ? read() : undefined);

async function read(): Promise<void> {
  const { getCookies } = await import('./app-http');
  const found = await getCookies({ domain: baseUrl() }).catch(() => null);
  // A failure says nothing about the session: what was read last still counts.
  if (!found) return;
  const known = names.flatMap((name) => (found[name] ? [[name, found[name].value]] : []));
  Cookies.takeNative(Object.fromEntries(known) as Record<string, string>);
}
