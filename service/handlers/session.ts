import type { LoginReply } from '../../contract/session.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';
import { type Member, state, type Visit } from '../state.ts';
import { accessToken, sessionInfo, sessionOf, signIn } from '../visits.ts';

on('GET /sid.php', ({ visit }) => ({ __qfid: visit.qfid, qfencrypt: visit.fieldKey }), { session: false });

on('GetSessionInfo', ({ visit }) => (sessionOf(visit) ? sessionInfo(visit) : refuse('no session')), { session: false });

on(
  'login',
  ({ visit, data }) => {
    const member = state.members.find(({ email }) => email === data.email.trim().toLowerCase());
    // The same for an unknown address: nobody learns here who has an account.
    if (member?.password !== data.password) refuse('invalid login');
    return loginReply(visit, member, data.remember);
  },
  { session: false },
);

on(
  'logout_me_out',
  ({ visit }) => {
    visit.session = null;
    return {};
  },
  { session: false },
);

on('get-my-ip', () => ({ ip: '127.0.0.1' }), { session: false });

/** What every way of signing in ends with. */
export function loginReply(visit: Visit, member: Member, stays: boolean): LoginReply {
  signIn(visit, member, stays);
  const { full, userPlan } = member.signon;
  return {
    ...sessionInfo(visit),
    fullUser: full,
    enhancedStatus: userPlan === 'QUILLFIN_BASIC' ? 'INTERCEPT' : 'ENHANCED',
    formdata: { fullUser: full, registrationStatus: member.registrationStatus },
    accessToken: accessToken(member),
    premiumInterceptEligible: false,
  };
}
