import { expect, it } from 'vitest';
import { GetBiometricLabel } from './biometric-label';

it.each([
  ['android', 'face', 'Biometric Authentication'],
  ['iosx', 'touch', 'Touch ID Authentication'],
  ['iosx', 'biometric', 'Face ID Authentication'],
  ['ios', 'Touch ID', 'Touch ID Authentication'],
  ['ios', 'FaceID', 'Face ID Authentication'],
  ['web', 'iris', 'Biometric Authentication'],
])('%s with %s: %s', (platform, kind, label) => {
  expect(GetBiometricLabel(platform, kind)).toBe(label);
});
