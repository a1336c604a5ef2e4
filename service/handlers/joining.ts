import { randomInt } from 'node:crypto';
import type { JoinStep, NextStep } from '../../contract/joining.ts';
import { isCode, sendCode } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { ownerOfEmail, stepOf, unfinishedAt } from '../people/members.ts';
import { on } from '../calls/registry.ts';
import { setPassword } from '../people/passwords.ts';
import { isWaitReason, letWait } from '../people/waiting.ts';
import { person, type WaitReason } from '../seed/people.ts';
import { type Member, seedMember, state, type Visit } from '../state.ts';
import { loginReply } from './session.ts';

const used = 'This address is already in use.';

on('signup', 'visitor', ({ visit, data }) => {
  visit.device = data.device;
  if (!data.agree) refuse('validation error', { errors: [{ message: 'Please agree to the terms.' }] });
  const email = data.email.trim().toLowerCase();
  if (email === 'biz@quill.test') return { next: 'notice', data: { type: 'business_email' } };
  if (ownerOfEmail(email)) {
    const message = 'This address is already in use. Log in, or use a different one.';
    refuse('validation error', { errors: [{ parameterName: 'Email', message }] });
  }
  return { next: 'emailverify', data: { email, resend: true } };
});

// Both calls mail a code that confirms an address. Visitors use the first one, members the second.
on('email_token_send', 'visitor', ({ visit, data }) => void mailCode(visit, data.email));
on('email_token_verify', 'self', ({ visit, data }) => void mailCode(visit, data.email));

function mailCode(visit: Visit, email: string): void {
  sendCode(visit, 'mail', email.trim().toLowerCase());
}

/** Confirms the address. Visitors then choose a password; people who already have one continue with their name. */
for (const name of ['register', 'join-light'] as const)
  on(name, 'visitor', ({ visit, self, data }) => {
    const email = data.email.toLowerCase();
    if (!isCode(visit, email, data.ecode)) refuse('invalid code');
    if (self?.email !== email) return { next: 'password', data: { groupId: '1', publicId: '' } };
    // Meanwhile, somebody else may have confirmed it.
    if ((ownerOfEmail(email) ?? self) !== self) refuse('validation error', { errors: [{ message: used }] });
    return goOn(self, 'emailverify', 'name');
  });

on('update-password-logged', 'visitor', ({ visit, data }) => {
  const email = data.email.toLowerCase();
  // The mailed code proves that the address is theirs, and is used up now.
  if (!isCode(visit, email, data.ecode, { last: true })) refuse('invalid code');
  if (ownerOfEmail(email)) refuse('validation error', { errors: [{ message: used }] });
  const member = newMember(email, data.password, data.full === false);
  member.referredBy = data.referredBy;
  return loginReply(visit, member, data.remember === true);
});

function newMember(email: string, password: string, light: boolean): Member {
  // The id is random. If ids were reused after a reset, a browser that is still signed in could get another account.
  const id = String(randomInt(100_000, 1_000_000_000));
  const seeded = person(id, '', '', '', {
    email,
    registrationStatus: light ? '' : 'name',
    birthday: '',
    ssn: '',
    signon: { enhanced: light, un: '' },
  });
  const member = seedMember(seeded);
  setPassword(member, password);
  state.members.push(member);
  return member;
}

/** Stops the sign-up for some days. */
export function letJoinLater(member: Member, reason: WaitReason): void {
  member.registrationStatus = reason;
  letWait(member, reason);
}

/** Where the member goes on. */
export function nextStep(member: Member): NextStep {
  if (member.signon.full) return { next: 'dashboard' };
  const step = stepOf(member);
  const [screen = 'name', type] = (unfinishedAt(member) ?? (isWaitReason(step) ? `notice::${step}` : step)).split('::');
  return { next: screen, ...(type && { data: { type } }) };
}

/**
 * Saves that a step was answered, and returns the next one. People who have corrected an earlier step continue where
 * they were.
 */
export function goOn(member: Member, answered: JoinStep, next: JoinStep): NextStep {
  if (!member.signon.full && stepOf(member) === answered) member.registrationStatus = next;
  return nextStep(member);
}
