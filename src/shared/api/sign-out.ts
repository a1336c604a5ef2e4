import { endVisit } from '../http/http-module';
import { clearUserInfo } from '../session/user-session';
import { apiSession, identify } from './api';

/** Forgets the member on this device at once. Then it tells the service, and rejects if that fails. */
export function signOut(): Promise<void> {
  const headers = identify(apiSession());
  clearUserInfo();
  const action = 'logout_me_out';
  return endVisit({
    query: { user_action: action },
    data: { action },
    headers,
    retry: 1,
    events: false,
  });
}
