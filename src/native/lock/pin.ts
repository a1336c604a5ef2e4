import * as storage from '../app-storage';
import { hexOf } from '../../shared/util/bytes';
import { secrets } from './secrets';
import { fitsOldVerifier } from './old-pin';

interface Verifier {
  salt: string;
  rounds: number;
  hash: string;
}

export const state_key = 'fastaccess2';
const old_key = 'passcode';
const [on, blocked] = ['passcode|on', 'passcode|blocked'];
const most_tries = 5;
/**
 * Four digits can be guessed quickly, however slow each try is. The limit of tries protects them, so this needn't keep
 * anybody waiting.
 */
const rounds = 200_000;

async function hashOf(pin: string, salt: string, turns: number): Promise<string> {
  const encoder = new TextEncoder();
  const key = await crypto.subtle.importKey('raw', encoder.encode(pin), 'PBKDF2', false, ['deriveBits']);
  const how = { name: 'PBKDF2', hash: 'SHA-256', salt: encoder.encode(salt), iterations: turns };
  return hexOf(await crypto.subtle.deriveBits(how, key, 256));
}

export async function savePin(pin: string): Promise<void> {
  const salt = crypto.randomUUID();
  const verifier: Verifier = { salt, rounds, hash: await hashOf(pin, salt, rounds) };
  await secrets.set('pin', JSON.stringify(verifier));
  await allowPin(true);
  await storage.remove(old_key).catch(() => undefined);
}

export async function allowPin(allowed: boolean): Promise<void> {
  if (allowed) await secrets.remove('tries');
  await storage.set(state_key, allowed ? on : blocked);
}

export async function forgetPin(): Promise<void> {
  await Promise.all([
    secrets.remove('pin'),
    secrets.remove('tries'),
    storage.remove(state_key),
    storage.remove(old_key),
  ]);
}

const oldVerifier = (): Promise<string | null> => storage.get<string>(old_key).catch(() => null);

/**
 * Whether there is a PIN, and whether it was blocked. An Android phone can lose the key to what is stored. Then there is
 * none, so that the member is asked for a new one.
 */
export async function pinState(): Promise<'none' | 'on' | 'blocked'> {
  const there = (await secrets.find('pin')) ?? (await oldVerifier());
  const state = await storage.get(state_key).catch(() => null);
  if (there === null || state === null) return 'none';
  return state === blocked ? 'blocked' : 'on';
}

async function fits(pin: string): Promise<boolean | null> {
  const verifier = await secrets.get('pin');
  if (verifier === null) {
    const fitting = fitsOldVerifier((await oldVerifier()) ?? '', pin);
    if (fitting) await savePin(pin);
    return fitting;
  }
  try {
    const { salt, rounds: turns, hash } = JSON.parse(verifier) as Verifier;
    return (await hashOf(pin, salt, turns)) === hash;
  } catch {
    return null;
  }
}

async function check(pin: string): Promise<'right' | 'wrong' | 'blocked'> {
  // This rejects if there is no stored state, which means that there is no quick access. Callers rely on that failure.
  if ((await storage.get(state_key)) === blocked || (await pinState()) === 'none') return 'blocked';
  // The try is counted before it is checked. Otherwise, closing the app in between would allow another one.
  const tries = Number((await secrets.get('tries')) ?? 0) + 1;
  await secrets.set('tries', String(tries));
  const fitting = tries > most_tries ? false : await fits(pin);
  if (fitting) await secrets.remove('tries');
  else if (fitting === null) await forgetPin();
  else if (tries >= most_tries) await storage.set(state_key, blocked);
  return fitting ? 'right' : 'wrong';
}

let last: Promise<unknown> = Promise.resolve();

/** Checks one PIN after the other, so that each try is counted. */
export function checkPin(pin: string): ReturnType<typeof check> {
  const result = last.then(() => check(pin));
  last = result.catch(() => undefined);
  return result;
}
