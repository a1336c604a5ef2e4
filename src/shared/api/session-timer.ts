import { events } from '../core/events';
import { ExpireSession, hasSession, stayLoggedIn } from '../session/user-session';

const minute = 60_000;

let length: number | null = null;
let can_extend = true;
let timers: ReturnType<typeof setTimeout>[] = [];

/** When the current session ends, according to the service. Sessions of members who stay signed in don't end. */
export function armSession(expiresIn: number | null, canExtend: boolean): void {
  length = stayLoggedIn() ? null : expiresIn;
  can_extend = canExtend;
  restartSession();
}

/** Each answered call restarts the countdown, as it does in the service. */
export function restartSession(): void {
  timers.forEach(clearTimeout);
  if (!length || !hasSession()) return;
  const notice = (can_extend ? 5 : 2) * minute;
  timers = [setTimeout(sessionEnded, length)];
  if (length > notice)
    timers.push(setTimeout(() => events.emit('$api:expiring-session', !can_extend), length - notice));
}

/** Reports the end of the session only once, even if the timer and a call both notice it. */
export function sessionEnded(): void {
  timers.forEach(clearTimeout);
  if (!hasSession()) return;
  ExpireSession();
  events.emit('$api:expired-session');
}

events.subscribe('$api:in-session', restartSession);
events.subscribe('$api:renew-session', restartSession);
