/*
 * Picks at most one notice by checking in a fixed order: an invalid address comes before an
 * unconfirmed primary one, then the phone, then the first outdated entry.
 */
import type { Notice } from '../contract/session.ts';
import { emailsOf } from './members.ts';
import type { Member } from './state.ts';

/** Who is still signing up is asked there. */
export function noticeOf(member: Member): Notice | null {
  if (!member.signon.enhanced) return null;
  const emails = emailsOf(member);
  if (emails.some(({ invalidEmail }) => invalidEmail)) return 'invalid-email';
  if (emails.some(({ primary, confirmed }) => primary && !confirmed)) return 'email';
  if (member.phone.invalid) return 'phone';
  return member.outdated?.[0] ?? null;
}
