import type { CurrentPage } from './current-page';

/** The path of the page on which the member last typed or tapped something. */
let used = '';
for (const sign of ['input', 'click'])
  document.addEventListener(sign, () => void (used = location.pathname), { capture: true });

/** Reloads the open page's data after a change that was made elsewhere, unless the member has begun to use the page. */
export function renewQuietly(current: CurrentPage): void {
  // What happens inside the older application's frame isn't heard here, but the frame then has the focus.
  const in_frame = document.activeElement instanceof HTMLIFrameElement;
  if (used !== location.pathname && !in_frame) void current.Renew();
}
