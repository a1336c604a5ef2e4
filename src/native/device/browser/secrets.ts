/*
 * Keeps named secrets in IndexedDB and plays the biometric prompt with a sheet on the screen. The
 * secret of `biometrics` lies in the same store as those of `keys`, under a fixed name, and both
 * storing and reading it go through the prompt. The number of refusals is part of the phone's
 * state, so a reload doesn't reset it.
 */
import { isNativeAndroid } from '../../../shared/util/platform';
import type { BiometricError, Device, PromptText } from '../device';
import { paused } from './app';
import { ask } from './panel';
import { phone, setPhone } from './state';

/** Secrets are in a database of their own, which only this file opens, as on a phone. */
async function inStore<T>(use: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const done = <R>(request: IDBRequest<R>): Promise<R> =>
    new Promise((resolve, reject) => {
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error ?? new Error('The secure store failed'));
    });
  const opening = indexedDB.open('phone', 1);
  // This runs only when the database is first created, and before `onsuccess`, so the store exists
  // by the time a transaction asks for it.
  opening.onupgradeneeded = () => opening.result.createObjectStore('keys');
  const database = await done(opening);
  try {
    return await done(use(database.transaction('keys', 'readwrite').objectStore('keys')));
  } finally {
    // Closing waits for transactions that still run, so a write isn't cut off.
    database.close();
  }
}

export const keys: Device['keys'] = {
  get: async (name) => ((await inStore((store) => store.get(name))) as string | undefined) ?? null,
  set: async (name, value) => void (await inStore((store) => store.put(value, name))),
  remove: (name) => inStore((store) => store.delete(name)),
};

const failure = (code: BiometricError): Error => Object.assign(new Error(code), { code });
const secret_name = 'behind the prompt';

async function prompt({ title, description }: PromptText = {}): Promise<void> {
  if (phone().refused >= 5) throw failure('BIOMETRIC_LOCKED_OUT');
  const pressed = await paused(() =>
    ask({
      title: title || 'Quillfin',
      text: description ?? 'Confirm that it is you',
      actions: ['Cancel', 'Somebody else', phone().biometry === 'face' ? 'Show your face' : 'Touch the sensor'],
      form: 'sheet',
    }),
  );
  // Leaving the sheet without a choice counts as a cancel, and neither changes the number of
  // refusals.
  if (!pressed || pressed === 'Cancel') throw failure('BIOMETRIC_DISMISSED');
  const passed = pressed !== 'Somebody else';
  // With 4 refusals stored, another one stores 5 but still reports a failed authentication; the
  // prompt after that is locked out. A pass sets the number back to 0.
  setPhone({ refused: passed ? 0 : phone().refused + 1 });
  if (!passed) throw failure('BIOMETRIC_AUTHENTICATION_FAILED');
}

export const biometrics: Device['biometrics'] = {
  kind: () =>
    phone().refused >= 5 ? Promise.reject(failure('BIOMETRIC_LOCKED_OUT')) : Promise.resolve(phone().biometry),
  ask: prompt,
  // One kind of phone keeps the secret behind its prompt, the other doesn't, so that both can be tried.
  holdsSecret: () => Promise.resolve(isNativeAndroid()),
  async keepSecret(secret, text) {
    await prompt(text);
    await keys.set(secret_name, secret);
  },
  async secret(text) {
    const secret = await keys.get(secret_name);
    // This check comes before the prompt, so nobody has to pass it for a secret that doesn't
    // exist.
    if (secret === null) throw failure('BIOMETRIC_NO_SECRET_FOUND');
    await prompt(text);
    return secret;
  },
  removeSecret: () => keys.remove(secret_name),
};
