/*
 * Lets members change their password, their addresses and the snapshot mail, and see where they
 * signed in. The main address is self.email, with self.unconfirmed as its state, while further
 * ones are in self.moreEmails with a state of their own. Handlers that change addresses make their
 * checks first, so a refusal leaves the account as it was. Mailed links are keys in
 * state.emailKeys, which activate-user-token looks up.
 */
import { randomUUID } from 'node:crypto';
import { encipher } from '../../contract/cipher.ts';
import type { EmailRecord } from '../../contract/settings.ts';
import { countMessage, isCode, send } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { isPassword } from '../core/vault.ts';
import { confirmEmail, emailsOf, isTaken } from '../people/members.ts';
import { checkOwnPassword, setPassword } from '../people/passwords.ts';
import { mailTasks } from '../credit/programme.ts';
import { on } from '../calls/registry.ts';
import { endTickets } from '../people/tickets.ts';
import { type Member, state, type Visit } from '../state.ts';

on('update-password', 'self', ({ self, visit, data: { CurrentPassword, NewPassword } }) => {
  // The current password is checked first, so the comparison with the new one is only made for
  // somebody who knows it.
  checkOwnPassword(visit, CurrentPassword, 'PASSWORDS_DO_NOT_MATCH');
  if (isPassword(NewPassword, self.password)) refuse('PASSWORDS_SAME');
  setPassword(self, NewPassword, visit);
});

on('confirm-password', 'self', ({ visit, data: { password } }) => {
  checkOwnPassword(visit, password, 'invalid password');
});

on('get_snapshot_flag', 'self', ({ self }) => ({ status: self.snapshot }));

on('update_snapshot', 'self', ({ self, data: { flag } }) => {
  self.snapshot = flag;
  // Switching the mail off also drops what was stored for it. mailTasks runs in both cases, after
  // the flag has its new value.
  if (!flag) self.programme.mail = null;
  mailTasks(self);
  return { status: flag };
});

// ---- addresses

const clean = (email: string): string => email.trim().toLowerCase();

/**
 * Finds an address among the member's own, ignoring case and outer spaces in the input, and
 * refuses any other.
 */
function ownEmail(self: Member, email: string): EmailRecord {
  return emailsOf(self).find(({ value }) => value === clean(email)) ?? refuse('email not found');
}

/**
 * Returns the cleaned address. The member's own addresses are checked separately from isTaken, so
 * that none is entered twice.
 */
function unusedEmail(self: Member, email: string): string {
  const value = clean(email);
  if (isTaken(value, self) || emailsOf(self).some((email) => email.value === value)) refuse('email used');
  return value;
}

function mailLink(visit: Visit, { privateId }: Member, email: string): void {
  // Counted first: if this refuses, no key is stored and nothing is sent.
  countMessage(visit, 'mail');
  const key = randomUUID();
  state.emailKeys.set(key, { email, member: privateId });
  send('mail', email, 'Please confirm this address:', `/credit-report?confirm-email-key=${key}`);
}

on('activate-user-token', 'self', ({ self, data: { key } }) => {
  // An unknown key leaves member undefined, so the test below fails.
  const { email = '', member } = state.emailKeys.get(key) ?? {};
  // The link must belong to this member, and the address must still be in their list. A link to an
  // address that was changed or removed since then no longer works.
  const has_it = member === self.privateId && emailsOf(self).some(({ value }) => value === email);
  // Meanwhile, somebody else may have confirmed it.
  if (!has_it || isTaken(email, self)) refuse('This link is no longer valid.');
  confirmEmail(self, email);
});

on('resend-email-verify', 'self', ({ self, visit, data }) => {
  const { value, confirmed } = ownEmail(self, data.Email);
  if (confirmed) refuse('email confirmed');
  mailLink(visit, self, value);
});

on('add-user-email', 'self', ({ self, visit, data: { Email, Token, Password } }) => {
  const value = unusedEmail(self, Email);
  checkOwnPassword(visit, Password, 'invalid password');
  // The code was sent to the new address, so it proves that the member can read mail there, and no
  // link is needed.
  if (!isCode(visit, value, Token, { last: true })) refuse('invalid code');
  // confirmEmail is called for an address that is already in the list, so it is added as
  // unconfirmed first.
  self.moreEmails.push({ value, confirmed: false });
  confirmEmail(self, value);
  return { emails: emailsOf(self) };
});

on('update-user-email', 'self', ({ self, visit, data: { Email, PreviousEmail, Password } }) => {
  const before = ownEmail(self, PreviousEmail);
  if (!before.editable) refuse('email confirmed');
  const value = unusedEmail(self, Email);
  checkOwnPassword(visit, Password, 'invalid password');
  // This can be refused, and then nothing may have changed yet.
  mailLink(visit, self, value);
  // The old address is either the main one or in the list, so only one of these two steps changes
  // anything.
  if (before.primary) self.email = value;
  self.moreEmails = self.moreEmails.map((email) =>
    email.value === before.value ? { value, confirmed: false } : email,
  );
  // If the confirmed main address A becomes B, then B is the main one but unconfirmed, and A moves
  // to the list as confirmed. An old address that was never confirmed is dropped.
  if (before.primary && before.confirmed) {
    self.unconfirmed = true;
    // It opens the account until the new one, which may be mistyped, is confirmed.
    self.moreEmails.push({ value: before.value, confirmed: true });
  }
  endTickets(self);
  return { emails: emailsOf(self) };
});

on('remove-user-email', 'self', ({ self, visit, data: { Email, Password } }) => {
  const { value, primary } = ownEmail(self, Email);
  // The first confirmed address in the list takes over when the main one is removed. Without such
  // an heir, the main one has to stay.
  const heir = self.moreEmails.find(({ confirmed }) => confirmed);
  if (primary && !heir) refuse('last confirmed email');
  checkOwnPassword(visit, Password, 'invalid password');
  if (primary && heir) {
    self.email = heir.value;
    // The heir is confirmed, so a flag left from the removed address would be wrong.
    delete self.unconfirmed;
  }
  // Besides the removed address, this takes out the heir, which would otherwise be both the main
  // address and in the list.
  self.moreEmails = self.moreEmails.filter((email) => email.value !== value && email.value !== self.email);
  endTickets(self);
  return { emails: emailsOf(self) };
});

on('make-primary-user-email', 'self', ({ self, data }) => {
  const { value, confirmed, primary } = ownEmail(self, data.Request.Email);
  if (!confirmed) refuse('email not confirmed');
  if (!primary) {
    // The two addresses swap places. The former main one takes its state along, since the flag on
    // the member is about to be cleared for the new one.
    const former = { value: self.email, confirmed: !self.unconfirmed };
    self.moreEmails = self.moreEmails.map((email) => (email.value === value ? former : email));
    self.email = value;
    delete self.unconfirmed;
  }
  return { emails: emailsOf(self) };
});

// ---- where the account was signed in to

on('get_sign_in_device', 'self', ({ self, visit }) => ({
  events: self.signIns.map(({ session, ...record }) => {
    // The session id is split off from the record, so the answer only says whether it is the
    // current one. City and state are enciphered with this visit's key, unless they are empty.
    const current = session === visit.session?.id;
    return {
      ...record,
      deviceType: current ? 'This device' : record.deviceType,
      city: record.city && encipher(visit.fieldKey, record.city),
      stateCode: record.stateCode && encipher(visit.fieldKey, record.stateCode),
      current,
    };
  }),
}));
