import type { SignOnRecord } from '../../../contract/session.ts';
import { Cookies } from '../core/cookies';
import { apiSession } from './api-session';

/** The sign-on record that came with the newest answer to any tab: JSON, or its Base64 form. */
export function signOnCookie(): Partial<SignOnRecord> | undefined {
  const text = Cookies.get('cy_signon');
  return text ? (JSON.parse(text.startsWith('{') ? text : atob(text)) as Partial<SignOnRecord>) : undefined;
}

/**
 * When somebody else has signed in in another tab, this tab starts over: it may neither show the data of the first
 * member nor send what they have typed. Returns whether that is so.
 */
export function startOverForOther(): boolean {
  const session = apiSession();
  const id = signOnCookie()?.id;
  if (!session?.public_id || !id || id === session.public_id) return false;
  apiSession(null);
  location.replace('/');
  return true;
}
