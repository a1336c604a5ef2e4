import { Encryption } from '../api/encryption';

/** A field that the service enciphers on its way, or the text as it came. */
export function plain(value: string): string {
  try {
    return Encryption.decrypt(value);
  } catch {
    return value;
  }
}
