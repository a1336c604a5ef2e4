import { baseUrl } from './addresses';
import { events, type NavigateRequest } from './events';

type Options = Pick<NavigateRequest, 'method' | 'state' | 'own'>;

/**
 * Every navigation to an address starts here. The address is encoded as a whole, so that its "?", "&" and "#" can't be
 * read as part of another address that contains it. With "replace", the back button skips the page that is left.
 */
export const navigateTo = (address: string, options: Options = {}): void =>
  events.emit('$page:navigate', { url: encodeURIComponent(address), ...options });

/** Puts any text into an address: addressOf`/merchants/${'A/B'}?near=${'50% Off'}`. */
export const addressOf = (parts: TemplateStringsArray, ...texts: string[]): string =>
  // The router reads brackets in a path as its own syntax, and encodeURIComponent leaves them.
  String.raw(
    { raw: parts },
    ...texts.map((text) => encodeURIComponent(text).replace(/\(/g, '%28').replace(/\)/g, '%29')),
  );

/** The address without query and fragment. */
export const pathOf = (address: string): string => address.split(/[?#]/)[0] ?? '';

/** The app's own address, also when the caller is one of the older pages, which are in a frame. */
export const appLocation = (): Location => (window.top ?? window).location;

/** Path, query and fragment of an address that came from outside, if it stays in the app. */
export function inAppPath(address: string | null | undefined): string | null {
  if (!address) return null;
  const url = URL.parse(address, location.origin);
  if (!url) return null;
  // These are compared because "capacitor://localhost", the app's address on an iPhone, needn't have an origin.
  const isOurs = (own: Pick<URL, 'protocol' | 'host'> | null): boolean =>
    own?.protocol === url.protocol && own.host === url.host;
  return isOurs(location) || isOurs(URL.parse(baseUrl(), location.origin))
    ? withoutFolder(url.pathname) + url.search + url.hash
    : null;
}

/** An update of the app is installed in a folder of its own, which is not part of the app's addresses. */
function withoutFolder(path: string): string {
  const folder = new URL(document.baseURI).pathname.replace(/[^/]*$/, '');
  return path.startsWith(folder) ? path.slice(folder.length - 1) : path;
}
