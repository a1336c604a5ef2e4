import { appLocation, inAppPath, navigateTo } from '../core/navigate';

/** Links in texts of the service. Those of our templates are the router's, which has taken them by now. */
export function hookLinks(): void {
  document.body.addEventListener('click', (event) => {
    const link = event.target;
    if (!(link instanceof HTMLAnchorElement) || event.defaultPrevented) return;
    const href = link.getAttribute('href');
    if (!href || /^\s*javascript:/i.test(href)) return;
    event.preventDefault();
    if (link.closest('[zing-touch]')) return;
    // The browser would count it from the app's root.
    const { pathname, search } = appLocation();
    if (href.startsWith('#')) navigateTo(inAppPath(pathname + search + href) ?? '/');
    else window.open(link.href, link.target || '_blank');
  });
}
