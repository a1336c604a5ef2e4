import { addressKind } from '../core/address-kind';
import { appLocation, inAppPath, navigateTo } from '../core/navigate';

/** Opens a link as the app does: its pages in place, everything else by the one opener, which judges the address. */
export function openLink(link: HTMLAnchorElement, target = link.target): void {
  const href = link.getAttribute('href');
  if (!href || /^\s*javascript:/i.test(href)) return;
  // The browser would count it from the app's root.
  const path = href.startsWith('#') ? appLocation().pathname + appLocation().search + href : inAppPath(link.href);
  if (path && addressKind(path) === 'page') navigateTo(path);
  else window.open(link.href, target || '_blank', 'noopener');
}
