/*
 * Looks after a member's phone number and the notification settings that depend on it. A new
 * number passes `usableNumber`, then a code that was sent to it, and then `setPhone` stores it.
 * The settings call can remove the number but not replace it. Numbers in the answers are
 * enciphered with the field key of the visit.
 */
import { encipher } from '../../contract/cipher.ts';
import type { NotificationSettings } from '../../contract/settings.ts';
import { isCode, sendCode } from '../people/codes.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { followScoreUpdates } from '../people/mails.ts';
import { digits, isOptedOut, ourNumber, takeNumber, usableNumber } from '../people/phones.ts';
import { checkOwnPassword } from '../people/passwords.ts';
import { on } from '../calls/registry.ts';
import type { Member, Visit } from '../state.ts';
import { endTickets } from '../people/tickets.ts';
import { goOn } from './joining.ts';
import { textRecoveryCode } from './recovery-identity.ts';

/** Replaces the number, or removes it. Its texts don't help to get into the account any more. */
function setPhone(member: Member, number: string): void {
  if (number) takeNumber(member, number);
  else member.phone = { number, verified: false };
  endTickets(member);
}

on('get-user-info', 'self', ({ self: { phone, signon }, visit }) => ({
  ...(phone.number && { phoneNumber: encipher(visit.fieldKey, phone.number) }),
  phoneNumberVerified: phone.verified,
  phoneNumberVerificationRequired: !signon.full,
}));

on('phone_send_verify_code', 'visitor', ({ visit, self, data }) => {
  if (data.needsHelpFlow) {
    textRecoveryCode(visit, data.number);
    return;
  }
  // The call is open to visitors because of the help flow, so the need to be signed in is checked
  // here.
  if (!self) throw new HttpError(401);
  sendCode(visit, 'text', usableNumber(data.number, self));
});

on(
  'verify-phone-code',
  {
    by: 'self',
    // Otherwise, anybody who picks up an unlocked phone could replace the number. Adding the first number is harmless.
    fresh: ({ self: { phone }, data }) =>
      data.phoneVerificationToken === undefined && phone.verified && digits(data.phone ?? '') !== phone.number,
  },
  ({ self, visit, data }) => {
    // Before an email address is changed, the code confirms the current phone number. Otherwise, it confirms a new
    // one.
    const changes_email = data.phoneVerificationToken !== undefined;
    // A code belongs to the number that it was sent to, so the right number has to be picked
    // before the check.
    const number = changes_email ? self.phone.number : usableNumber(data.phone ?? '', self);
    // A wrong code leads back to the same step instead of being refused.
    if (!isCode(visit, number, data.phoneVerificationToken ?? data.code ?? '')) return { next: 'phoneverify' };
    if (changes_email) return {};
    setPhone(self, number);
    // Members with a full account are done, while the others go on with the sign-up.
    return self.signon.full ? {} : goOn(self, 'phone', 'ssn');
  },
);

on('update-phone', 'self', ({ self, visit, data: { phone, password, code } }) => {
  checkOwnPassword(visit, password ?? '', 'invalid password');
  // The password is enough to remove the number.
  if (!phone) return;
  const number = usableNumber(phone, self);
  // Without a code, the call has checked the password and the number and changes nothing.
  if (code === undefined) return;
  if (!isCode(visit, number, code)) refuse('invalid code');
  setPhone(self, number);
});

const notifications = ({ phone, notifications }: Member, visit: Visit): NotificationSettings => ({
  ...notifications,
  phoneNumber: phone.number && encipher(visit.fieldKey, phone.number),
});

on('get-user-notifications', 'owner', ({ member, visit }) => notifications(member, visit));

on(
  'update-notification-info',
  {
    by: 'owner',
    // Giving up protection needs a fresh sign-in: turning the second factor off, or removing a
    // verified number. The comparison with false matters, as a setting that isn't sent is
    // undefined and stays unchanged.
    fresh: ({ member: { phone, notifications }, data: { Request: changes } }) =>
      (notifications.twoFactorAuthentication && changes.twoFactorAuthentication === false) ||
      (phone.verified && changes.phoneNumber === ''),
  },
  ({ member, visit, data: { Request } }) => {
    // The number is kept apart so that `Object.assign` doesn't copy it into the notification
    // settings.
    const { phoneNumber, ...changes } = Request;
    if (phoneNumber && phoneNumber !== member.phone.number) refuse('REQUIRE_VERIFICATION');
    // The number is removed before the phone is read below, so a request that also turns on a
    // setting with texts is refused.
    if (phoneNumber === '') setPhone(member, '');
    const { number, verified, invalid } = member.phone;
    const needs_texts = changes.twoFactorAuthentication || changes.enhancedSecurity;
    if (needs_texts && (!verified || invalid)) refuse('REQUIRE_VERIFICATION');
    if (changes.enhancedSecurity && isOptedOut(number)) refuse('USER_OPTED_OUT_OF_SMS', { displayMessage: ourNumber });
    Object.assign(member.notifications, changes);
    // Both settings need texts, so they are turned off together with the number.
    if (!number) Object.assign(member.notifications, { twoFactorAuthentication: false, enhancedSecurity: false });
    // Turning a score update off has to be followed as well, so the presence of the setting counts
    // and not its value.
    if ('creditScoreUpdateNotification' in changes || 'creditScoreUpdateNotificationEmail' in changes)
      followScoreUpdates(member);
    return notifications(member, visit);
  },
);
