import { appLocation, inAppPath, navigateTo } from '../core/navigate';

/** Handles links in texts that come from the service. The router has already handled the links in our templates. */
export function hookLinks(): void {
  document.body.addEventListener('click', (event) => {
    const link = event.target;
    if (!(link instanceof HTMLAnchorElement) || event.defaultPrevented) return;
    const href = link.getAttribute('href');
    if (!href || /^\s*javascript:/i.test(href)) return;
    event.preventDefault();
    if (link.closest('[zing-touch]')) return;
    // The browser would resolve "#…" against the app's root, not against the current page.
    const { pathname, search } = appLocation();
    if (href.startsWith('#')) navigateTo(inAppPath(pathname + search + href) ?? '/');
    else window.open(link.href, link.target || '_blank');
  });
}
