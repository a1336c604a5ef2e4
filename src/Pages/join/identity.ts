import type { IdentityData } from '../../../contract/joining.ts';
import { states } from '../../shared/util/states';
import { Validators } from '../../shared/util/validators';

/** What the member enters to verify their identity again. After a move, the second address is the one that counts. */
export interface IdentityInput {
  first_name: string;
  last_name: string;
  /** Month, day and year, separated by slashes. */
  birthday: string;
  ssn1: string;
  street: string;
  aptno: string;
  city: string;
  zip: string;
  state: string;
  moved: boolean;
  street2: string;
  aptno2: string;
  city2: string;
  zip2: string;
  state2: string;
}

export const emptyIdentity: IdentityInput = {
  first_name: '',
  last_name: '',
  birthday: '',
  ssn1: '',
  street: '',
  aptno: '',
  city: '',
  zip: '',
  state: '',
  moved: false,
  street2: '',
  aptno2: '',
  city2: '',
  zip2: '',
  state2: '',
};

export interface Bypass {
  ss_error_bypass?: boolean;
  addr_bypass?: boolean;
}

/** The two letters of a state, whether the member typed those or its name. */
export function stateCode(typed: string): string {
  const name = typed.trim().toUpperCase();
  return Object.keys(states).find((code) => states[code]?.toUpperCase() === name) ?? name;
}

/** The first five digits, which are all that the bureau needs. */
export const zipCode = (typed: string): string => typed.trim().replace(/^(\d{5})[ -]?\d{4}$/, '$1');

/** The request of the screens that ask for these details again. Empty fields are left out. */
export function identityParams(typed: IdentityInput, { ss_error_bypass, addr_bypass }: Bypass, bb = ''): IdentityData {
  const { moved } = typed;
  const aptno = moved ? typed.aptno2 : typed.aptno;
  return {
    first_name: typed.first_name,
    last_name: typed.last_name,
    birthday: typed.birthday.replaceAll('/', ''),
    ssn: typed.ssn1,
    street: (moved ? typed.street2 : typed.street).toUpperCase(),
    // The service expects the second city exactly as it was typed.
    city: moved ? typed.city2 : typed.city.toUpperCase(),
    state: stateCode(moved ? typed.state2 : typed.state),
    zip: zipCode(moved ? typed.zip2 : typed.zip),
    ...(aptno && { aptno }),
    ...(bb && { bb }),
    ...(ss_error_bypass && { ns: true }),
    ...(addr_bypass && { addrbypass: true }),
  };
}

const zip = /^\d{5}$/;

const address: Record<string, { pattern: RegExp; empty: string; invalid: string }> = {
  street: {
    pattern: Validators.street,
    empty: 'Please enter a street address',
    invalid: 'Please enter the street address with letters, digits and the signs , . # - only',
  },
  zip: { pattern: zip, empty: 'Please enter a zip code', invalid: 'Please enter your 5 digit zip code' },
  state: { pattern: Validators.state, empty: 'Please enter a state', invalid: 'Please enter a correct state' },
  city: { pattern: Validators.city, empty: 'Please enter a city', invalid: 'Please enter the city with letters only' },
};

/** The error in a part of an address. The caller can replace the default messages. */
export function validateAddress(
  value: string,
  field: string,
  custom_empty?: string,
  custom_invalid?: string,
): { error: boolean; message: string } {
  const rule = address[field];
  const typed = field === 'state' ? stateCode(value) : field === 'zip' ? zipCode(value) : value.trim();
  if (!rule || (typed && rule.pattern.test(typed))) return { error: false, message: '' };
  return { error: true, message: typed ? (custom_invalid ?? rule.invalid) : (custom_empty ?? rule.empty) };
}
