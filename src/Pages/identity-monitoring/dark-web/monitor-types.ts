/*
 * Holds the rules for each type of monitored item: how it is named, how its input is formatted and
 * limited, and what counts as a complete value. Names and input rules are looked up in tables
 * keyed by `MonitorType`. `itemProblem` builds on both the names and the checks to word a message
 * for the member. `fieldsFor` serves the way out, turning local values into the fields of a
 * request.
 */
import type { MonitoredFields, MonitorType } from '../../../../contract/monitoring.ts';
import { FormatCreditCard, FormatLicensePlate, FormatPhoneNumber } from '../../../shared/data/formatters';
import { isPhoneNumber, phoneDigits } from '../../../shared/util/phone-number';
import { Validators } from '../../../shared/util/validators';

interface TypeNames {
  /** The name in headings, and the name within a sentence. */
  title: string;
  /**
   * Not simply the title in lower case: "ID" keeps its capitals, and "Credit Card Number" becomes
   * "credit card".
   */
  lower: string;
}

/**
 * `Record` demands an entry for each type, so a new `MonitorType` won't compile until it is named
 * here. `ssn` has names although `monitor_types` doesn't offer it.
 */
const names: Record<MonitorType, TypeNames> = {
  email: { title: 'Email Address', lower: 'email' },
  phone: { title: 'Phone Number', lower: 'phone number' },
  credit_card: { title: 'Credit Card Number', lower: 'credit card' },
  id: { title: 'ID', lower: 'ID' },
  drivers_license: { title: "Driver's License", lower: "driver's license" },
  bank_account: { title: 'Bank Account Number', lower: 'bank account' },
  password: { title: 'Password', lower: 'password' },
  passport: { title: 'Passport', lower: 'passport' },
  ssn: { title: 'Social Security Number', lower: 'social security number' },
};
export const nameOf = (type: MonitorType): TypeNames => names[type];

/** The types in the order in which they are offered. */
export const monitor_types: { name: string; value: MonitorType }[] = [
  { name: 'Email', value: 'email' },
  { name: 'Phone Number', value: 'phone' },
  { name: 'Credit Card', value: 'credit_card' },
  { name: 'ID', value: 'id' },
  { name: 'Driver’s License', value: 'drivers_license' },
  { name: 'Bank Account', value: 'bank_account' },
  { name: 'Password', value: 'password' },
  { name: 'Passport', value: 'passport' },
];

interface InputRule {
  format?: (text: string) => string;
  placeholder: string;
  /**
   * Counts the formatted text with its punctuation: "(212) 555-0142" takes 14 characters for 10
   * digits.
   */
  maxlength: number;
}
const plain: InputRule = { placeholder: '', maxlength: 100 };
const license: InputRule = { format: FormatLicensePlate, placeholder: 'NY-12578AD60F8', maxlength: 100 };
const rules: Partial<Record<MonitorType, InputRule>> = {
  phone: { format: FormatPhoneNumber, placeholder: '(XXX) XXX-XXXX', maxlength: 14 },
  credit_card: { format: FormatCreditCard, placeholder: 'XXXX-XXXX-XXXX-XXXX', maxlength: 19 },
  id: license,
  drivers_license: license,
  passport: { ...license, placeholder: 'US-12345678' },
};
/**
 * Email addresses, bank accounts, passwords and `ssn` have no rule of their own and get `plain`.
 */
export const inputRule = (type: MonitorType): InputRule => rules[type] ?? plain;

/** Before we monitor an email address or a phone number, the member has to prove that it is theirs. */
export const needsCode = (type: MonitorType): boolean => type === 'email' || type === 'phone';

/** The last digit of a card number follows from the others, so most typing errors can be noticed. */
function isCardNumber(typed: string): boolean {
  // The Luhn check: each entry is the digit doubled, less 9 if that exceeds 9. So 7 becomes 14 and
  // then 5.
  const doubled = [0, 2, 4, 6, 8, 1, 3, 5, 7, 9];
  // Reversed, so that the last digit has place 0 and doubling starts at its neighbour, whether
  // there are 15 or 16 digits.
  const digits = [...typed.replace(/\D/g, '')].map(Number).reverse();
  // For 4111-1111-1111-1111 the even places give 8 and the odd ones 7 × 2 + 8 = 22. The sum of 30
  // is divisible by 10, so the number passes.
  return digits.reduce((sum, digit, place) => sum + (place % 2 ? (doubled[digit] ?? 0) : digit), 0) % 10 === 0;
}

export function itemProblem(type: MonitorType, item: string): string {
  const { title, lower } = nameOf(type);
  if (!item.trim()) return `Please enter your ${lower}.`;
  // A card needs at least 15 digits, a password only has to be there, and types without a check of
  // their own need four characters after trimming.
  const right =
    type === 'email'
      ? Validators.email.test(item.trim())
      : type === 'phone'
        ? isPhoneNumber(phoneDigits(item))
        : type === 'credit_card'
          ? item.replace(/\D/g, '').length >= 15
          : type === 'password' || item.trim().length >= 4;
  // A bank account gives "your full bank account number", a passport just "your full passport".
  if (!right) return `Please enter your full ${title.endsWith(' Number') ? title.toLowerCase() : lower}.`;
  // The length has to be tested before this, because a text without digits sums to 0 and would
  // pass.
  return type === 'credit_card' && !isCardNumber(item) ? 'No card has this number. Please check the digits.' : '';
}

/** The service's names for the fields of a request, with our names for them. */
export const typeCastingServerToLocal = {
  emails: 'email',
  phones: 'phone',
  creditCards: 'credit_card',
  ids: 'id',
  driversLicenses: 'drivers_license',
  bankAccounts: 'bank_account',
  passwords: 'password',
  passports: 'passport',
  ssns: 'ssn',
  addedEmail: 'added_email',
  removedEmail: 'removed_email',
  addedPhone: 'added_phone',
  removedPhone: 'removed_phone',
} as const satisfies Record<keyof MonitoredFields, string>;

type LocalKey = (typeof typeCastingServerToLocal)[keyof MonitoredFields];

/** Translates our names to the service's, and encodes the values. */
export function fieldsFor(values: Partial<Record<LocalKey, unknown>>): MonitoredFields {
  // A key that wasn't given is left out. An empty list still goes out, as "[]", which is what
  // removing the last item of a type relies on.
  const fields = Object.entries(typeCastingServerToLocal).flatMap(([field, key]) => {
    const value = values[key];
    return value === undefined ? [] : [[field, typeof value === 'string' ? value : JSON.stringify(value)]];
  });
  return Object.fromEntries(fields) as MonitoredFields;
}
