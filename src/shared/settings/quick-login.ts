import { events } from '../core/events';

/**
 * Updates the password that the phone stores for signing in with a PIN or biometrics. If neither is set up, nothing is
 * stored.
 */
export async function keepNewPassword(email: string, password: string): Promise<void> {
  const { checkAuthBiometric, getUser, saveAuth, saveAuthBiometric } = await import('../../native/app-auth');
  if (!(await getUser().catch(() => null))) return;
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
}
