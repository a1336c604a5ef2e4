import { endVisit } from '../http/http-module';
import { clearUserInfo, ExpireSession } from '../session/user-session';
import { apiSession, identify } from './api';

/** Forgets the member on this device at once. Then it tells the service, and rejects if that fails. */
export const signOut = (): Promise<void> => end(clearUserInfo);

/** The same, but the member is expected to sign in again, and to find everything as it was. */
export const endSession = (): Promise<void> => end(ExpireSession);

function end(forget: () => void): Promise<void> {
  const headers = identify(apiSession());
  forget();
  const action = 'logout_me_out';
  return endVisit({
    query: { user_action: action },
    data: { action },
    headers,
    retry: 1,
    events: false,
  });
}
