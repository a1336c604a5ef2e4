/*
 * Runs the biometric sign-in against a store in memory and a mocked prompt, for a phone whose
 * prompt only asks. The steps build on each other, so their order matters.
 */
import { expect, it, vi } from 'vitest';
import { getAuthBiometric, saveAuthBiometric, verifyCredentialsStore } from '../app-auth';
import { Device } from '../device';

it("a prompt that stores no secret comes before the store is read, and a second member's password isn't saved unasked", async () => {
  const secure = new Map<string, string>();
  const ask = vi.fn(() => Promise.resolve());
  Device.keys.get = (name) => Promise.resolve(secure.get(name) ?? null);
  Device.keys.set = (name, value) => Promise.resolve(void secure.set(name, value));
  Device.keys.remove = (name) => Promise.resolve(void secure.delete(name));
  Device.biometrics.kind = () => Promise.resolve('touch');
  // Must be set before the first call below, because `biometricPlace` asks once and keeps the
  // answer.
  Device.biometrics.holdsSecret = () => Promise.resolve(false);
  Device.biometrics.ask = ask;

  await expect(getAuthBiometric()).rejects.toThrow('BIOMETRIC_NO_SECRET_FOUND');
  await saveAuthBiometric('maya@quill.test', 'one');
  // Neither the read from an empty store nor the saving may show a prompt.
  expect(ask).not.toHaveBeenCalled();
  expect(await getAuthBiometric()).toEqual({ email: 'maya@quill.test', password: 'one' });
  expect(ask).toHaveBeenCalledOnce();

  expect(await verifyCredentialsStore('maya@quill.test', 'one')).toBe('AUTH_REQUIRED');
  expect(await verifyCredentialsStore('ana@quill.test', 'two')).toBe('TOUCH_SETUP');
  // From here the prompt fails, and its code must reach the caller although a password is stored.
  ask.mockRejectedValue(Object.assign(new Error('x'), { code: 'BIOMETRIC_AUTHENTICATION_FAILED' }));
  await expect(getAuthBiometric()).rejects.toThrow('BIOMETRIC_AUTHENTICATION_FAILED');
});
