import { readFileSync } from 'node:fs';
import type { IncomingMessage } from 'node:http';
import { join } from 'node:path';
import { decipher, encipher, FIELD, SEALED, unseal } from '../../contract/cipher.ts';
import { HttpError } from './errors.ts';

const keys = JSON.parse(readFileSync(join(import.meta.dirname, '../../.sample/private.json'), 'utf8'));

/** Fields that are refused unless they are encrypted. */
const secrets = ['password', 'newpassword', 'currentpassword', 'ssn', 'birthday', 'dobstring'];

/** The text of a file. Spreadsheets save it in several ways, and only some of them begin with a mark. */
function textOf(file: Uint8Array): string {
  const [first, second] = file;
  if ((first === 0xff && second === 0xfe) || second === 0) return new TextDecoder('utf-16le').decode(file);
  if ((first === 0xfe && second === 0xff) || first === 0) return new TextDecoder('utf-16be').decode(file);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(file);
  } catch {
    return new TextDecoder('windows-1252').decode(file);
  }
}

/**
 * The fields of a request, from its address and its body. The body can be JSON, a URL-encoded form or a multipart form.
 * Uploaded files are returned as text.
 */
export async function fieldsOf(request: IncomingMessage, query: URLSearchParams): Promise<Record<string, unknown>> {
  const queryFields = Object.fromEntries([...query].filter(([name]) => name !== 'user_action'));
  const body = await bodyOf(request);
  const type = request.headers['content-type'] ?? '';
  if (!body.length) return queryFields;
  if (!type.includes('form')) return { ...queryFields, ...readable(() => JSON.parse(body.toString())) };
  const sent = new Response(new Uint8Array(body), { headers: { 'Content-Type': type } });
  const form = await sent.formData().catch(unreadable);
  const fields = [...form].map(async ([name, value]) => [
    name,
    typeof value === 'string' ? value : textOf(await value.bytes()),
  ]);
  return { ...queryFields, ...Object.fromEntries(await Promise.all(fields)) };
}

/** Enough for a receipt of 10 MB in Base64. */
const largest_body = 15_000_000;

async function bodyOf(request: IncomingMessage): Promise<Buffer> {
  const parts: Buffer[] = [];
  let size = 0;
  // The connection stays open, so that the answer still arrives.
  for await (const part of request.iterator({ destroyOnReturn: false }) as AsyncIterable<Buffer>) {
    size += part.length;
    if (size > largest_body) throw new HttpError(413, 'This is too large');
    parts.push(part);
  }
  return Buffer.concat(parts);
}

function unreadable(): never {
  throw new HttpError(400, "This request can't be read");
}

export function readable<T>(read: () => T): T {
  try {
    return read();
  } catch {
    return unreadable();
  }
}

/** Decrypts all encrypted fields of a request, at any depth. */
export function opened<T>(value: T, fieldKey: string, name = ''): T {
  if (typeof value === 'string') {
    if (value.startsWith(FIELD)) return readable(() => decipher(fieldKey, value)) as T;
    if (value.startsWith(SEALED)) return readable(() => unseal(keys.fields, value)) as T;
    if (value && secrets.includes(name.toLowerCase())) throw new HttpError(400, `"${name}" came in the clear`);
    return value;
  }
  if (Array.isArray(value)) return value.map((item) => opened(item, fieldKey, name)) as T;
  if (value && Object.getPrototypeOf(value) === Object.prototype)
    return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, opened(field, fieldKey, key)])) as T;
  return value;
}

/** An answer whose encrypted fields can be read with another key. */
export const reciphered = (body: unknown, from: string, to: string): unknown =>
  from === to
    ? body
    : JSON.parse(JSON.stringify(body), (_, value: unknown) =>
        typeof value === 'string' && value.startsWith(FIELD) ? encipher(to, decipher(from, value)) : value,
      );
