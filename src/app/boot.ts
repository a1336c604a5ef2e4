import { readSignOn } from '../native/sign-on';
import { reportIfSlow } from '../native/updates-ready';
import { getUserSession, HttpFailure, Set } from '../shared/api/api';
import { checkSession, sessionEnded } from '../shared/api/session-timer';
import { Cookies } from '../shared/core/cookies';
import { events } from '../shared/core/events';
import { captureException } from '../shared/core/report';
import { LocalStorage } from '../shared/core/stored';
import { clearQFID } from '../shared/http/visit';
import { startOverForOther } from '../shared/session/other-tab';
import { ExpireSession, hasSession, mayGoOn } from '../shared/session/user-session';

/** Prepares the environment and resumes a saved session. The app starts even if something fails here. */
export async function Boot(): Promise<void> {
  try {
    Set();
    await ReadCookies(true);
    setInterval(() => void ReadCookies(), 5_000);
    events.subscribe('$api:in-session', () => void readSignOn());
    // Other tabs follow before anybody types in them.
    addEventListener('storage', startOverForOther);
    LocalStorage.remove('is_report_ready');
    clearQFID();
    if (!mayGoOn()) return ExpireSession();
    await reportIfSlow(resume());
  } catch (error) {
    captureException(new Error('Environment setup failed', { cause: error }));
  }
}

async function resume(): Promise<void> {
  for (;;) {
    try {
      await getUserSession();
      return events.emit('$login:success', null);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (failure.type === 'session') return ExpireSession();
      // Without an answer, nobody knows whether the session still exists. The app waits until the service tells.
      await (await import('./no-connection')).untilNextTry(failure);
    }
  }
}

/** Both cookies come with every answer: who is signed in, and whether they still are. */
async function ReadCookies(first = false): Promise<void> {
  await readSignOn();
  if (first || !hasSession()) return;
  if (Cookies.get('cy_sess_active')) checkSession();
  else sessionEnded();
}
