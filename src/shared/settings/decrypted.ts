import { Encryption } from '../api/encryption';

/** Decrypts a field that the service may have encrypted. Other texts are returned unchanged. */
export function decrypted(value: string): string {
  try {
    return Encryption.decrypt(value);
  } catch {
    return value;
  }
}
