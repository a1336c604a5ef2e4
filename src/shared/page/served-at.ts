import type { Route, UrlMatcher } from '@angular/router';
import { addressForm } from '../../../contract/addresses.ts';

/** Where a route is: at its path, or at all addresses that fit one with a star. */
export const servedAt = (path: string): Pick<Route, 'path' | 'matcher'> =>
  path.includes('*') ? { matcher: fitting(addressForm(path)) } : { path };

const fitting =
  (form: RegExp): UrlMatcher =>
  (segments) =>
    form.test(segments.map((part) => part.path).join('/')) ? { consumed: segments } : null;
