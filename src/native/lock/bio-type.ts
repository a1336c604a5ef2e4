/** What the phone's biometrics are called on it. */
export function bioType(kind: string, is_ios: boolean): string {
  if (kind === 'face') return is_ios ? 'Face ID' : 'Face Authentication';
  return kind === 'touch' && is_ios ? 'Touch ID' : 'Fingerprint';
}
