import type { Credentials } from '../../native/app-auth';
import { requestLogin } from '../../Pages/join/login/login-request';
import { getUserSession, HttpFailure } from '../../shared/api/api';
import { HandleLoginData } from '../../shared/join/join-module';
import { apiSession } from '../../shared/session/api-session';
import { hasSession } from '../../shared/session/user-session';

/** Asks the service anew. Without a connection nobody knows, and the page says that itself. */
async function isRunning(): Promise<boolean> {
  if (!hasSession()) return false;
  apiSession(null);
  return getUserSession().then(
    () => true,
    (failure: unknown) => !(failure instanceof HttpFailure && failure.type === 'session'),
  );
}

/** A session that ended behind the lock is begun anew with what is kept. False: the member has to sign in. */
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
