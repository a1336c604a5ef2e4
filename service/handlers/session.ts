/*
 * Handles signing in and out and what the app asks about its session. A login checks the password
 * first and then either demands a code or ends in loginReply, which signs the visit in and
 * describes the member's state to the app.
 */
import type { LoginReply } from '../../contract/session.ts';
import { isBasic } from '../figures/plan.ts';
import { refuse } from '../core/errors.ts';
import { sendCode } from '../people/codes.ts';
import { landingOf } from '../people/landing.ts';
import { statusOf, unfinishedAt } from '../people/members.ts';
import { checkPassword } from '../people/passwords.ts';
import { on } from '../calls/registry.ts';
import { type Member, type Visit } from '../state.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { accessToken, endWhenIdle, sessionInfo, sessionOf, signIn, signOut } from '../people/visits.ts';

on('GET /sid.php', 'visitor', ({ visit }) => ({ __qfid: visit.qfid, qfencrypt: visit.fieldKey }));

on('GetSessionInfo', 'visitor', ({ visit }) => (sessionOf(visit) ? sessionInfo(visit) : refuse('no session')));

on('login', 'visitor', ({ visit, data }) => {
  visit.device = data.device;
  const member = checkPassword(data);
  // The right password isn't enough here. The code goes out first, then the refusal ends the call
  // before loginReply, giving the app the last four digits to show.
  if (member.notifications.twoFactorAuthentication) {
    sendCode(visit, 'text', member.phone.number);
    refuse('code needed', { phone: member.phone.number.slice(-4), can_change_phone: true });
  }
  return loginReply(visit, member, data.remember);
});

// With void, the call answers nothing, whatever signOut returns.
on('logout_me_out', 'visitor', ({ visit }) => void signOut(visit));

on('end_when_idle', 'self', ({ visit }) => endWhenIdle(visit));

on('get-my-ip', 'visitor', () => ({ ip: '127.0.0.1' }));
on('bogus-call', 'visitor', () => undefined);

/** Signs the member in. Every way of signing in ends with this answer. */
export function loginReply(visit: Visit, member: Member, stays: boolean): LoginReply {
  // Must come before the answer is built, since sessionInfo and accessToken are given only the
  // visit.
  signIn(visit, member, stays);
  upToDate(member);
  const { full } = member.signon;
  const reg_screen = unfinishedAt(member);
  // A number ending in 3456 becomes (***) ***-3456. Without a number this is falsy, and formdata
  // gets no phone.
  const maskedphone = member.phone.number && `(***) ***-${member.phone.number.slice(-4)}`;
  return {
    ...sessionInfo(visit),
    fullUser: full,
    enhancedStatus: isBasic(member) ? 'INTERCEPT' : 'ENHANCED',
    formdata: {
      fullUser: full,
      registrationStatus: statusOf(member),
      ...(maskedphone && { phone: { maskedphone } }),
    },
    accessToken: accessToken(visit),
    premiumInterceptEligible: isBasic(member) && !member.billing.offered,
    landing: landingOf(member),
    ...(reg_screen && { reg_screen }),
  };
}
