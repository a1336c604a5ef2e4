import { randomUUID } from 'node:crypto';
import { encipher } from '../../contract/cipher.ts';
import type { EmailRecord, SignInRecord } from '../../contract/settings.ts';
import { now } from '../core/clock.ts';
import { countMessage, isCode, send } from '../core/codes.ts';
import { refuse } from '../core/errors.ts';
import { confirmEmail, emailsOf, memberByEmail, memberSince } from '../people/members.ts';
import { checkOwnPassword } from '../people/passwords.ts';
import { mailTasks } from '../credit/programme.ts';
import { on } from '../core/registry.ts';
import { type Member, state, type Visit } from '../core/state.ts';
import { endOtherSessions } from '../core/visits.ts';

const self = { by: 'self', plan: 'basic' } as const;

on(
  'update-password',
  ({ self, visit, data: { CurrentPassword, NewPassword, Captcha } }) => {
    checkOwnPassword(visit, CurrentPassword, Captcha, 'PASSWORDS_DO_NOT_MATCH');
    if (NewPassword === self.password) refuse('PASSWORDS_SAME');
    if (NewPassword.length < 8) refuse('password too short');
    self.password = NewPassword;
    endOtherSessions(self, visit);
    return {};
  },
  self,
);

on(
  'confirm-password',
  ({ visit, data: { password, captcha } }) => {
    checkOwnPassword(visit, password, captcha, 'invalid password');
    return {};
  },
  self,
);

on('get_snapshot_flag', ({ self }) => ({ status: self.snapshot }), self);

on(
  'update_snapshot',
  ({ self, data: { flag } }) => {
    self.snapshot = flag;
    mailTasks(self, flag);
    return { status: flag };
  },
  self,
);

// ---- addresses

const clean = (email: string): string => email.trim().toLowerCase();

function ownEmail(self: Member, email: string): EmailRecord {
  return emailsOf(self).find(({ value }) => value === clean(email)) ?? refuse('email not found');
}

function unusedEmail(self: Member, email: string): string {
  const value = clean(email);
  if (memberByEmail(value) || emailsOf(self).some((email) => email.value === value)) refuse('email used');
  return value;
}

function mailLink(visit: Visit, email: string): void {
  countMessage(visit, 'mail');
  const key = randomUUID();
  state.emailKeys.set(key, email);
  send('mail', email, 'Please confirm this address:', `/credit-report?confirm-email-key=${key}`);
}

on(
  'activate-user-token',
  ({ self, data: { key } }) => {
    const email = emailsOf(self).find(({ value }) => value === state.emailKeys.get(key));
    if (!email) refuse('This link is no longer valid.');
    confirmEmail(email.value);
    return {};
  },
  self,
);

on(
  'resend-email-verify',
  ({ self, visit, data }) => {
    const { value, confirmed } = ownEmail(self, data.Email);
    if (confirmed) refuse('email confirmed');
    mailLink(visit, value);
    return {};
  },
  self,
);

on(
  'add-user-email',
  ({ self, visit, data: { Email, Token, Password, Captcha } }) => {
    const value = unusedEmail(self, Email);
    checkOwnPassword(visit, Password, Captcha, 'invalid password');
    if (!isCode(visit, value, Token, { last: true })) refuse('invalid code');
    self.moreEmails.push({ value, confirmed: true });
    return { emails: emailsOf(self) };
  },
  self,
);

on(
  'update-user-email',
  ({ self, visit, data: { Email, PreviousEmail, Password, Captcha } }) => {
    const before = ownEmail(self, PreviousEmail);
    if (!before.editable) refuse('email confirmed');
    const value = unusedEmail(self, Email);
    checkOwnPassword(visit, Password, Captcha, 'invalid password');
    if (before.primary) self.email = value;
    if (before.primary && before.confirmed) self.unconfirmed = true;
    self.bounced = self.bounced?.filter((address) => address !== before.value);
    self.moreEmails = self.moreEmails.map((email) =>
      email.value === before.value ? { value, confirmed: false } : email,
    );
    mailLink(visit, value);
    return { emails: emailsOf(self) };
  },
  self,
);

on(
  'remove-user-email',
  ({ self, visit, data: { Email, Password, Captcha } }) => {
    const { value, primary } = ownEmail(self, Email);
    const heir = self.moreEmails.find(({ confirmed }) => confirmed);
    if (primary && !heir) refuse('last confirmed email');
    checkOwnPassword(visit, Password, Captcha, 'invalid password');
    if (primary && heir) {
      self.email = heir.value;
      delete self.unconfirmed;
    }
    self.moreEmails = self.moreEmails.filter((email) => email.value !== value && email.value !== self.email);
    return { emails: emailsOf(self) };
  },
  self,
);

on(
  'make-primary-user-email',
  ({ self, data }) => {
    const { value, confirmed, primary } = ownEmail(self, data.Request.Email);
    if (!confirmed) refuse('email not confirmed');
    if (!primary) {
      const former = { value: self.email, confirmed: !self.unconfirmed };
      self.moreEmails = self.moreEmails.map((email) => (email.value === value ? former : email));
      self.email = value;
      delete self.unconfirmed;
    }
    return { emails: emailsOf(self) };
  },
  self,
);

// ---- where the account was signed in to

const hour = 3_600_000;

const device = (differs: Partial<SignInRecord>): SignInRecord => ({
  version: 2,
  deviceType: 'Computer',
  isTablet: false,
  isMobile: false,
  city: 'Albany',
  stateCode: 'NY',
  country: 'United States',
  browser: 'Chrome',
  platform: 'Windows',
  platformVersion: '11',
  creationTimestamp: 0,
  current: false,
  ip: '203.0.113.24',
  ...differs,
});

const signIns = (member: Member): [hours_ago: number, record: SignInRecord][] =>
  allSignIns().filter(([hours]) => hours === 0 || now().getTime() - hours * hour >= Date.parse(memberSince(member)));

const allSignIns = (): ReturnType<typeof signIns> => [
  [0, device({ deviceType: 'This device', isMobile: true, browser: 'Quillfin', platform: 'Android', current: true })],
  [15, device({ browser: 'Firefox', platform: 'macOS', platformVersion: 'Unknown' })],
  [74, device({ deviceType: 'Tablet', isTablet: true, browser: 'Safari', platform: 'iPadOS', city: 'New York' })],
  [420, device({ city: '', stateCode: '', ip: '198.51.100.7', browser: 'Edge', platformVersion: '10' })],
];

on(
  'get_sign_in_device',
  ({ self, visit }) => ({
    events: signIns(self).map(([hours, record]) => ({
      ...record,
      city: record.city && encipher(visit.fieldKey, record.city),
      stateCode: record.stateCode && encipher(visit.fieldKey, record.stateCode),
      creationTimestamp: now().getTime() - hours * hour,
    })),
  }),
  self,
);
