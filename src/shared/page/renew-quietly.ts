import type { CurrentPage } from './current-page';

/** The path of the page on which the member last typed or tapped something. */
let used = '';
for (const sign of ['input', 'click'])
  document.addEventListener(sign, () => void (used = location.pathname), { capture: true });

/** Pages of the older application are used inside its frame, where this window notices only the focus. */
const isUsed = (): boolean => used === location.pathname || document.activeElement instanceof HTMLIFrameElement;

/** Reloads the open page's data after a change that was made elsewhere, unless the member has begun to use the page. */
export function renewQuietly(current: CurrentPage): void {
  if (!isUsed()) void current.Renew();
}
