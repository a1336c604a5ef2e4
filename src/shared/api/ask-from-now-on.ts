import { setStayLoggedIn, stayLoggedIn } from '../session/user-session';
import { API } from './api';

/**
 * To be called when the member has set up a PIN or biometrics: from now on the app asks for it instead of staying open.
 */
export async function askFromNowOn(): Promise<void> {
  if (!stayLoggedIn()) return;
  setStayLoggedIn(false);
  // Without a connection, this session doesn't end by itself. The app still locks, and asks when it starts.
  await API.fetch({ data: { action: 'end_when_idle' }, events: false }).catch(() => undefined);
}
