import { events } from '../../shared/core/events';
import { resetKeys, saveAuth, saveAuthBiometric, verifyCredentialsStore } from '../app-auth';
import * as storage from '../app-storage';

/**
 * An iPhone keeps the secrets of an app that was deleted, but not what the member chose there. So after the app was
 * installed again, they are asked anew.
 */
async function noteSignIn(): Promise<void> {
  if (await storage.iKey('has_logged')) return;
  await resetKeys();
  await storage.set('has_logged', true);
}

/**
 * Called after each sign-in with a password. Saves the password for the next time, or asks the member how to save it.
 */
export async function StoreCredentials(email: string, password: string): Promise<null> {
  await noteSignIn().catch(() => undefined);
  const step = await verifyCredentialsStore(email, password);
  if (step === 'AUTH_PIN_SAVE') await saveAuth(email, password).catch(() => undefined);
  if (step === 'AUTH_REQUIRED') await saveAuthBiometric(email, password).catch(() => undefined);
  if (step === 'TOUCH_SETUP' || step === 'PIN_NEEDED') await setUp(email, password);
  return null;
}

const setUp = (email: string, password: string): Promise<void> =>
  new Promise((resolve) => {
    const done = events.subscribe('$native:lock-setup:done', () => {
      done.unsubscribe();
      resolve();
    });
    events.emit('$native:lock-setup:open', { email, password });
  });
