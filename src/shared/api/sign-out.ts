import { clearQFID } from '../http/visit';
import { clearUserInfo } from '../session/user-session';
import { API } from './api';

/** Ends the session and forgets the member. It rejects when the service didn't hear of it; this device forgets all the same. */
export async function signOut(): Promise<void> {
  try {
    await API.fetch({ data: { action: 'logout_me_out' }, needs_session: false, retry: 1, events: false });
  } finally {
    // The service begins a new visit when somebody signs out.
    clearQFID();
    clearUserInfo();
  }
}
