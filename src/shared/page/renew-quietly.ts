import type { CurrentPage } from './current-page';
import { forgetUse, isInUse } from './unsaved';

/** Pages of the older application are used inside its frame, where this window notices only the focus. */
const isInFrame = (): boolean => document.activeElement instanceof HTMLIFrameElement;

/** Whether a dialog says why something was refused. The page could close it: what it is about may no longer exist. */
const hasProblem = (): boolean =>
  [...document.querySelectorAll('[role=dialog] [role=alert]')].some((message) => message.textContent.trim() !== '');

/** Milliseconds until the next look. */
const pause = 1000;
let waiting: ReturnType<typeof setTimeout> | undefined;

/**
 * Reloads the open page's data after a change that was made elsewhere. If the member would lose something, this waits
 * until they have saved, read or given it up.
 */
export function renewQuietly(current: CurrentPage): void {
  clearTimeout(waiting);
  if (!isInUse() && !hasProblem() && !isInFrame()) {
    forgetUse(); // new data changes what fields show
    return void current.Renew();
  }
  const { pathname } = location;
  waiting = setTimeout(() => {
    if (location.pathname === pathname) renewQuietly(current);
  }, pause);
}
