import { randomUUID } from 'node:crypto';
import { now } from '../core/clock.ts';
import { isCode, send, sendCode, sendNoCode } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { confirmEmail, emailsOf, isTaken, membersByEmail } from '../people/members.ts';
import { on } from '../calls/registry.ts';
import { type Member, type Session, state, type Ticket, type Visit } from '../state.ts';
import { beginTicket, endTickets, note, passes, ticketMember, ticketOf } from '../people/tickets.ts';
import { recordProof } from '../people/visits.ts';
import { goOn } from './joining.ts';

const digits = (typed = ''): string => typed.replace(/\D/g, '');

// ---- a lost address: the phone comes first

/**
 * Begins the recovery for people who only remember their phone number. The answer doesn't reveal whether the number
 * belongs to an account.
 */
export function textRecoveryCode(visit: Visit, typed: string): void {
  const number = digits(typed);
  const member = state.members.find(({ phone }) => phone.verified && phone.number === number);
  beginTicket(visit, '', member);
  if (member) sendCode(visit, 'text', number);
  else sendNoCode(visit, 'text', number);
}

on('verify-reset-phone', 'visitor', ({ visit, data }) => {
  if (data.changeNumber) {
    ticketOf(visit, 'email');
    return { next: 'resetphone' };
  }
  const ticket = ticketOf(visit);
  const number = digits(data.phone);
  const known = ticketMember(ticket)?.phone.number === number;
  if (!passes(ticket, 'phone', () => isCode(visit, number, data.pcode ?? '', { last: true }) && known))
    refuse('invalid code');
  return { next: 'verify-identity', data: { recoveryFlowData: { phone: number } } };
});

// ---- the check of an identity document

/** The recovery in this visit. Before the identity document is checked, the phone or the address must be confirmed. */
function begunTicket(visit: Visit): Ticket {
  const ticket = ticketOf(visit);
  return ticket.passed.length ? ticket : refuse('not verified');
}

/** The session or recovery that asks for the check. Its result counts nowhere else. */
const askerOf = (visit: Visit, self?: Member): Session | Ticket =>
  self && visit.session ? visit.session : begunTicket(visit);

on('get-identity-inquiry', 'visitor', ({ visit, self }) => {
  const inquiryId = `inq_${randomUUID()}`;
  askerOf(visit, self).inquiry = { id: inquiryId, outcome: 'created' };
  return { inquiryId };
});

on('update-verification-status', 'visitor', ({ visit, self }) => {
  const ticket = self ? null : begunTicket(visit);
  const asker = askerOf(visit, self);
  const inquiry = asker.inquiry?.outcome ?? 'created';
  if (inquiry === 'created') return {};
  // The result of a check can only be used once.
  delete asker.inquiry;
  if (!ticket) {
    if (inquiry === 'failed') return { next: 'notice::identity_failed' };
    recordProof(visit);
    return {};
  }
  if (inquiry === 'failed' && ticket.wrong >= 4) return { next: 'notice::identity_blocked' };
  note(ticket, 'identity', inquiry === 'completed');
  if (inquiry === 'failed') return { next: 'notice::identity_failed' };
  return { next: ticket.passed.includes('phone') ? '/join/emailchange' : '/join/resetphone' };
});

const mostLinks = 5;
const period = 60 * 60_000;

on('quillpass_send_verify_id_sms', 'visitor', ({ visit, self, data }) => {
  // Only links to these two pages are sent, and only to the member whose account it is. Otherwise, this call could be
  // used to send any link to anybody.
  const { pathname = '', search = '' } = URL.parse(data.url, 'http://service') ?? {};
  const ticket = self ? null : begunTicket(visit);
  const page = ticket ? '/join/lostpass' : '/join/login';
  if (pathname !== page || (ticket && search !== '?ar=1')) refuse('invalid link');

  const known = self ?? (ticket && ticketMember(ticket)) ?? refuse('not verified');
  const by_mail = ticket ? !ticket.passed.includes('phone') : !known.phone.number;
  const to = by_mail ? (ticket?.email ?? known.email) : known.phone.number;
  if (data.phone !== undefined && digits(data.phone) !== known.phone.number) refuse('not verified');
  if (data.email !== undefined && !membersByEmail(data.email).includes(known)) refuse('not verified');

  const sent = state.outbox.filter((message) => message.to === to && message.link === page + search);
  if (sent.filter(({ at }) => at > now().getTime() - period).length >= mostLinks) refuse('limit exceeded');
  send(by_mail ? 'mail' : 'text', to, 'Continue on your phone to confirm your identity:', page + search);
});

// ---- another address

on(
  'email-change',
  {
    by: 'visitor',
    // During sign-up, an address that isn't confirmed yet can still be corrected.
    fresh: ({ self }) => Boolean(self && emailsOf(self).some(({ primary, confirmed }) => primary && confirmed)),
  },
  ({ visit, self, data }) => {
    const ticket = self ? null : ticketOf(visit, 'phone', 'identity');
    const member = self ?? (ticket && ticketMember(ticket)) ?? refuse('not verified');
    // Members have to confirm their phone first. During sign-up, the address can still be corrected without it.
    if (self?.signon.full && !isCode(visit, self.phone.number, data.phoneVerificationToken ?? ''))
      refuse('not verified');

    const email = data.email.trim().toLowerCase();
    if (!isCode(visit, email, data.token, { last: true })) refuse('invalid code');
    if (isTaken(email, member))
      refuse('validation error', { errors: [{ parameterName: 'Email', message: 'This address is already in use.' }] });

    member.moreEmails = emailsOf(member).filter(({ primary, value }) => !primary && value !== email);
    member.email = email;
    confirmEmail(member, email);
    endTickets(member);
    if (ticket) {
      return { next: 'lostpass', data: { email, done: true } };
    }
    return member.signon.full ? {} : goOn(member, 'emailverify', 'name');
  },
);
