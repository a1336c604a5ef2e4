import { refuse } from '../core/errors.ts';
import { type Member, state } from '../state.ts';

/** The number that our texts come from, and to which members text START to receive them again. */
export const ourNumber = '2125550100';

export const digits = (typed: string): string => typed.replace(/\D/g, '').replace(/^1(?=\d{10}$)/, '');

export const isOptedOut = (number: string): boolean => state.optedOut.includes(number);

const othersWith = (number: string, self?: Member): Member[] =>
  state.members.filter((member) => member !== self && member.phone.number === number);

/** The member has proved that the number is theirs. Sign-ups that were only begun with it lose it. */
export function takeNumber(self: Member, number: string): void {
  for (const other of othersWith(number, self))
    if (!other.signon.enhanced) other.phone = { number: '', verified: false };
  self.phone = { number, verified: true };
}

/**
 * Returns the digits of a phone number. Refuses it if this member can't have it, or if it doesn't receive our texts.
 */
export function usableNumber(typed: string, self?: Member): string {
  const number = digits(typed);
  if (!/^[2-9]\d{9}$/.test(number)) refuse('phone invalid');
  if (number === '2125550151')
    refuse('changing blocked', { displayMessage: 'You can change your phone number again in 24 hours.' });
  if (number === '2125550152') refuse('limit exceeded');
  if (othersWith(number, self).some(({ signon }) => signon.enhanced)) refuse('BLOCK_PHONE_NUMBER');
  if (isOptedOut(number)) refuse('USER_OPTED_OUT_OF_SMS', { displayMessage: ourNumber });
  return number;
}
