import { ClearLinksPayload } from '../app-links';
import { GetUpTime } from '../app-utilities';
import { HideSplashScreen } from '../components/splashscreen';
import { ClearSpotlightPayload } from '../modules/spotlight';
import { ClearPayload } from '../notification-emitter';
import { sharedWithFrame } from '../one-state';
import { AppEvents, stayLoggedIn } from '../page-bridge';

export const lockCheck = sharedWithFrame('lock check', {
  /** The app locks after this many milliseconds away. */
  expiry: 900_000,
  /** When the absence began: by the phone's own running time, which nobody can change, and by the clock. */
  up_time: 0,
  clock: 0,
  /** A member is signed in, so an absence counts. */
  armed: false,
  blocked: false,
});

export const SetLockExpireTime = (ms: number): void => void (lockCheck.expiry = ms);

/** NaN if the phone can't tell. */
const upTimeNow = (): Promise<number> => GetUpTime().catch(() => NaN);

function countFrom(up_time: number): void {
  lockCheck.up_time = up_time;
  lockCheck.clock = Date.now();
}

let counting: Promise<void> = Promise.resolve();

/**
 * Counts the absence from now, not from the last return. So a long use followed by a moment away doesn't lock the app.
 */
export function beginAbsence(): void {
  countFrom(NaN);
  counting = upTimeNow().then((now) => void (lockCheck.up_time = now));
}

/**
 * How long the member was away. Without the phone's running time, the clock decides. If the clock was set back, any
 * time may have passed, so the app locks.
 */
function absence(up_time: number): number {
  const away = up_time - lockCheck.up_time;
  const by_clock = Date.now() - lockCheck.clock;
  return isNaN(away) ? (by_clock < 0 ? Infinity : by_clock) : away;
}

let locking: Promise<void> | null = null;

/**
 * Locks the app after a long absence. Resolves when the member may continue, and rejects if they logged out instead.
 */
export async function LockOn(upTime?: number): Promise<void> {
  if (stayLoggedIn() || lockCheck.blocked) return;
  await counting;
  const now = upTime || (await upTimeNow());
  if (locking) return locking;
  if (!lockCheck.armed) return;
  const away = absence(now);
  countFrom(now);
  if (away > lockCheck.expiry) await lock();
}

function lock(): Promise<void> {
  locking = new Promise<void>((resolve, reject) => {
    const end = (settle: () => void) => (): void => {
      for (const subscription of listening) subscription.unsubscribe();
      locking = null;
      settle();
    };
    const leave = (): void => {
      for (const clear of [ClearLinksPayload, ClearPayload, ClearSpotlightPayload]) clear();
      reject(null);
    };
    const listening = [
      AppEvents.subscribe('$native:lock:unlock', end(resolve)),
      AppEvents.subscribe('$native:lock:logout', end(leave)),
    ];
  });
  HideSplashScreen();
  AppEvents.emit('$native:lock');
  return locking;
}
