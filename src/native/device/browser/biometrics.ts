/*
 * Stands in for a phone's fingerprint or face check with a panel in the browser. The check only
 * reads the stored phone state, while authentication shows the panel and writes back how many
 * refusals came in a row. Both compare that count with the same limit, so once it is reached the
 * check reports a lockout and authentication rejects without asking.
 */
import {
  type BiometricAuthPlugin,
  BiometryError,
  BiometryErrorType,
  BiometryType,
  type CheckBiometryResult,
} from '@aparajita/capacitor-biometric-auth';
import { WebPlugin } from '@capacitor/core';
import { isNativeIOS } from '../../../shared/util/platform';
import { paused } from './app';
import { ask } from './panel';
import { phone, setPhone } from './state';

/** After this many refusals in a row, the phone no longer asks. */
const most_refusals = 5;

/**
 * The keys are the values that `biometry` has in the phone's state. The platform is read once,
 * when the module loads.
 */
const kinds = {
  none: BiometryType.none,
  touch: isNativeIOS() ? BiometryType.touchId : BiometryType.fingerprintAuthentication,
  face: isNativeIOS() ? BiometryType.faceId : BiometryType.faceAuthentication,
};

class BiometricAuth extends WebPlugin implements Pick<BiometricAuthPlugin, 'checkBiometry' | 'authenticate'> {
  checkBiometry = async (): Promise<CheckBiometryResult> => {
    const { biometry, refused } = phone();
    // With a limit of 5, a count of 4 still lets the phone ask. One more refusal makes it 5, and a
    // successful check can't clear that, because `authenticate` then throws before it asks. The
    // switch in the settings panel sets the count back to 0.
    const isLocked = refused >= most_refusals;
    const isAvailable = biometry !== 'none' && !isLocked;
    const code = isLocked ? BiometryErrorType.biometryLockout : BiometryErrorType.none;
    // The type is reported during a lockout too, so a caller can tell a locked sensor from a phone
    // that has none.
    const type = kinds[biometry];
    return {
      isAvailable,
      strongBiometryIsAvailable: isAvailable,
      biometryType: type,
      biometryTypes: [type],
      deviceIsSecure: true,
      reason: code,
      code,
      strongReason: code,
      strongCode: code,
    };
  };

  /**
   * Resolves without a value if the check passed. Any other outcome throws a `BiometryError`,
   * whose code tells the caller which one it was.
   */
  authenticate: BiometricAuthPlugin['authenticate'] = async ({ androidTitle, reason } = {}) => {
    const fail = (code: BiometryErrorType): never => {
      throw new BiometryError(code, code);
    };
    if (phone().refused >= most_refusals) fail(BiometryErrorType.biometryLockout);
    const pressed = await paused(() =>
      ask({
        title: androidTitle || 'Quillfin',
        text: reason ?? 'Confirm that it is you',
        actions: ['Cancel', 'Somebody else', phone().biometry === 'face' ? 'Show your face' : 'Touch the sensor'],
        form: 'sheet',
      }),
    );
    // Closing the panel gives null and counts as a cancel. It leaves the count of refusals as it
    // was.
    if (!pressed || pressed === 'Cancel') fail(BiometryErrorType.userCancel);
    const passed = pressed !== 'Somebody else';
    // The count is stored before the throw below, or a refusal would never bring the lockout
    // nearer.
    setPhone({ refused: passed ? 0 : phone().refused + 1 });
    if (!passed) fail(BiometryErrorType.authenticationFailed);
  };
}
const biometricAuth = new BiometricAuth();

export { biometricAuth as BiometricAuthNative };
