import { settings } from '../core/settings';

/** Tells this browser apart from others. Rejects when its code can't be loaded. */
export async function browserId(): Promise<string> {
  if (!settings.fingerprint) return 'sample-device';
  const { default: fingerprint } = await import('@fingerprintjs/fingerprintjs');
  return (await (await fingerprint.load()).get()).visitorId;
}
