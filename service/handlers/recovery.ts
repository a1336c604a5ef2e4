import { encipher } from '../../contract/cipher.ts';
import type { RecoveryStep } from '../../contract/recovery.ts';
import { isCode, isIdentity, mayTry, sendCode, sendNoCode } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { membersByEmail } from '../people/members.ts';
import { takeNumber, usableNumber } from '../people/phones.ts';
import { on } from '../calls/registry.ts';
import { type Member, state, type Ticket, type Visit } from '../state.ts';
import { beginTicket, endTickets, note, passes, takeTicket, ticketMember, ticketOf } from '../people/tickets.ts';
import { checkPassword, setPassword } from '../people/passwords.ts';
import { loginReply } from './session.ts';

const clean = (email = ''): string => email.trim().toLowerCase();

/** The member whose account is recovered. Refuses if the address belongs to no account. */
const memberOf = (ticket: Ticket): Member => ticketMember(ticket) ?? refuse('not verified');

/** The number that receives the codes: during a recovery, the new one that the member has entered, if any. */
function numberFor(visit: Visit, { privateId, phone }: Member): string {
  const ticket = state.tickets.get(visit.id);
  return (ticket?.member === privateId && ticket.until > Date.now() && ticket.phone) || phone.number;
}

/** Checks a texted code. If it was sent to a new number, that number replaces the old one only now. */
function proved(visit: Visit, member: Member, code: string): boolean {
  const number = numberFor(visit, member);
  if (!number || !isCode(visit, number, code, { last: true })) return false;
  const ticket = state.tickets.get(visit.id);
  if (number !== member.phone.number) endTickets(member, ticket);
  takeNumber(member, number);
  if (ticket) ticket.phone = undefined;
  return true;
}

// ---- the texted code of a sign-in

on('login-verify-code', 'visitor', ({ visit, data }) => {
  const member = checkPassword(data);
  if (!proved(visit, member, data.code)) refuse('invalid code');
  return loginReply(visit, member, data.remember);
});

on('resend-auth-sms-code', 'visitor', ({ visit, data }) => {
  const member = data.password ? checkPassword(data) : memberOf(ticketOf(visit, 'email'));
  sendCode(visit, 'text', numberFor(visit, member) || refuse('not verified'));
});

// ---- another phone: with the password, or with the mailed code of a recovery

on('send-reset-phone-code', 'visitor', ({ visit, data }) => {
  if (data.password) {
    const member = checkPassword(data);
    if (!isIdentity(visit, member, data)) refuse('identity mismatch');
    const ticket = beginTicket(visit, clean(data.email), member);
    note(ticket, 'identity', true);
    sendCode(visit, 'mail', ticket.email);
    return {};
  }
  const ticket = ticketOf(visit);
  const member = memberOf(ticket);
  if (!passes(ticket, 'email', () => isCode(visit, ticket.email, data.ecode ?? '', { last: true })))
    refuse('invalid code');
  if (!passes(ticket, 'identity', () => isIdentity(visit, member, data))) refuse('identity mismatch');
  ticket.phone = usableNumber(data.phone ?? '', member);
  return {};
});

// ---- a lost password

on('lostpass-start', 'visitor', ({ visit, data }) => {
  begin(visit, data.email);
  return { next: 'emailverify' };
});

function begin(visit: Visit, typed: string): Ticket {
  const email = clean(typed);
  return beginTicket(visit, email, membersByEmail(email)[0]);
}

on('send-password-reset-code', 'visitor', ({ visit, data }) => {
  const running = state.tickets.get(visit.id);
  const same = running?.email === clean(data.email) && running.until > Date.now();
  const ticket = same ? running : begin(visit, data.email);
  const member = ticketMember(ticket);
  if (member)
    sendCode(visit, 'mail', ticket.email, {
      link: `/join/lostpass?emailID=${member.signon.id}&token=${ticket.token}`,
    });
  else sendNoCode(visit, 'mail', ticket.email);
});

/** What the member still has to prove before they can choose a new password. */
function missing({ passed }: Ticket, { notifications, signon }: Member): { twofactor: boolean; full: boolean } {
  return {
    twofactor: notifications.twoFactorAuthentication && !passed.includes('phone'),
    full: signon.full && !passed.includes('identity'),
  };
}

function goOn(ticket: Ticket): RecoveryStep {
  const { twofactor, full } = missing(ticket, memberOf(ticket));
  return { email: ticket.email, token: ticket.token, ...(twofactor && { twofactor }), ...(full && { full }) };
}

on('lostpass-verify-email', 'visitor', ({ visit, data }) => {
  // The answer is the same for every address, so that it doesn't reveal who is a member.
  if (data.noAccess) return { next: 'lostemail' };
  const ticket = ticketOf(visit);
  if (!passes(ticket, 'email', () => isCode(visit, ticket.email, data.ecode ?? '', { last: true })))
    refuse('invalid code');
  return withText(visit, ticket);
});

const tooManyTexted =
  'You have entered an incorrect code from your phone too many times. For your security please try again in 24 hours.';

/** The next step of the recovery. If it is a texted code, the code is sent now. */
function withText(visit: Visit, ticket: Ticket, canAsk = true): RecoveryStep {
  const step = goOn(ticket);
  if (!step.twofactor) return step;
  const number = numberFor(visit, memberOf(ticket));
  // The mailed code, which the member has just entered, was right.
  if (!mayTry(visit, number)) refuse('validation error', { errors: [{ message: tooManyTexted }] });
  sendCode(visit, 'text', number, { canAsk });
  return step;
}

on('lostpass-native-reset', 'visitor', ({ visit, data }) => {
  const ticket = takeTicket(visit, data.token, data.emailId) ?? refuse('invalid link');
  note(ticket, 'email', true);
  // The app opens the link before it shows a screen.
  const { twofactor, full } = withText(visit, ticket, false);
  return { twofactor, fullUser: full, primaryEmail: encipher(visit.fieldKey, ticket.email) };
});

on('lostpass-verify-code', 'visitor', ({ visit, data }) => {
  const ticket = ticketOf(visit, 'email');
  if (!passes(ticket, 'phone', () => proved(visit, memberOf(ticket), data.code))) refuse('invalid code');
  return goOn(ticket);
});

on('lostpass-verify-identity', 'visitor', ({ visit, data }) => {
  const ticket = ticketOf(visit, 'email');
  if (!passes(ticket, 'identity', () => isIdentity(visit, memberOf(ticket), data))) refuse('identity mismatch');
  return goOn(ticket);
});

on('lostpass-update-password', 'visitor', ({ visit, data }) => {
  const ticket = ticketOf(visit, 'email');
  const member = memberOf(ticket);
  const { twofactor, full } = missing(ticket, member);
  if (twofactor || full) refuse('not verified');
  setPassword(member, data.password);
  return { done: true };
});
