/** The name that the phone gives to its biometrics. */
export function bioType(kind: string, is_ios: boolean): string {
  if (kind === 'face') return is_ios ? 'Face ID' : 'Face Authentication';
  return kind === 'touch' && is_ios ? 'Touch ID' : 'Fingerprint';
}
