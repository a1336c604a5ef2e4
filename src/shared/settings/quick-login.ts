import type { EmailRecord } from '../../../contract/settings.ts';
import { events } from '../core/events';
import { captureException } from '../core/report';
import { isNativeApp } from '../util/platform';

/**
 * Passes on the answer to a change of the member's addresses, and saves the primary one on the phone, so that a PIN or
 * biometrics still sign in. This belongs to the call: the member may have left the page when the answer comes.
 */
export async function keepAddress<A extends object>(answer: A): Promise<A> {
  const { emails } = answer as { emails?: readonly EmailRecord[] };
  const email = emails?.find(({ primary }) => primary)?.value;
  if (email && isNativeApp()) {
    const { saveUser } = await import('../../native/app-auth');
    await saveUser(email).catch(captureException);
  }
  return answer;
}

/**
 * Passes on the answer to a change of the password, and updates the one that the phone stores for signing in with a PIN
 * or biometrics. If neither is set up, nothing is stored.
 */
export async function keepNewPassword<A extends object>(answer: A, email: string, password: string): Promise<A> {
  if (!isNativeApp()) return answer;
  const { checkAuthBiometric, getUser, saveAuth, saveAuthBiometric } = await import('../../native/app-auth');
  if (!(await getUser().catch(() => null))) return answer;
  const by_biometrics = await checkAuthBiometric().then(
    () => true,
    () => false,
  );
  const saved = by_biometrics
    ? saveAuthBiometric(email, password, 'Confirm your identity', 'Authenticate in order to save your password')
    : saveAuth(email, password);
  await saved.catch(() =>
    events.emit('$app:error', {
      content:
        'Your password was updated, but failed to be saved on your device. Log out and log in again to save your password',
      generic: false,
    }),
  );
  return answer;
}
