import { BiometricAuth, BiometryError, BiometryErrorType, BiometryType } from '@aparajita/capacitor-biometric-auth';
import { KeychainAccess, SecureStorage } from '@aparajita/capacitor-secure-storage';
import type { BiometricError, Device } from '../device';

export const keys: Device['keys'] = {
  // "false" leaves texts that look like a date as they are.
  get: async (name) => (await SecureStorage.get(name, false)) as string | null,
  // This access level keeps the value out of backups, and so off other phones.
  set: (name, value) => SecureStorage.set(name, value, false, false, KeychainAccess.whenUnlockedThisDeviceOnly),
  remove: (name) => SecureStorage.removeItem(name),
};

const kinds: Partial<Record<BiometryType, 'face' | 'touch'>> = {
  [BiometryType.faceId]: 'face',
  [BiometryType.faceAuthentication]: 'face',
  [BiometryType.touchId]: 'touch',
};

const codes: Partial<Record<BiometryErrorType, BiometricError>> = {
  [BiometryErrorType.biometryLockout]: 'BIOMETRIC_LOCKED_OUT',
  [BiometryErrorType.userCancel]: 'BIOMETRIC_DISMISSED',
  [BiometryErrorType.systemCancel]: 'BIOMETRIC_DISMISSED',
  [BiometryErrorType.appCancel]: 'BIOMETRIC_DISMISSED',
  [BiometryErrorType.userFallback]: 'BIOMETRIC_PIN_OR_PATTERN_DISMISSED',
  [BiometryErrorType.authenticationFailed]: 'BIOMETRIC_AUTHENTICATION_FAILED',
};

const failure = (code: BiometryErrorType, message: string) =>
  Object.assign(new Error(message), { code: codes[code] ?? code });

const none = (): Promise<never> =>
  Promise.reject(Object.assign(new Error('This phone keeps no secret'), { code: 'BIOMETRIC_NO_SECRET_FOUND' }));

export const biometrics: Device['biometrics'] = {
  async kind() {
    const { isAvailable, biometryType, code, reason } = await BiometricAuth.checkBiometry();
    if (code === BiometryErrorType.biometryLockout) throw failure(code, reason);
    return isAvailable ? (kinds[biometryType] ?? 'biometric') : 'none';
  },
  async ask({ title, description } = {}) {
    try {
      await BiometricAuth.authenticate({
        androidTitle: title ?? undefined,
        reason: description ?? undefined,
        allowDeviceCredential: false,
        // Otherwise an iPhone offers to enter its passcode, which opens nothing here.
        iosFallbackTitle: '',
      });
    } catch (error) {
      throw error instanceof BiometryError ? failure(error.code, error.message) : error;
    }
  },
  // This plugin only asks for the finger or face. The secret itself is among the `keys`.
  holdsSecret: () => Promise.resolve(false),
  keepSecret: none,
  secret: none,
  removeSecret: none,
};
