/** Where the phone's push service reaches this device. */
export interface PushRegistration {
  token: string;
  /** The previous token, which is no longer valid. */
  previous: string | null;
  /** The member wants no notifications here. */
  state?: 'disabled';
}

/** A newer bundle of the app. The company's key has signed its label, build number, app version and checksum. */
export interface UpdatePackage {
  label: string;
  /** Each bundle has a higher number than the one before. */
  build: number;
  /** The version of the installed app that the bundle was built for. */
  appVersion: string;
  /** SHA-256 of the download, in hexadecimal. */
  checksum: string;
  signature: string;
  url: string;
}

/** The text that is signed: one value on each line. */
export const signedText = ({ label, build, appVersion, checksum }: Omit<UpdatePackage, 'signature' | 'url'>): string =>
  [label, build, appVersion, checksum].join('\n');

export interface NativeCalls {
  /** Visitors can call this too. Their device belongs to nobody until somebody signs in. */
  'notifications/RegisterDevice': { data: PushRegistration; answer: object };
  /** The newest version of the app in each store. */
  'GET /quillfin/app/updates.json': { answer: { android?: string; ios?: string } };
  /** The newest bundle for the installed app, if it isn't running already. */
  'GET /quillfin/app/bundle.json': {
    data: { deployment: string; appVersion: string; label?: string };
    answer: { update: UpdatePackage | null };
  };
}
