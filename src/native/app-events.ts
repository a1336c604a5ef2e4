import { appState } from '../shared/core/app-state';
import { inAppPath, navigateTo } from '../shared/core/navigate';
import { hasSession } from '../shared/session/user-session';
import { isNativeApp } from '../shared/util/platform';
import { SaveLinksPayload, TakeLinksPayload } from './app-links';
import { HideSplashScreen, ShowSplashScreen } from './components/splashscreen';
import { Device } from './device';
import { expectedPause } from './expected-pause';
import { BackInForeground } from './foreground';
import { beginAbsence, lockCheck, LockOn } from './lock/lock-check';
import { SaveSpotlightPayload, TakeSpotlightPayload } from './modules/spotlight';
import { PauseEmitter, ResumeEmitter } from './notification-emitter';
import { sharedWithFrame } from './one-state';
import { AppEvents, LocalStorage, stayLoggedIn } from './page-bridge';

export { LockOn, SetLockExpireTime } from './lock/lock-check';

/** Returns true if it has handled the press. */
type BackHandler = () => unknown;
type PageLoad = (page: { url: string }) => void;

const back_handlers = sharedWithFrame<BackHandler[]>('back handlers', []);
const page_loads = sharedWithFrame<PageLoad[]>('page loads', []);

/** Adds an entry to the list, and returns a function that removes it again, once. */
function register<T>(list: T[], entry: T): () => void {
  list.push(entry);
  let there = true;
  return () => {
    const at = there ? list.indexOf(entry) : -1;
    there = false;
    if (at >= 0) list.splice(at, 1);
  };
}

export const OnBack = (handler: BackHandler): (() => void) => register(back_handlers, handler);
export const OnPageLoad = (callback: PageLoad): (() => void) => register(page_loads, callback);
export const _GetBackEvent = (): { GetHandlers(): BackHandler[] } => ({ GetHandlers: () => back_handlers });

export const Navigate = (url: string, replace?: unknown): void =>
  navigateTo(url, { method: replace ? 'replace' : 'navigate' });

/**
 * Handlers come first. Then the browser goes back, which also closes whatever is open over the page, because that has
 * its own entry in the history.
 */
function pressBack(): void {
  if (!appState.locked()) {
    if (back_handlers.toReversed().some((handle) => handle() === true)) return;
    if ('navigation' in window ? window.navigation.canGoBack : history.length > 1) return history.back();
  }
  void Device.app.minimize();
}

/**
 * The system may restart the web view while the member is away. The session is then resumed only within the time after
 * which the app would lock.
 */
function keepForRestart(lifetime?: number): void {
  const in_tab = hasSession() || null; // inside `withSession`, this would look in the wrong storage
  LocalStorage.withSession(() => LocalStorage.set('in_tab', in_tab, lifetime));
}

let signed_in = false;
let covered = false;
/** Set while the cover is about to go, because the member is back. */
let uncovering: ReturnType<typeof setTimeout> | undefined;
let absences = 0;
/** Until this time, a pause means that the system's own window opened, not that the member left. */
let expected_until = 0;

function leave(): void {
  if (appState.locked()) return;
  absences += 1;
  appState.in_background.set(true);
  PauseEmitter();
  signed_in = hasSession();
  lockCheck.armed = signed_in && isNativeApp();
  if (!lockCheck.armed || stayLoggedIn()) return;
  beginAbsence();
  keepForRestart(lockCheck.expiry);
  // The system shows its last picture of the app when the member returns, before any script of ours can lock. So the
  // page is covered when they leave.
  const still_covered = covered || uncovering !== undefined;
  clearTimeout(uncovering);
  uncovering = undefined;
  covered =
    still_covered || (!lockCheck.blocked && Date.now() > expected_until && !document.getElementById('app-splash'));
  if (covered) ShowSplashScreen();
  expected_until = 0;
}

function uncover(): void {
  uncovering = undefined;
  HideSplashScreen();
}

async function comeBack(): Promise<void> {
  if (appState.locked()) return; // The first return is still waiting for the lock to open, and continues then.
  const absence = absences;
  await LockOn().catch(() => undefined);
  if (absence !== absences) return; // The member has left again, so the next return continues.
  // `in_background` is false after a lock. If it is still true, nothing has checked yet whether the session ended.
  const ended = appState.in_background() && signed_in && !hasSession();
  appState.in_background.set(false);
  if (hasSession()) keepForRestart();
  if (ended) AppEvents.emit('$api:invalid-session');
  if (covered) uncovering = setTimeout(uncover, ended ? 1_000 : 0);
  covered = false;
  openLink(TakeLinksPayload());
  openLink(TakeSpotlightPayload());
  ResumeEmitter();
  await BackInForeground();
}

/** Whatever was sent to the member, or found on their phone, is about them. */
function openLink(address: string | null): void {
  const path = inAppPath(address);
  if (path) navigateTo(path, { own: true });
}

/**
 * The session has ended, and the homepage is loading. Until it is there, the page that the member had open is covered.
 */
function coverPage(): void {
  const away = appState.in_background() || appState.locked();
  if (!away && !inAppPath(location.href)?.startsWith('/homepage')) ShowSplashScreen();
}

/** When the system opens the app with an address, the address waits until the member may see the page. */
const opener =
  (save: (address: string) => void) =>
  (address: string): void => {
    if (appState.in_background() || appState.locked()) save(address);
    else openLink(address);
  };

function lockChanged(locked: boolean): void {
  covered = false;
  appState.locked.set(locked);
  appState.in_background.set(false);
  // A restart must not open a locked app.
  if (locked) LocalStorage.withSession(() => LocalStorage.remove('in_tab'));
}

export async function InitAppEvents(): Promise<void> {
  expectedPause.subscribe(() => (expected_until = Date.now() + 1_000));
  AppEvents.subscribe('$native:lock', () => lockChanged(true));
  AppEvents.subscribe('$native:lock:unlock', () => lockChanged(false));
  AppEvents.subscribe('$native:lock:logout', () => lockChanged(false));
  AppEvents.subscribe('$native:lock:on', () => (lockCheck.blocked = true));
  AppEvents.subscribe('$native:lock:off', () => (lockCheck.blocked = false));
  AppEvents.subscribe('$api:expired-session', coverPage);
  AppEvents.subscribe('$page:vlm:pageload', (page) => {
    // A page that was still loading when the member left has removed the cover.
    if (covered) ShowSplashScreen();
    [...page_loads].forEach((call) => call(page));
  });
  await Promise.all([
    Device.app.on('pause', leave),
    Device.app.on('resume', () => void comeBack()),
    Device.app.on('back', pressBack),
    Device.app.onOpen(opener(SaveLinksPayload)),
    // Not every phone has a search that can open the app.
    Device.search.onOpen(opener(SaveSpotlightPayload)).catch(() => undefined),
  ]);
}
