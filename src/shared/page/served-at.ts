import { type Route, type UrlMatcher, UrlSegment } from '@angular/router';
import { addressPattern } from '../../../contract/addresses.ts';

/**
 * Matches a route at its path. A path with a star matches many addresses; the actual one is in the parameter `address`.
 */
export const servedAt = (path: string): Pick<Route, 'path' | 'matcher'> =>
  path.includes('*') ? { matcher: fitting(addressPattern(path)) } : { path };

const fitting =
  (form: RegExp): UrlMatcher =>
  (segments) => {
    const address = segments.map((part) => part.path).join('/');
    return form.test(address) ? { consumed: segments, posParams: { address: new UrlSegment(address, {}) } } : null;
  };
