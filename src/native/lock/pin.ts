import * as storage from '../app-storage';
import { hex, kept } from './kept';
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
/** Four digits are soon tried out, however slow each is: the count protects them, and this must not keep anybody waiting. */
const rounds = 200_000;

async function hashOf(pin: string, salt: string, turns: number): Promise<string> {
  const encoder = new TextEncoder();
  const key = await crypto.subtle.importKey('raw', encoder.encode(pin), 'PBKDF2', false, ['deriveBits']);
  const how = { name: 'PBKDF2', hash: 'SHA-256', salt: encoder.encode(salt), iterations: turns };
  return hex(await crypto.subtle.deriveBits(how, key, 256));
}

export async function savePin(pin: string): Promise<void> {
  const salt = crypto.randomUUID();
  const verifier: Verifier = { salt, rounds, hash: await hashOf(pin, salt, rounds) };
  await kept.set('pin', JSON.stringify(verifier));
  await allowPin(true);
  await storage.remove(old_key).catch(() => undefined);
}

export async function allowPin(allowed: boolean): Promise<void> {
  if (allowed) await kept.remove('tries');
  await storage.set(state_key, allowed ? on : blocked);
}

export async function forgetPin(): Promise<void> {
  await Promise.all([kept.remove('pin'), kept.remove('tries'), storage.remove(state_key), storage.remove(old_key)]);
}

const oldVerifier = (): Promise<string | null> => storage.get<string>(old_key).catch(() => null);

/** Whether there is a PIN, and whether it still opens anything. */
export async function pinState(): Promise<'none' | 'on' | 'blocked'> {
  const there = (await kept.get('pin')) ?? (await oldVerifier());
  const state = await storage.get(state_key).catch(() => null);
  if (there === null || state === null) return 'none';
  return state === blocked ? 'blocked' : 'on';
}

async function fits(pin: string): Promise<boolean | null> {
  const verifier = await kept.get('pin');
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
  // Without a state there is no quick access: that failure is the answer.
  if ((await storage.get(state_key)) === blocked || (await pinState()) === 'none') return 'blocked';
  // Counted before the look, or closing the app in between would give another try.
  const tries = Number((await kept.get('tries')) ?? 0) + 1;
  await kept.set('tries', String(tries));
  const fitting = tries > most_tries ? false : await fits(pin);
  if (fitting) await kept.remove('tries');
  else if (fitting === null) await forgetPin();
  else if (tries >= most_tries) await storage.set(state_key, blocked);
  return fitting ? 'right' : 'wrong';
}

let last: Promise<unknown> = Promise.resolve();

/** One after the other: each try counts. */
export function checkPin(pin: string): ReturnType<typeof check> {
  const result = last.then(() => check(pin));
  last = result.catch(() => undefined);
  return result;
}
