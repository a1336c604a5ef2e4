import { Device, type PromptText } from '../device';
import { emitPauseResume } from '../expected-pause';
import { kept } from './kept';

/** Where the password lies that biometrics open. */
interface BiometricPlace {
  keep(password: string, text: PromptText): Promise<void>;
  /** After the prompt. */
  take(text: PromptText): Promise<string>;
  forget(): Promise<void>;
}

/** The prompt itself holds it. */
const behindPrompt: BiometricPlace = {
  async keep(password, text) {
    // The prompt pauses the app, and its end is no return of the member.
    emitPauseResume();
    await Device.biometrics.keepSecret(password, text);
  },
  take: (text) => Device.biometrics.secret(text),
  forget: () => Device.biometrics.removeSecret(),
};

/** The secure store holds it, and the prompt only asks. */
const inStore: BiometricPlace = {
  async keep(password) {
    await kept.set('bio_password', password);
    await kept.set('bio_marker', '1');
  },
  async take(text) {
    const password = (await kept.get('bio_marker')) && (await kept.get('bio_password'));
    if (!password) throw Object.assign(new Error(), { code: 'BIOMETRIC_NO_SECRET_FOUND' });
    await Device.biometrics.ask(text);
    return password;
  },
  async forget() {
    await kept.remove('bio_marker');
    await kept.remove('bio_password');
  },
};

let chosen: Promise<{ place: BiometricPlace; holds_secret: boolean }> | undefined;

/** Chosen once, by what this phone can do. */
export const biometricPlace = (): NonNullable<typeof chosen> =>
  (chosen ??= Device.biometrics
    .holdsSecret()
    .then((holds_secret) => ({ place: holds_secret ? behindPrompt : inStore, holds_secret })));
