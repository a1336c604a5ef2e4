import { refuse } from '../core/errors.ts';
import { type Member, state } from '../state.ts';

/** The number that our texts come from, and to which members text START to receive them again. */
export const ourNumber = '2125550100';

export const digits = (typed: string): string => typed.replace(/\D/g, '').replace(/^1(?=\d{10}$)/, '');

export const isOptedOut = (number: string): boolean => state.optedOut.includes(number);

/**
 * Returns the digits of a phone number. Refuses it if this member can't have it, or if it doesn't receive our texts.
 */
export function usableNumber(typed: string, self?: Member): string {
  const number = digits(typed);
  if (!/^[2-9]\d{9}$/.test(number)) refuse('phone invalid');
  if (number === '2125550151')
    refuse('changing blocked', { displayMessage: 'You can change your phone number again in 24 hours.' });
  if (number === '2125550152') refuse('limit exceeded');
  if (state.members.some((member) => member !== self && member.phone.number === number)) refuse('BLOCK_PHONE_NUMBER');
  if (isOptedOut(number)) refuse('USER_OPTED_OUT_OF_SMS', { displayMessage: ourNumber });
  return number;
}
