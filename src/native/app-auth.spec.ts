/*
 * Checks how credentials are saved and unlocked, through `app-auth` and the `StoreCredentials`
 * entry of `nativeApp`. The phone's key store and biometrics are replaced by variables in memory,
 * which each test sets to describe the phone it needs. `localStorage` is cleared separately from
 * them, so a test can lose one and keep the other. A subscriber answers the request to set up a
 * lock, and the calls of `opened` count how often the member would have been asked.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { events } from '../shared/core/events';
import { nativeApp } from './native-app';
import * as auth from './app-auth';
import * as storage from './app-storage';
import { Device } from './device';

const secure = new Map<string, string>();
let biometry: 'touch' | 'none' = 'none';
let secret: string | null = null;
/**
 * A spy, so that tests can count how often the password goes behind biometrics, or make that fail.
 */
const keepSecret = vi.fn((password: string) => Promise.resolve(void (secret = password)));
const opened = vi.fn();
// Plays the part of the setup screen, but saves nothing: it reports that it is done at once. Tests
// that need a PIN or biometrics save them on their own.
events.subscribe('$native:lock-setup:open', (credentials) => {
  opened(credentials);
  events.emit('$native:lock-setup:done');
});

beforeEach(() => {
  localStorage.clear();
  secure.clear();
  [biometry, secret] = ['none', null];
  vi.clearAllMocks();
  Device.keys.get = (name) => Promise.resolve(secure.get(name) ?? null);
  Device.keys.set = (name, value) => Promise.resolve(void secure.set(name, value));
  Device.keys.remove = (name) => Promise.resolve(void secure.delete(name));
  Device.biometrics.kind = () => Promise.resolve(biometry);
  Device.biometrics.holdsSecret = () => Promise.resolve(true);
  Device.biometrics.keepSecret = keepSecret;
  Device.biometrics.secret = () => Promise.resolve(secret ?? '');
  Device.biometrics.removeSecret = () => Promise.resolve(void (secret = null));
});

/**
 * Leaves a phone whose member has chosen the PIN 2468, with the password "old" behind it.
 */
const withPin = async (email = 'maya@quill.test') => {
  await auth.savePasscode('2468');
  await auth.saveAuth(email, 'old');
};
/**
 * Turns both outcomes into a pair, because many rejections here carry null or a string instead of
 * an error, and the reason has to be compared exactly.
 */
const answers = (call: Promise<unknown>) =>
  call.then(
    (value) => ['gives', value],
    (reason) => ['refuses', reason],
  );

it('asks how to unlock the app, then saves each new password without asking', async () => {
  const signIn = (password: string, email = 'maya@quill.test') => nativeApp.StoreCredentials(email, password);
  await signIn('one');
  expect(opened).toHaveBeenCalledWith({ email: 'maya@quill.test', password: 'one' });
  await withPin();
  await signIn('two');
  expect(await auth.getAuth()).toEqual({ email: 'maya@quill.test', password: 'two' });
  // The member chose the PIN, so that stays, even if the phone now has biometrics.
  biometry = 'touch';
  // The flag of the PIN is set, so `takesBiometric` answers false before it looks at the phone.
  await signIn('three');
  expect(opened).toHaveBeenCalledOnce();

  await auth.saveAuthBiometric('maya@quill.test', 'three');
  // The digest of "three" matches the saved one, so there is nothing to do, and the count of
  // `keepSecret` stays at one. "four" has another digest and is saved again.
  await signIn('three');
  expect(keepSecret).toHaveBeenCalledOnce();
  await signIn('four');
  expect(await auth.getAuthBiometric()).toEqual({ email: 'maya@quill.test', password: 'four' });
  expect(opened).toHaveBeenCalledOnce();
});

it('asks again after the app was installed anew, even if the phone has kept the secrets', async () => {
  biometry = 'touch';
  await nativeApp.StoreCredentials('maya@quill.test', 'one');
  await auth.saveAuthBiometric('maya@quill.test', 'one');
  await auth.blockBiometric(true);
  // The flags go, while `secure` and `secret` keep their contents, as after a new installation. If
  // those were still used, the digest of "one" would match and nobody would be asked a second
  // time.
  localStorage.clear();
  await nativeApp.StoreCredentials('maya@quill.test', 'one');
  expect(opened).toHaveBeenCalledTimes(2);
  expect(secret).toBeNull();
});

it("doesn't save a second member's password behind the first member's PIN", async () => {
  await withPin();
  expect(await auth.verifyCredentialsStore('ana@quill.test', 'new')).toBe('PIN_NEEDED');
  // The first member's PIN has to go along with the password, or it would open the second member's
  // account.
  expect(await answers(auth.hasPasscode())).toEqual(['refuses', null]);
  expect([...secure.values()]).toEqual([]);
});

it("asks for a new PIN if the phone can't read the old one anymore", async () => {
  await withPin();
  // Only reading fails; `set` and `remove` still work. `beforeEach` puts the working `get` back
  // for the next test.
  Device.keys.get = () => Promise.reject(new Error('UnrecoverableKeyException'));
  expect(await auth.verifyCredentialsStore('maya@quill.test', 'old')).toBe('PIN_NEEDED');
});

it('blocks the PIN after five wrong tries in a row, and asks for a new one after a sign-in with the password', async () => {
  await withPin();
  const wrong = () => answers(auth.getPasscode('1111'));
  // Four wrong tries are one short of the limit, so the right PIN still passes afterwards.
  for (let i = 0; i < 4; i += 1) expect(await wrong()).toEqual(['refuses', null]);
  expect(await auth.getPasscode('2468')).toBe('2468');
  // Five wrong tries at the same time, four through `getPasscode` and one through `passwordCheck`:
  // both use `checkPin`, and each try has to count even when they overlap.
  await Promise.all([wrong(), wrong(), wrong(), wrong(), auth.passwordCheck('1111')]);
  expect(await answers(auth.getPasscode('2468'))).toEqual(['refuses', 'blocked']);
  expect(await storage.get('fastaccess2')).toBe('passcode|blocked');

  // A blocked PIN isn't "on", so the sign-in asks for a new one, and saving that lifts the block.
  expect(await auth.verifyCredentialsStore('maya@quill.test', 'new')).toBe('PIN_NEEDED');
  await auth.savePasscode('1357');
  expect(await auth.passwordCheck('1357')).toBe(true);
});

/**
 * A PIN in the form in which the older app stored it; the test below expects 2468 to match.
 */
const old = 'U2FsdGVkX18AESIzRFVmdxAKuLNyOCRnzpml32CXzbU=';

it.each([
  ['as it is', (text: string) => text, true],
  ['in quotes', (text: string) => JSON.stringify(JSON.stringify(text)), true],
  ['damaged', (text: string) => text.slice(9), false],
])('reads the PIN of an older app once: %s', async (_, written, fits) => {
  await storage.set('fastaccess2', 'passcode|on');
  await Device.storage.set('passcode', written(old));
  // A wrong PIN comes first: it must not use up a readable old entry, while a damaged one makes
  // the quick access flag disappear.
  expect(await auth.passwordCheck('1111')).toBe(false);
  expect(await storage.iKey('fastaccess2')).toBe(fits);
  if (!fits) return;
  expect(await auth.passwordCheck('2468')).toBe(true);
  expect(await storage.iKey('passcode')).toBe(false);
  // The old entry is gone by now, so this passes only if the first right try has saved the PIN in
  // the new form.
  expect(await auth.passwordCheck('2468')).toBe(true);
});

it('without quick access, checking the PIN fails as the storage does', async () =>
  expect(await answers(auth.getPasscode('2468'))).toEqual(['refuses', expect.any(Error)]));

// The first case is recognized by the start of its code, so the longer name is reported as the
// plain lockout. The second has no code and is recognized by its message. The third is no lockout
// and counts as a phone without biometrics, hence null.
it.each([
  [{ code: 'BIOMETRIC_LOCKED_OUT_PERMANENT' }, 'BIOMETRIC_LOCKED_OUT'],
  [{ message: 'Biometry is locked out now' }, 'BIOMETRIC_LOCKED_OUT'],
  [{ code: 'other', message: 'No sensor' }, null],
])('biometrics that fail with %j reject with %s', async (failure, reason) => {
  Device.biometrics.kind = () => Promise.reject(Object.assign(new Error(), failure));
  expect(await answers(auth.hasBiometric())).toEqual(['refuses', reason]);
});

it('when the biometric prompt is dismissed, the PIN stays and protects the password', async () => {
  biometry = 'touch';
  // Fails for every call, not just once, because `storeCredentials` tries biometrics again before
  // it falls back to the PIN. The code, not the message "x", is what callers get to see.
  keepSecret.mockRejectedValue(Object.assign(new Error('x'), { code: 'BIOMETRIC_DISMISSED' }));
  await expect(auth.saveAuthBiometric('maya@quill.test', 'one')).rejects.toThrow('BIOMETRIC_DISMISSED');
  await auth.storeCredentials('maya@quill.test', 'one');
  expect(await storage.get('pin_credentials')).toBe('1');
  expect(await auth.getAuth()).toEqual({ email: 'maya@quill.test', password: 'one' });
});
