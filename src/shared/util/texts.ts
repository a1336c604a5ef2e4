import { showPhone } from './phone-number';
import { states } from './states';

export const trim = (text: string): string => text.trim();
export const stringGetDigits = (text: string | number): string => String(text).replace(/\D/g, '');

/** "NORMAL" becomes "Normal". */
export const stringCapitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();

/** "(555) 123-4567". A value without ten digits is returned unchanged. */
export function numberToPhone(value: string | number): string {
  const digits = stringGetDigits(value).replace(/^1(?=\d{10}$)/, '');
  return digits.length === 10 ? showPhone(digits) : String(value);
}

/** The full name for "CA"; empty for an unknown code. */
export const getStateName = (code: string): string => states[code.toUpperCase()] ?? '';
