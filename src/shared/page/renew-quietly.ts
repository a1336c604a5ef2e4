import type { CurrentPage } from './current-page';
import { holdsInput } from './unsaved';

/** Pages of the older application are used inside its frame, where this window notices only the focus. */
const isInFrame = (): boolean => document.activeElement instanceof HTMLIFrameElement;

/** Reloads the open page's data after a change that was made elsewhere, unless the member would lose something. */
export function renewQuietly(current: CurrentPage): void {
  if (!holdsInput() && !isInFrame()) void current.Renew();
}
