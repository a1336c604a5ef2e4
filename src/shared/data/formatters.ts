export interface AddressRecord {
  addressLine1?: string;
  addressLine2?: string;
  city?: string;
  state?: string;
  zipcode?: string;
}

const joined = (parts: (string | undefined)[], by: string): string => parts.filter(Boolean).join(by);

/** "12 Elm St Apt 4 <br>Austin, TX 78701": markup, unless it is for a single line. */
export function AddressHtmlFormat(address: AddressRecord, singleLine = false): string {
  const { addressLine1, addressLine2, city, state, zipcode } = address;
  const street = joined([addressLine1, addressLine2], ' ');
  const place = joined([city, joined([state, zipcode], ' ')], ', ');
  return joined([street, place], singleLine ? ', ' : ' <br>');
}

const digits = (text: string, most: number): string => text.replace(/\D/g, '').slice(0, most);

// The next functions run at each keystroke, so they also format incomplete numbers.

/** "4242-4242-4". */
export const FormatCreditCard = (text: string): string => joined(digits(text, 16).match(/.{1,4}/g) ?? [], '-');

/** "(555) 123-4". */
export function FormatPhoneNumber(text: string): string {
  const [, area = '', first = '', last = ''] = /^(\d{0,3})(\d{0,3})(\d*)$/.exec(digits(text, 10)) ?? [];
  if (!first) return area && `(${area}`;
  return `(${area}) ${joined([first, last], '-')}`;
}

/** "NY-12578AD60F8": the letters of the state or country are set apart. */
export const FormatLicensePlate = (text: string): string =>
  text
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .replace(/^([A-Z]{2})(?=.)/, '$1-');
