import { readFileSync } from 'node:fs';
import type { IncomingMessage } from 'node:http';
import { join } from 'node:path';
import { buffer } from 'node:stream/consumers';
import { decipher, FIELD, SEALED, unseal } from '../../contract/cipher.ts';
import { HttpError } from './errors.ts';

const keys = JSON.parse(readFileSync(join(import.meta.dirname, '../../.sample/private.json'), 'utf8'));

/** What may only come sealed for the service's own key. */
const secrets = ['password', 'newpassword', 'currentpassword', 'ssn', 'birthday', 'dobstring'];

/** The fields of a request: those of its address and those of its body, in whichever of the three forms it came. Files come as their text. */
export async function fieldsOf(request: IncomingMessage, query: URLSearchParams): Promise<Record<string, unknown>> {
  const asked = Object.fromEntries([...query].filter(([name]) => name !== 'user_action' && name !== 'stamp'));
  const body = await buffer(request);
  const type = request.headers['content-type'] ?? '';
  if (!body.length) return asked;
  if (!type.includes('form')) return { ...asked, ...JSON.parse(body.toString()) };
  const form = await new Response(new Uint8Array(body), { headers: { 'Content-Type': type } }).formData();
  const fields = [...form].map(async ([name, value]) => [name, typeof value === 'string' ? value : await value.text()]);
  return { ...asked, ...Object.fromEntries(await Promise.all(fields)) };
}

/** Opens what is enciphered, wherever it stands. */
export function opened<T>(value: T, fieldKey: string, name = ''): T {
  if (typeof value === 'string') {
    if (value.startsWith(FIELD)) return decipher(fieldKey, value) as T;
    if (value.startsWith(SEALED)) return unseal(keys.fields, value) as T;
    if (value && secrets.includes(name.toLowerCase())) throw new HttpError(400, `"${name}" came in the clear`);
    return value;
  }
  if (Array.isArray(value)) return value.map((one) => opened(one, fieldKey, name)) as T;
  if (value && Object.getPrototypeOf(value) === Object.prototype)
    return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, opened(one, fieldKey, key)])) as T;
  return value;
}
