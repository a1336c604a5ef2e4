import { type Route, type UrlMatcher, UrlSegment } from '@angular/router';
import { addressForm } from '../../../contract/addresses.ts';

/** Where a route is: at its path, or at all addresses that fit one with a star. These are then in the parameter `address`. */
export const servedAt = (path: string): Pick<Route, 'path' | 'matcher'> =>
  path.includes('*') ? { matcher: fitting(addressForm(path)) } : { path };

const fitting =
  (form: RegExp): UrlMatcher =>
  (segments) => {
    const address = segments.map((part) => part.path).join('/');
    return form.test(address) ? { consumed: segments, posParams: { address: new UrlSegment(address, {}) } } : null;
  };
