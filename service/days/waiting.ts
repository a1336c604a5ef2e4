import { dayFromNow } from '../core/clock.ts';
import { send } from '../people/codes.ts';
import type { Member } from '../state.ts';
import { complete } from '../people/members.ts';

/** Keeps what was promised to people who had to wait for the credit bureau, on the day on which that ends. */
export function endWaiting(member: Member): void {
  const { email, registrationStatus: status, waits } = member;
  const may_retry = status === 'too_many_registration_attempts' || status === 'no_vantage_score';
  if (may_retry && waits?.[status] === dayFromNow(0))
    send('mail', email, 'You can now try again to get your credit report:', '/join/ssn');
  if (status === 'tu_technical_difficulty' && waits?.[status] === dayFromNow(0)) {
    complete(member);
    send('mail', email, 'Your credit score is available:', '/credit-report');
  }
}
