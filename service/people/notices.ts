import type { Notice, OffersNotice } from '../../contract/session.ts';
import { emailsOf } from './members.ts';
import type { Member } from '../state.ts';

/** Ends the notice that asks whether some information is still correct. The member has updated or confirmed it. */
export function answered(member: Member, what: OffersNotice): void {
  member.outdated = member.outdated?.filter((notice) => notice !== what);
}

/**
 * The most important notice that the app should show. There is none during sign-up, which asks for the same things. It is
 * part of the sign-on record, so that the app leaves room for the banner from the first paint on.
 */
export function noticeOf(member: Member): Notice | null {
  if (!member.signon.enhanced) return null;
  const primary = emailsOf(member).find(({ primary }) => primary);
  if (primary?.invalidEmail) return 'invalid-email';
  if (!primary?.confirmed) return 'email';
  return member.phone.invalid ? 'phone' : (member.outdated?.[0] ?? null);
}
