import { clearQFID } from '../http/visit';
import { clearUserInfo } from '../session/user-session';
import { API } from './api';

/**
 * Ends the session and forgets the member. This device forgets them even if the service can't be reached; then it
 * rejects.
 */
export async function signOut(): Promise<void> {
  try {
    await API.fetch({ data: { action: 'logout_me_out' }, needs_session: false, retry: 1, events: false });
  } finally {
    // The service begins a new visit when somebody signs out.
    clearQFID();
    clearUserInfo();
  }
}
