let counter = Math.floor(Math.random() * 123_456_789);

const hex = (value: number, length: number): string => value.toString(16).padStart(length, '0').slice(-length);

/**
 * An id that no other call returns: the second, then a counter. As a "stamp" in an address, it prevents cached answers.
 */
export function uniqid(prefix = '', more_entropy = false): string {
  counter += 1;
  const more = more_entropy ? (Math.random() * 10).toFixed(8) : '';
  return prefix + hex(Math.floor(Date.now() / 1000), 8) + hex(counter, 5) + more;
}

/** A version-4 UUID whose last group carries the account's id. */
export function generateUUIDV4(account_id: string | number): string {
  const account = String(account_id).slice(0, 12).padStart(12, '0');
  const bytes = crypto.getRandomValues(new Uint8Array(10));
  const digits = [...bytes].map((byte) => hex(byte, 2));
  digits[6] = `4${digits[6]?.charAt(1)}`; // the version
  digits[8] = hex(((bytes[8] ?? 0) & 0x3f) | 0x80, 2); // the variant
  const group = (from: number, to: number): string => digits.slice(from, to).join('');
  return [group(0, 4), group(4, 6), group(6, 8), group(8, 10), account].join('-');
}
