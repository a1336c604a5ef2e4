import { noteCounted } from '../shared/core/revision';
import { shownAccount } from '../shared/session/api-session';
import { signOnCookie, startOverForOther } from '../shared/session/other-tab';
import { getSignOn, hasSession, setUserDetails } from '../shared/session/user-session';
import { readNativeCookies } from './native-cookies';

let last_signon: string | undefined;

/**
 * The service sends the sign-on record, as it is now, with every answer. So nobody has to change the app's copy after a
 * change: it is read again.
 */
export async function readSignOn(): Promise<void> {
  const native = readNativeCookies();
  if (native) await native;
  if (startOverForOther()) return;
  // After a sign-out without a connection, the cookie is still there. It must not bring the member back.
  if (!hasSession()) return;
  const signon = signOnCookie();
  // Once a shared account is no longer shared, answers come with the record of the member's own account. That isn't what
  // this tab shows, until it starts over.
  if ((signon?.authUser ?? null) !== shownAccount()) return;
  const text = JSON.stringify(signon);
  const before = getSignOn();
  if (signon && text !== last_signon) setUserDetails(signon);
  last_signon = text;
  const is_same = before?.authUser === signon?.authUser;
  noteCounted(is_same ? (signon?.changes ?? 0) - (before?.changes ?? 0) : 0);
}
