/*
 * Checks what members type about a merchant and converts web addresses between short text and
 * link. Validate returns an entry only for fields with a problem, so an empty object means that
 * the input can be sent. The functions keep no state and don't change their input.
 */
import type { MerchantInfo } from '../../../../../contract/merchants.ts';
import { stringGetDigits } from '../../../../shared/util/texts';
import { globalName, globalNameMessage } from '../../../../shared/util/validators';

export type MerchantInput = MerchantInfo & { notes: string };
export type MerchantErrors = Partial<Record<keyof MerchantInput, string>>;

/**
 * The scheme is optional, but the host needs a dot, so 'localhost' fails. The path allows few
 * characters, while anything may follow a '?'.
 */
const address = /^(https?:\/\/)?([\w-]+\.)+[\w-]+(\/[\w\-./]*)?(\?.*)?$/i;
const place = /^[^,]+,\s*[a-z]{2}$/i;
const longest_note = 400;

/** Checks the input. All fields are optional. */
export function Validate(input: MerchantInput): MerchantErrors {
  const errors: MerchantErrors = {};
  const { website, phone, mapsUrl, notes, city_state } = input;
  if (website && !address.test(website.trim())) errors.website = 'Please enter a valid website URL.';
  // Counts digits only, so '(518) 555-0110' has 10 and passes. With a leading 1 it has 11 and
  // fails.
  if (phone && ![9, 10].includes(stringGetDigits(phone).length)) errors.phone = 'Please enter a valid phone number.';
  if (mapsUrl && !address.test(mapsUrl.trim())) errors.mapsUrl = 'Please enter a valid Maps URL.';
  if (notes.length > longest_note) errors.notes = `Note cannot be more than ${longest_note} characters`;
  // Comes after the length check on purpose of order: when a note breaks both rules, this message
  // replaces the other.
  if (!globalName.test(notes)) errors.notes = globalNameMessage;
  if (city_state && !place.test(city_state.trim()))
    errors.city_state = "Please enter as 'City, ST' (e.g., 'Los Angeles, CA').";
  return errors;
}

/** A chart needs at least two months. */
export const has_chart = (spending: Readonly<Record<string, number>>): boolean =>
  new Set(Object.keys(spending).map((day) => day.slice(0, 7))).size > 1;

/** The short text of a web address or, with `as_address`, the complete link. Members often leave out "https://". */
export function TextAsLink(typed: string, as_address = false): string {
  const text = typed.trim();
  const bare = text.replace(/^https?:\/\//i, '');
  if (as_address) return bare === text ? `https://${text}` : text;
  return bare.replace(/^www\./i, '').replace(/\/$/, '');
}
