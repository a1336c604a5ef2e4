import { getSignOn } from '../shared/session/user-session';
import { captureException } from '../shared/core/report';
import * as storage from './app-storage';
import { Device } from './device';
import { biometricPlace } from './lock/biometric-place';
import { digestOf, kept, sameEmail } from './lock/kept';
import { allowPin, checkPin, forgetPin, pinState, savePin } from './lock/pin';

/** What a sign-in needs, as it is kept for the next one. */
export interface Credentials {
  email?: string;
  password?: string;
}

const bio_flag = 'bio_credentials';
const pin_flag = 'pin_credentials';
const bio_off = 'bio_turned_off';
const locked_out = 'BIOMETRIC_LOCKED_OUT';
const save_text = 'Please authenticate in order to save your credentials';

const ignored = (): void => undefined;
const isSet = (flag: string): Promise<boolean> => storage.iKey(flag).catch(() => false);

/** Callers tell failures apart by the message; the phone says it in the code. */
function normalised(error: unknown): Error {
  const { code, message } = error as { code?: unknown; message?: string };
  const name = typeof code === 'string' && code.startsWith('BIOMETRIC_') ? code : message;
  return new Error(name, { cause: error });
}

const isLockedOut = (error: unknown): boolean => {
  const { message } = normalised(error);
  return message.startsWith(locked_out) || message.includes('Biometry is locked out');
};

/** Rejects with "BIOMETRIC_LOCKED_OUT", or with null where there is none. */
export async function hasBiometric(): Promise<string> {
  const kind = await Device.biometrics.kind().catch((error: unknown) => (isLockedOut(error) ? locked_out : 'none'));
  return kind === 'none' || kind === locked_out ? rejected(kind === 'none' ? null : kind) : kind;
}

// The documented reasons are plain values: callers compare them.
const rejected = (reason: string | null): Promise<never> => Promise.reject(reason);

/** Gives the PIN when it is the right one. Rejects with "blocked", with null for a wrong one. */
export async function getPasscode(pin: string): Promise<string> {
  const result = await checkPin(pin);
  return result === 'right' ? pin : rejected(result === 'blocked' ? result : null);
}

export const passwordCheck = async (pin: string): Promise<boolean> => (await checkPin(pin)) === 'right';
export const savePasscode = (pin: string): Promise<void> => savePin(pin);
export const enablePasscode = (on: boolean): Promise<void> => allowPin(on);
export const hasPasscode = async (): Promise<true> => (await pinState()) === 'on' || rejected(null);

/** Whose credentials are kept. */
export const getUser = (): Promise<string | null> => kept.get('email');

const isOthers = async (email: string): Promise<boolean> => {
  const before = await kept.find('email');
  return before !== null && !sameEmail(before, email);
};

/** The flags say which of the two ways was the last. */
async function markSaved(flag: string, other: string): Promise<void> {
  await kept.set('member', getSignOn()?.id ?? '');
  await storage.set(flag, '1');
  await storage.remove(other).catch(ignored);
}

export async function saveAuthBiometric(
  email: string,
  password: string,
  title?: string | null,
  description?: string | null,
): Promise<void> {
  const { place } = await biometricPlace();
  await place.keep(password, { title: title ?? '', description: description ?? save_text }).catch((error: unknown) => {
    throw normalised(error);
  });
  // There is one address for both ways: another member's password must not stay beside it.
  if (await isOthers(email)) await kept.remove('pin_password');
  await kept.set('email', email);
  await kept.set('bio_digest', await digestOf(password));
  await markSaved(bio_flag, pin_flag);
}

/** For whoever opens the app with the PIN. */
export async function saveAuth(email: string, password: string): Promise<void> {
  if (await isOthers(email)) await forgetBiometric();
  await Promise.all([kept.set('email', email), kept.set('pin_password', password)]);
  await kept.set('pin_digest', await digestOf(password)).catch(ignored);
  await markSaved(pin_flag, bio_flag);
}

async function forgetBiometric(): Promise<void> {
  const { place } = await biometricPlace();
  await place.forget();
  await kept.remove('bio_digest');
}

export async function getAuth(): Promise<Credentials> {
  const [email, password] = await Promise.all([kept.get('email'), kept.get('pin_password')]);
  return { email: email ?? undefined, password: password ?? undefined };
}

/** Asks for the finger or the face first. */
export async function getAuthBiometric(title?: string | null, description?: string | null): Promise<Credentials> {
  const { place } = await biometricPlace();
  try {
    const password = await place.take({ title, description });
    return { email: (await kept.get('email')) ?? undefined, password };
  } catch (error) {
    throw normalised(error);
  }
}

export const authFlag = async (kind: string): Promise<void> =>
  (await isSet(`${kind}_credentials`)) ? undefined : rejected(null);
export const isBioPasswordFlagSet = async (): Promise<boolean> => (await kept.get('bio_digest')) !== null;
const isBehindBiometric = async (): Promise<boolean> =>
  (await isSet(bio_flag)) && (await isBioPasswordFlagSet()) && !(await isSet(bio_off));
/** Resolves when the credentials lie behind biometrics, and the member wants them to. */
export const checkAuthBiometric = async (): Promise<void> => ((await isBehindBiometric()) ? undefined : rejected(null));

/** How the member who is signed in can open the app again; null: only with the password. */
export async function quickAccess(): Promise<'bio' | 'pin' | null> {
  const member = getSignOn()?.id;
  if (!member || (await kept.get('member')) !== member) return null;
  return (await isBehindBiometric()) ? 'bio' : (await pinState()) === 'on' ? 'pin' : null;
}

/** `on`: the member wants no biometric sign-in. */
export const blockBiometric = (on: boolean): Promise<void> =>
  on ? storage.set(bio_off, '1') : storage.remove(bio_off);

/** Resolves when the member turned it off. */
export async function isBlockedBiometric(): Promise<void> {
  if (await isSet(bio_off)) return;
  const reason = await hasBiometric().then(
    () => null,
    (why: string | null) => why,
  );
  return rejected(reason);
}

/** Nobody can open the app without the password any more. */
export async function resetKeys(): Promise<void> {
  await forgetBiometric().catch(ignored);
  await kept.removeAll();
  await forgetPin();
  await Promise.all([bio_flag, pin_flag, bio_off].map((flag) => storage.remove(flag)));
}

/** Those who chose the PIN, or turned biometrics off, aren't asked for them. */
async function takesBiometric(): Promise<boolean> {
  if ((await isSet(pin_flag)) || (await isSet(bio_off))) return false;
  return hasBiometric().then(
    () => true,
    () => false,
  );
}

/** Another member's PIN must not open what this one keeps, nor their choice hold for them. */
async function forgetOthers(email: string): Promise<void> {
  if (!(await isOthers(email))) return;
  if ((await isSet(bio_flag)) && !(await isSet(bio_off))) await forgetPin();
  else await resetKeys();
}

export type StoreStep = 'TOUCH_SETUP' | 'AUTH_REQUIRED' | 'AUTH_PIN_SAVE' | 'PIN_NEEDED' | null;

/** What is to be done with the credentials of a sign-in; null: they are kept as they are. */
export async function verifyCredentialsStore(email: string, password: string): Promise<StoreStep> {
  await forgetOthers(email);
  if (!(await takesBiometric())) {
    const pin = await pinState();
    if (pin === 'blocked') await enablePasscode(true).catch(ignored);
    return pin === 'none' ? 'PIN_NEEDED' : 'AUTH_PIN_SAVE';
  }
  const { holds_secret } = await biometricPlace();
  const [digest, user] = await Promise.all([kept.find('bio_digest'), kept.find('email')]);
  if (!digest || (holds_secret && !user)) return 'TOUCH_SETUP';
  const others = await isOthers(email);
  // Saving there asks nobody: a second member's password would lie behind the first one's finger.
  if (others && !holds_secret) return 'TOUCH_SETUP';
  const unchanged = holds_secret && !others && digest === (await digestOf(password));
  return unchanged ? null : 'AUTH_REQUIRED';
}

/** Behind biometrics where possible, else behind the PIN. */
export async function storeCredentials(email: string, password: string): Promise<void> {
  try {
    await forgetOthers(email);
    if (await takesBiometric()) {
      const saved = await saveAuthBiometric(email, password).then(
        () => true,
        () => false,
      );
      if (saved) return console.info('saving credentials via biometrics');
      console.info('failed to save credentials via biometrics, saving via pin');
    }
    await saveAuth(email, password);
    console.info('credentials saved via pin');
  } catch (error) {
    captureException(new Error('credentials saving failed with storage', { cause: error }));
  }
}
