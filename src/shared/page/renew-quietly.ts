import type { CurrentPage } from './current-page';
import { holdsInput } from './unsaved';

/** Pages of the older application are used inside its frame, where this window notices only the focus. */
const isInFrame = (): boolean => document.activeElement instanceof HTMLIFrameElement;

let waiting: AbortController | undefined;

/**
 * Reloads the open page's data after a change that was made elsewhere. If the member would lose something, this waits
 * until they have saved or given it up.
 */
export function renewQuietly(current: CurrentPage): void {
  waiting?.abort();
  if (!holdsInput() && !isInFrame()) return void current.Renew();
  waiting = new AbortController();
  const { pathname } = location;
  const again = (): void => {
    if (location.pathname === pathname) renewQuietly(current);
  };
  document.addEventListener('click', () => void setTimeout(again), { once: true, signal: waiting.signal });
}
