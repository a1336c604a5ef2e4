import { randomInt } from 'node:crypto';
import { isCode, sendCode } from '../core/codes.ts';
import { refuse } from '../core/errors.ts';
import { memberByEmail } from '../people/members.ts';
import { on } from '../core/registry.ts';
import { person } from '../seed/people.ts';
import { type Member, seedMember, state, type Visit } from '../core/state.ts';
import { loginReply } from './session.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on(
  'signup',
  ({ data }) => {
    if (!data.agree) refuse('validation error', { errors: [{ message: 'Please agree to the terms.' }] });
    const email = data.email.trim().toLowerCase();
    if (email === 'biz@quill.test') return { next: 'notice', data: { type: 'business_email' } };
    if (memberByEmail(email)) {
      const message = 'This address is already in use. Log in, or use a different one.';
      refuse('validation error', { errors: [{ parameterName: 'Email', message }] });
    }
    return { next: 'emailverify', data: { email, resend: true } };
  },
  visitor,
);

// Both calls mail a code that confirms an address. Visitors use the first one, members the second.
on('email_token_send', ({ visit, data }) => mailCode(visit, data.email), visitor);
on('email_token_verify', ({ visit, data }) => mailCode(visit, data.email), { by: 'self', plan: 'basic' });

function mailCode(visit: Visit, email: string): object {
  sendCode(visit, 'mail', email.trim().toLowerCase());
  return {};
}

/** Confirms the address. Visitors then choose a password; people who already have one continue with their name. */
for (const name of ['register', 'join-light'] as const)
  on(
    name,
    ({ visit, self, data }) => {
      const email = data.email.toLowerCase();
      if (!isCode(visit, email, data.ecode, data)) refuse('invalid code');
      if (self?.email !== email) return { next: 'password', data: { groupId: '1', publicId: '' } };
      return goOn(self, 'name');
    },
    visitor,
  );

on(
  'update-password-logged',
  ({ visit, data }) => {
    const email = data.email.toLowerCase();
    // The mailed code proves that the address is theirs, and is used up now.
    if (!isCode(visit, email, data.ecode, { ...data, last: true })) refuse('invalid code');
    const known = memberByEmail(email);
    if (known) refuse('validation error', { errors: [{ message: 'This address is already in use.' }] });
    const member = newMember(email, data.password, data.full === false);
    return loginReply(visit, member, data.remember === true);
  },
  visitor,
);

function newMember(email: string, password: string, light: boolean): Member {
  // The id is random. If ids were reused after a reset, a browser that is still signed in could get another account.
  const id = String(randomInt(100_000, 1_000_000_000));
  const seeded = person(id, '', '', '', {
    email,
    password,
    registrationStatus: light ? '' : 'name',
    birthday: '',
    ssn: '',
    signon: { enhanced: light, un: '' },
  });
  const member = seedMember(seeded);
  state.members.push(member);
  return member;
}

const order = ['name', 'address', 'birthday', 'phone', 'ssn', 'authques', 'income', 'ccu', 'addtld'];

/**
 * Saves how far the sign-up is, and returns the next step. After correcting an earlier step, people continue where they
 * were.
 */
export function goOn(member: Member, next: string): { next: string } {
  const { registrationStatus: at, signon } = member;
  if (signon.full) return { next: 'dashboard' };
  if (order.indexOf(at) < order.indexOf(next)) member.registrationStatus = next;
  return { next: member.registrationStatus };
}
