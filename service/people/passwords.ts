import { checkPerson } from '../core/captcha.ts';
import { refuse } from '../core/errors.ts';
import { type Member, state, type Visit } from '../core/state.ts';
import { countTries, noteTry } from '../core/tries.ts';
import { memberById, recordProof } from '../core/visits.ts';
import { memberByEmail } from './members.ts';

const free_tries = 3;

/** After several wrong passwords, every further try needs a captcha. */
function checkTyped(address: string, member: Member | undefined, typed: string, captcha?: string): boolean {
  // Counted by the address that was typed, so that an address without an account behaves in the same way.
  const what = `password of ${address.trim().toLowerCase()}`;
  if (member?.captchaDue || countTries(state.wrong, what) >= free_tries) checkPerson(captcha);
  if (!member?.password || member.password !== typed) {
    noteTry(state.wrong, what);
    return false;
  }
  state.wrong.delete(what);
  member.captchaDue = false;
  return true;
}

/** Returns the member with this address and password. Only they learn that the account is locked. */
export function checkPassword({
  email = '',
  password = '',
  captcha,
}: Partial<Record<'email' | 'password' | 'captcha', string>>): Member {
  const member = memberByEmail(email);
  if (!checkTyped(email, member, password, captcha) || !member) return refuse('invalid login');
  if (member.locked) refuse('account locked');
  return member;
}

/** Checks the password of the signed-in member, for changes that need it. */
export function checkOwnPassword(visit: Visit, typed: string, captcha: string | undefined, refusal: string): void {
  const self = memberById(visit.session?.member);
  if (!checkTyped(self?.email ?? '', self, typed, captcha)) refuse(refusal);
  recordProof(visit);
}
