import { getSignOn } from '../shared/session/user-session';
import { captureException } from '../shared/core/report';
import * as storage from './app-storage';
import { Device } from './device';
import { biometricPlace } from './lock/biometric-place';
import { digestOf, secrets, sameEmail } from './lock/secrets';
import { allowPin, checkPin, forgetPin, pinState, savePin } from './lock/pin';

/** The credentials of a sign-in, as saved for the next one. */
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

/**
 * Callers tell failures apart by the message, but the phone puts the name into the code. This moves it into the
 * message.
 */
function normalized(error: unknown): Error {
  const { code, message } = error as { code?: unknown; message?: string };
  const name = typeof code === 'string' && code.startsWith('BIOMETRIC_') ? code : message;
  return new Error(name, { cause: error });
}

const isLockedOut = (error: unknown): boolean => {
  const { message } = normalized(error);
  return message.startsWith(locked_out) || message.includes('Biometry is locked out');
};

/** Returns the kind of biometrics. Rejects with "BIOMETRIC_LOCKED_OUT", or with null if the phone has none. */
export async function hasBiometric(): Promise<string> {
  const kind = await Device.biometrics.kind().catch((error: unknown) => (isLockedOut(error) ? locked_out : 'none'));
  return kind === 'none' || kind === locked_out ? rejected(kind === 'none' ? null : kind) : kind;
}

// Rejects with a plain value instead of an error, because callers compare the reason.
const rejected = (reason: string | null): Promise<never> => Promise.reject(reason);

/** Returns the PIN if it is right. Rejects with "blocked", or with null if it is wrong. */
export async function getPasscode(pin: string): Promise<string> {
  const result = await checkPin(pin);
  return result === 'right' ? pin : rejected(result === 'blocked' ? result : null);
}

export const passwordCheck = async (pin: string): Promise<boolean> => (await checkPin(pin)) === 'right';
export const savePasscode = (pin: string): Promise<void> => savePin(pin);
export const enablePasscode = (on: boolean): Promise<void> => allowPin(on);
export const hasPasscode = async (): Promise<true> => (await pinState()) === 'on' || rejected(null);

/** The email address of the member whose credentials are saved. */
export const getUser = (): Promise<string | null> => secrets.get('email');

/** Whether what is saved belongs to somebody else than the member with this address, who has just signed in. */
const isOthers = async (email: string): Promise<boolean> => {
  const before = await secrets.find('email');
  if (before === null || sameEmail(before, email)) return false;
  return !(await isOwn());
};

/** Whether what is saved belongs to the signed-in member, who may have changed their address since. */
async function isOwn(): Promise<boolean> {
  const member = getSignOn()?.id;
  return Boolean(member) && (await secrets.find('member')) === member;
}

/** Remembers the member, and which of the two ways they chose last. */
async function markSaved(flag: string, other: string): Promise<void> {
  await secrets.set('member', getSignOn()?.id ?? '');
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
    throw normalized(error);
  });
  // Both ways share the saved email address, so another member's password must not stay behind the PIN.
  if (await isOthers(email)) await secrets.remove('pin_password');
  await secrets.set('email', email);
  await secrets.set('bio_digest', await digestOf(password));
  await markSaved(bio_flag, pin_flag);
}

/** Saves the credentials for members who open the app with the PIN. */
export async function saveAuth(email: string, password: string): Promise<void> {
  if (await isOthers(email)) await forgetBiometric();
  await Promise.all([secrets.set('email', email), secrets.set('pin_password', password)]);
  await secrets.set('pin_digest', await digestOf(password)).catch(ignored);
  await markSaved(pin_flag, bio_flag);
}

async function forgetBiometric(): Promise<void> {
  const { place } = await biometricPlace();
  await place.forget();
  await secrets.remove('bio_digest');
}

/** The member has a new primary address. PIN and biometrics both sign in with it. */
export async function saveUser(email: string): Promise<void> {
  if (await isOwn()) await secrets.set('email', email);
}

/**
 * The service has refused what is saved, so the member isn't asked for the PIN or a finger again until they have signed
 * in with the password. The PIN stays.
 */
export async function forgetPassword(): Promise<void> {
  await forgetBiometric().catch(ignored);
  await secrets.remove('pin_password').catch(ignored);
}

export async function getAuth(): Promise<Credentials> {
  const [email, password] = await Promise.all([secrets.get('email'), secrets.get('pin_password')]);
  return { email: email ?? undefined, password: password ?? undefined };
}

/** Returns the credentials after the member has passed the phone's biometric prompt. */
export async function getAuthBiometric(title?: string | null, description?: string | null): Promise<Credentials> {
  const { place } = await biometricPlace();
  try {
    const password = await place.take({ title, description });
    return { email: (await secrets.get('email')) ?? undefined, password };
  } catch (error) {
    throw normalized(error);
  }
}

export const authFlag = async (kind: string): Promise<void> =>
  (await isSet(`${kind}_credentials`)) ? undefined : rejected(null);
export const isBioPasswordFlagSet = async (): Promise<boolean> => (await secrets.get('bio_digest')) !== null;
const isBehindBiometric = async (): Promise<boolean> =>
  (await isSet(bio_flag)) && (await isBioPasswordFlagSet()) && !(await isSet(bio_off));
/** Resolves if the password is saved behind biometrics and the member hasn't turned them off. */
export const checkAuthBiometric = async (): Promise<void> => ((await isBehindBiometric()) ? undefined : rejected(null));

/** How the signed-in member can open the app again; null if only the password works. */
export async function quickAccess(): Promise<'bio' | 'pin' | null> {
  if (!(await isOwn())) return null;
  return (await isBehindBiometric()) ? 'bio' : (await pinState()) === 'on' ? 'pin' : null;
}

/** How the member whose credentials are saved on this phone can sign in; null if only the password works. */
export async function savedAccess(): Promise<'bio' | 'pin' | null> {
  if ((await secrets.find('email')) === null) return null;
  if (await isBehindBiometric()) {
    return hasBiometric().then(
      () => 'bio',
      () => null,
    );
  }
  return (await pinState()) === 'on' && (await secrets.find('pin_password')) !== null ? 'pin' : null;
}

/** `on` turns the biometric sign-in off. */
export const blockBiometric = (on: boolean): Promise<void> =>
  on ? storage.set(bio_off, '1') : storage.remove(bio_off);

/** Resolves if the member turned biometrics off. */
export async function isBlockedBiometric(): Promise<void> {
  if (await isSet(bio_off)) return;
  const reason = await hasBiometric().then(
    () => null,
    (why: string | null) => why,
  );
  return rejected(reason);
}

/** Deletes all saved credentials, so that the app opens only with the password. */
export async function resetKeys(): Promise<void> {
  await forgetBiometric().catch(ignored);
  await secrets.removeAll();
  await forgetPin();
  await Promise.all([bio_flag, pin_flag, bio_off].map((flag) => storage.remove(flag)));
}

/** Whether to save the password behind biometrics. Members who chose the PIN or turned biometrics off aren't asked. */
async function takesBiometric(): Promise<boolean> {
  if ((await isSet(pin_flag)) || (await isSet(bio_off))) return false;
  return hasBiometric().then(
    () => true,
    () => false,
  );
}

/**
 * Removes what another member left on this phone: their PIN must not open this member's account, and their choice
 * doesn't apply here.
 */
async function forgetOthers(email: string): Promise<void> {
  if (!(await isOthers(email))) return;
  if ((await isSet(bio_flag)) && !(await isSet(bio_off))) await forgetPin();
  else await resetKeys();
}

export type StoreStep = 'TOUCH_SETUP' | 'AUTH_REQUIRED' | 'AUTH_PIN_SAVE' | 'PIN_NEEDED' | null;

/** What to do with the credentials after a sign-in; null if they are saved already. */
export async function verifyCredentialsStore(email: string, password: string): Promise<StoreStep> {
  await forgetOthers(email);
  if (!(await takesBiometric())) {
    // Members who have typed five wrong PINs may have forgotten theirs, so they choose a new one.
    return (await pinState()) === 'on' ? 'AUTH_PIN_SAVE' : 'PIN_NEEDED';
  }
  const { holds_secret } = await biometricPlace();
  const [digest, user] = await Promise.all([secrets.find('bio_digest'), secrets.find('email')]);
  if (!digest || (holds_secret && !user)) return 'TOUCH_SETUP';
  const others = await isOthers(email);
  // This phone saves the password without a prompt, so a second member's password would end up behind the first
  // member's finger.
  if (others && !holds_secret) return 'TOUCH_SETUP';
  const unchanged = holds_secret && !others && digest === (await digestOf(password));
  return unchanged ? null : 'AUTH_REQUIRED';
}

/** Saves the credentials behind biometrics if possible, otherwise behind the PIN. */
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
