import { decipher, encipher, FIELD, seal } from '../../../contract/cipher.ts';
import { settings } from '../core/settings';
import { heldVisit } from '../http/visit';

function fieldKey(): string {
  const key = heldVisit()?.key;
  if (!key) throw new Error('There is no key to encipher with');
  return key;
}

/** Encrypts and decrypts single fields. It is synchronous, so that templates can use it. */
export const Encryption = {
  encrypt: (value: string): string => encipher(fieldKey(), value),

  /** Throws if the value isn't encrypted. Callers then use the value as it is. */
  decrypt(value: string): string {
    if (!value.startsWith(FIELD)) throw new Error('Not enciphered');
    return decipher(fieldKey(), value);
  },

  /** For passwords and other secrets that only the service may read. */
  APIEncrypt: (value: string): string => seal(settings.fieldKey, value),
};

interface Named {
  encryptprops?: readonly string[];
  apiencryptprops?: readonly string[];
}

/** Returns a copy in which the named fields are encrypted, at any depth. */
export function enciphered<T>(data: T, names: Named): T {
  if (Array.isArray(data)) return data.map((one) => enciphered(one, names)) as T;
  if (!data || typeof data !== 'object') return data;
  const pairs = Object.entries(data).map(([name, value]) => {
    if (value === null || value === undefined || value === '') return [name, value];
    const text = typeof value === 'object' ? JSON.stringify(value) : String(value);
    if (names.apiencryptprops?.includes(name)) return [name, Encryption.APIEncrypt(text)];
    if (names.encryptprops?.includes(name)) return [name, Encryption.encrypt(text)];
    return [name, enciphered(value, names)];
  });
  return Object.fromEntries(pairs) as T;
}
