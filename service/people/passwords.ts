import { checkPerson } from '../core/captcha.ts';
import { refuse } from '../core/errors.ts';
import { hashed, isPassword } from '../core/vault.ts';
import { type Member, state, type Visit } from '../state.ts';
import { countTries, noteTry } from './tries.ts';
import { endTickets } from './tickets.ts';
import { endOtherSessions, memberById, recordProof } from './visits.ts';
import { membersByEmail } from './members.ts';
import { daysLeft } from './waiting.ts';

const free_tries = 3;
const nobodys = hashed('');

/** Returns the member whose password was typed. After several wrong ones, every further try needs a captcha. */
function checkTyped(address: string, members: Member[], typed: string): Member | undefined {
  // Counted by the address that was typed, so that an address without an account behaves in the same way.
  const what = `password of ${address.trim().toLowerCase()}`;
  if (members.some(({ captchaDue }) => captchaDue) || countTries(state.wrong, what) >= free_tries) checkPerson();
  // Also compared if there is no member, because the time that it takes would reveal that.
  if (!members.length) isPassword(typed, nobodys);
  const member = members.find(({ password }) => isPassword(typed, password));
  if (!member) {
    noteTry(state.wrong, what);
    return undefined;
  }
  // Otherwise, whoever enters somebody else's address could sign in between two guesses, and never need a captcha.
  if (membersByEmail(address).length === 1) state.wrong.delete(what);
  member.captchaDue = false;
  return member;
}

/** Returns the member with this address and password. Only they learn that the account is locked. */
export function checkPassword({ email = '', password = '' }: Partial<Record<'email' | 'password', string>>): Member {
  const member = checkTyped(email, membersByEmail(email), password) ?? refuse('invalid login');
  const days = daysLeft(member, 'locked');
  if (days) refuse('account locked', { days });
  return member;
}

const shortest = 8;

/** Sets a new password. Whoever got in with the old one, or is recovering the account, has to start over. */
export function setPassword(member: Member, password: string, own?: Visit): void {
  if (password.length < shortest) refuse('password too short');
  member.password = hashed(password);
  endOtherSessions(member, own);
  endTickets(member);
}

/** Checks the password of the signed-in member, for changes that need it. */
export function checkOwnPassword(visit: Visit, typed: string, refusal: string): void {
  const self = memberById(visit.session?.member);
  if (!self || !checkTyped(self.email, [self], typed)) refuse(refusal);
  recordProof(visit);
}
