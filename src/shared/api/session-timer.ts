import { events } from '../core/events';
import { LocalStorage } from '../core/stored';
import { ExpireSession, hasSession, stayLoggedIn } from '../session/user-session';

const minute = 60_000;

let length: number | null = null;
let can_extend = true;
let has_warned = false;
/** The end that this tab's last call has led to. */
let own_end = 0;

/** How long the session lasts without a call, according to the service. Sessions of members who stay signed in don't end. */
export function armSession(expiresIn: number | null, canExtend: boolean): void {
  length = stayLoggedIn() ? null : expiresIn;
  can_extend = canExtend;
  restartSession();
}

/** Each answered call restarts the countdown, as it does in the service. All tabs have the same session. */
export function restartSession(): void {
  if (length && hasSession()) LocalStorage.set('session_ends', (own_end = Date.now() + length));
}

/** Called every few seconds. A timer for the end itself would stop while the computer sleeps. */
export function checkSession(): void {
  const ends = LocalStorage.get('session_ends');
  if (!length || !ends || !hasSession()) return;
  const left = ends - Date.now();
  const notice = (can_extend ? 5 : 2) * minute;
  const is_ending = left <= notice && length > notice;
  if (left <= 0) sessionEnded();
  else if (is_ending && !has_warned) events.emit('$api:expiring-session', !can_extend);
  else if (!is_ending && has_warned && ends !== own_end) events.emit('$api:extended-session');
  has_warned = is_ending;
}

/** Reports the end of the session only once, even if the countdown and a call both notice it. */
export function sessionEnded(): void {
  if (!hasSession()) return;
  ExpireSession();
  events.emit('$api:expired-session');
}

events.subscribe('$api:in-session', restartSession);
events.subscribe('$api:renew-session', restartSession);
