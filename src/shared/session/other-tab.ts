import type { SignOnRecord } from '../../../contract/session.ts';
import { Cookies } from '../core/cookies';
import { LocalStorage } from '../core/stored';
import { apiSession, dataHolder, isLeftBehind } from './api-session';

/** The sign-on record that came with the newest answer to any tab: JSON, or its Base64 form. */
export function signOnCookie(): Partial<SignOnRecord> | undefined {
  const text = Cookies.get('cy_signon');
  return text ? (JSON.parse(text.startsWith('{') ? text : atob(text)) as Partial<SignOnRecord>) : undefined;
}

/**
 * The account that this tab shows is no longer shared with the member. All tabs start over with the member's own
 * account, so that nothing that was meant for the other one ends up there.
 */
export function leaveAccount(): void {
  LocalStorage.withSession(() => LocalStorage.set('lost_access', true));
  LocalStorage.set('auth-user', null);
  // The page that the member was on belongs to the other account.
  LocalStorage.remove('last_visited_page');
  startOverForOther();
}

function hasOtherMember(): boolean {
  const own = dataHolder();
  // Without a session, somebody may just be signing in here. The cookie already names them, the stored record doesn't.
  const id = (apiSession() ? signOnCookie() : LocalStorage.get('user_sign_on'))?.id;
  return Boolean(own && id && id !== own);
}

let starting_over = false;
export const isStartingOver = (): boolean => starting_over;

/**
 * When somebody else has signed in in another tab, or the member has switched to another account there, this tab starts
 * over: it may neither go on showing the data of the first account nor save anything that was meant for it. Returns
 * whether that is so.
 */
export function startOverForOther(): boolean {
  if (starting_over || !(hasOtherMember() || isLeftBehind())) return starting_over;
  starting_over = true;
  // The older application runs in a frame, and the whole tab has to start over.
  parent.location.replace('/');
  return true;
}
