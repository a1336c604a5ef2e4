/** The sensor decides. Only if the phone doesn't name it, its model does. */
const kinds: readonly [label: string, platform: string, kinds: readonly string[]][] = [
  ['Face ID Authentication', 'iosx', ['face', 'face id', 'faceid']],
  ['Touch ID Authentication', 'ios', ['touch', 'touch id', 'touchid']],
];

/** The phone's own name for its biometrics, such as "Face ID". */
export function GetBiometricLabel(platform: string, kind: string): string {
  const usual = 'Biometric Authentication';
  if (platform === 'android') return usual;
  const match =
    kinds.find(([, , names]) => names.includes(kind.toLowerCase())) ?? kinds.find(([, own]) => platform === own);
  return match?.[0] ?? usual;
}
