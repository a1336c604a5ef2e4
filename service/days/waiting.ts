import { dayFromNow } from '../core/clock.ts';
import { send } from '../people/codes.ts';
import type { Member } from '../state.ts';
import { complete } from '../people/members.ts';
import { mayAskAgain } from '../people/waiting.ts';

/** Keeps what was promised to people who had to wait for the credit bureau, on the day on which that ends. */
export function endWaiting(member: Member): void {
  const { email, registrationStatus: status, waits } = member;
  if (mayAskAgain(status) && waits?.[status] === dayFromNow(0)) {
    const link = '/join/login?nt_redirect_to=%2Fjoin';
    send('mail', email, 'You can now try again to get your credit report:', link);
  }
  if (status === 'tu_technical_difficulty' && waits?.[status] === dayFromNow(0)) {
    complete(member);
    send('mail', email, 'Your credit score is available:', '/credit-report');
  }
}
