import type { SignOnRecord } from '../../contract/session.ts';
import { Cookies } from '../shared/core/cookies';
import { setUserDetails } from '../shared/session/user-session';
import { readNativeCookies } from './native-cookies';

let last_signon = '';

/**
 * The service sends the sign-on record, as it is now, with every answer. So nobody has to change the app's copy after a
 * change: it is read again.
 */
export async function readSignOn(): Promise<void> {
  const native = readNativeCookies();
  if (native) await native;
  const signon = Cookies.get('cy_signon') ?? '';
  if (signon && signon !== last_signon) setUserDetails(parse(signon));
  last_signon = signon;
}

/** JSON, or its Base64 form. */
function parse(text: string): Partial<SignOnRecord> {
  return JSON.parse(text.startsWith('{') ? text : atob(text)) as Partial<SignOnRecord>;
}
