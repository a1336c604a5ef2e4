import { Device, type PromptText } from '../device';
import { emitPauseResume } from '../expected-pause';
import { secrets } from './secrets';

/** Where the password behind biometrics is stored. */
interface BiometricPlace {
  keep(password: string, text: PromptText): Promise<void>;
  /** Returns the password after the member has passed the prompt. */
  take(text: PromptText): Promise<string>;
  forget(): Promise<void>;
}

/** For phones whose prompt stores the secret itself. */
const behindPrompt: BiometricPlace = {
  async keep(password, text) {
    // The prompt pauses the app, and its end doesn't mean that the member returns.
    emitPauseResume();
    await Device.biometrics.keepSecret(password, text);
  },
  take: (text) => Device.biometrics.secret(text),
  forget: () => Device.biometrics.removeSecret(),
};

/** For phones whose prompt only asks. The password is in the secure store. */
const inStore: BiometricPlace = {
  async keep(password) {
    await secrets.set('bio_password', password);
    await secrets.set('bio_marker', '1');
  },
  async take(text) {
    const password = (await secrets.get('bio_marker')) && (await secrets.get('bio_password'));
    if (!password) throw Object.assign(new Error(), { code: 'BIOMETRIC_NO_SECRET_FOUND' });
    await Device.biometrics.ask(text);
    return password;
  },
  async forget() {
    await secrets.remove('bio_marker');
    await secrets.remove('bio_password');
  },
};

let chosen: Promise<{ place: BiometricPlace; holds_secret: boolean }> | undefined;

/** Chosen once, by what this phone can do. */
export const biometricPlace = (): NonNullable<typeof chosen> =>
  (chosen ??= Device.biometrics
    .holdsSecret()
    .then((holds_secret) => ({ place: holds_secret ? behindPrompt : inStore, holds_secret })));
