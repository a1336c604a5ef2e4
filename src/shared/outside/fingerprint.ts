import { settings } from '../core/settings';

/** An id that tells this browser apart from others. Rejects if the code can't be loaded. */
export async function browserId(): Promise<string> {
  if (!settings.fingerprint) return 'sample-device';
  const { default: fingerprint } = await import('@fingerprintjs/fingerprintjs');
  return (await (await fingerprint.load()).get()).visitorId;
}
