import { createHmac, hkdfSync, randomBytes, scryptSync } from 'node:crypto';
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

/**
 * A password as it is stored: it can be checked, but not read. This takes 10 ms, in which everybody else waits. The
 * usual cost would be 55.
 */
export const hashed = (password: string, salt = randomBytes(16).toString('base64')): string =>
  `${salt} ${scryptSync(password, salt, 32, { N: 2 ** 12 }).toString('base64')}`;

export const isPassword = (typed: string, stored: string): boolean => hashed(typed, stored.split(' ')[0]) === stored;
