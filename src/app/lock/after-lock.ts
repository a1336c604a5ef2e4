import type { Credentials } from '../../native/app-auth';
import { requestLogin } from '../../Pages/join/login/login-request';
import { getUserSession, HttpFailure } from '../../shared/api/api';
import { HandleLoginData } from '../../shared/join/join-module';
import { apiSession } from '../../shared/session/api-session';
import { hasSession } from '../../shared/session/user-session';

/**
 * Asks the service whether the session still exists. Without a connection nobody knows: then it counts as running, and
 * the page shows the problem.
 */
async function isRunning(): Promise<boolean> {
  if (!hasSession()) return false;
  apiSession(null);
  return getUserSession().then(
    () => true,
    (failure: unknown) => !(failure instanceof HttpFailure && failure.type === 'session'),
  );
}

/**
 * If the session ended while the app was locked, this signs in again with the saved credentials. Returns false when the
 * member has to sign in themselves.
 */
export async function renewSession({ email, password }: Credentials): Promise<boolean> {
  if (await isRunning()) return true;
  if (!email || !password) return false;
  try {
    const reply = await requestLogin({ email, password, remember: false });
    if (!reply.error) HandleLoginData({ ...reply, remember: false });
    return !reply.error;
  } catch {
    return false;
  }
}
