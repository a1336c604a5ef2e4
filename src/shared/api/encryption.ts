import { decipher, encipher, FIELD, seal } from '../../../contract/cipher.ts';
import { settings } from '../core/settings';
import { heldVisit } from '../http/visit';

function fieldKey(): string {
  const key = heldVisit()?.key;
  if (!key) throw new Error('There is no key to encipher with');
  return key;
}

/** Single fields on their way to the service and back. It answers at once, so that templates can use it. */
export const Encryption = {
  encrypt: (value: string): string => encipher(fieldKey(), value),

  /** What isn't enciphered throws: callers then keep the value as it came. */
  decrypt(value: string): string {
    if (!value.startsWith(FIELD)) throw new Error('Not enciphered');
    return decipher(fieldKey(), value);
  },

  /** For passwords and the like: only the service can open it. */
  APIEncrypt: (value: string): string => seal(settings.fieldKey, value),
};

interface Named {
  encryptprops?: readonly string[];
  apiencryptprops?: readonly string[];
}

/** A copy with the named fields enciphered, wherever they stand. */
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
