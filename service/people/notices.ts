import type { Notice, OffersNotice } from '../../contract/session.ts';
import { emailsOf } from './members.ts';
import type { Member } from '../core/state.ts';

/** The member has said it again, or that it still holds. */
export function answered(member: Member, what: OffersNotice): void {
  member.outdated = member.outdated?.filter((one) => one !== what);
}

/** Who is still signing up is asked there. */
export function noticeOf(member: Member): Notice | null {
  if (!member.signon.enhanced) return null;
  const emails = emailsOf(member);
  if (emails.some(({ invalidEmail }) => invalidEmail)) return 'invalid-email';
  if (emails.some(({ primary, confirmed }) => primary && !confirmed)) return 'email';
  return member.phone.invalid ? 'phone' : (member.outdated?.[0] ?? null);
}
