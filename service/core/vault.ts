import { createHmac, hkdfSync } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { decipher, encipher } from '../../contract/cipher.ts';

const { fields } = JSON.parse(readFileSync(join(import.meta.dirname, '../../.sample/private.json'), 'utf8'));
export const key = (use: string): Buffer => Buffer.from(hkdfSync('sha256', Buffer.from(fields, 'base64'), '', use, 32));
const keeping = key('keeping').toString('base64');
const comparing = key('comparing');

/** Encrypts a text that the service stores and has to read again later. */
export const locked = (text: string): string => encipher(keeping, text);
export const unlocked = (text: string): string => decipher(keeping, text);

/** For texts that are only compared later. They can't be read back from the fingerprint. */
export const fingerprint = (text: string): string => createHmac('sha256', comparing).update(text).digest('base64');
