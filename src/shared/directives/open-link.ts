import { addressKind } from '../core/address-kind';
import { appLocation, inAppPath, navigateTo } from '../core/navigate';

/**
 * Opens a link like the rest of the app: its own pages in place, everything else through `window.open`, which checks
 * the address.
 */
export function openLink(link: HTMLAnchorElement, target = link.target): void {
  const href = link.getAttribute('href');
  if (!href || /^\s*javascript:/i.test(href)) return;
  // The browser would resolve "#…" against the app's root, not against the current page.
  const path = href.startsWith('#') ? appLocation().pathname + appLocation().search + href : inAppPath(link.href);
  if (path && addressKind(path) === 'page') navigateTo(path);
  else window.open(link.href, target || '_blank', 'noopener');
}
