import type { ActivatedRouteSnapshot } from '@angular/router';
import { isWeb } from '../../../shared/util/platform';

/**
 * On the web, the older application has its own address, which opens in the whole window. The promise never settles, so
 * that nothing else happens on this page until it has been replaced.
 */
export function NgOneLinkRedirect({
  url,
  queryParams,
}: Pick<ActivatedRouteSnapshot, 'url' | 'queryParams'>): Promise<boolean> {
  if (!isWeb()) return Promise.resolve(true);
  const path = url.map(({ path: part }) => encodeURIComponent(part)).join('/');
  const query = new URLSearchParams(queryParams).toString();
  const address = `/${path.startsWith('home/') ? '' : 'home/'}${path}${query && `?${query}`}`;
  window.open(address.replace('//', '/'), '_top');
  return new Promise(() => undefined);
}
