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

const visitor = { by: 'visitor', plan: 'basic' } as const;
const member = { by: 'self', plan: 'basic' } as const;

on('GET /sid.php', ({ visit }) => ({ __qfid: visit.qfid, qfencrypt: visit.fieldKey }), visitor);

on('GetSessionInfo', ({ visit }) => (sessionOf(visit) ? sessionInfo(visit) : refuse('no session')), visitor);

on(
  'login',
  ({ visit, data }) => {
    visit.device = data.device;
    const member = checkPassword(data);
    if (member.notifications.twoFactorAuthentication) {
      sendCode(visit, 'text', member.phone.number);
      refuse('code needed', { phone: member.phone.number.slice(-4), can_change_phone: true });
    }
    return loginReply(visit, member, data.remember);
  },
  visitor,
);

on(
  'logout_me_out',
  ({ visit }) => {
    signOut(visit);
    return {};
  },
  visitor,
);

on('end_when_idle', ({ visit }) => endWhenIdle(visit), member);

on('get-my-ip', () => ({ ip: '127.0.0.1' }), visitor);
on('bogus-call', () => ({}), visitor);

/** Signs the member in. Every way of signing in ends with this answer. */
export function loginReply(visit: Visit, member: Member, stays: boolean): LoginReply {
  signIn(visit, member, stays);
  upToDate(member);
  const { full } = member.signon;
  const reg_screen = unfinishedAt(member);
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
