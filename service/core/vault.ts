import { createHmac, hkdfSync } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { decipher, encipher } from '../../contract/cipher.ts';

const { fields } = JSON.parse(readFileSync(join(import.meta.dirname, '../../.sample/private.json'), 'utf8'));
export const key = (use: string): Buffer => Buffer.from(hkdfSync('sha256', Buffer.from(fields, 'base64'), '', use, 32));
const keeping = key('keeping').toString('base64');
const comparing = key('comparing');

/** For what has to be read again: it is never kept as it is. */
export const locked = (text: string): string => encipher(keeping, text);
export const unlocked = (text: string): string => decipher(keeping, text);

/** For what only has to be known again. */
export const fingerprint = (text: string): string => createHmac('sha256', comparing).update(text).digest('base64');
