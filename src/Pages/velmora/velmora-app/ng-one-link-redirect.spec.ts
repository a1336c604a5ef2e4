import { UrlSegment } from '@angular/router';
import { afterAll, expect, it, vi } from 'vitest';

// The first module that asks decides once whether this is the web or the phone app.
sessionStorage.setItem('shell', 'web');
vi.resetModules();
const { NgOneLinkRedirect } = await import('./ng-one-link-redirect');
afterAll(() => sessionStorage.removeItem('shell'));

it.each([
  { path: 'credit-report', query: { a: '1' }, opens: '/home/credit-report?a=1' },
  { path: 'home/report', query: { of: 'AT&T' }, opens: '/home/report?of=AT%26T' },
])('on the web $path is the older application, at $opens', ({ path, query, opens }) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const url = path.split('/').map((part) => new UrlSegment(part, {}));
  void NgOneLinkRedirect({ url, queryParams: query });
  expect(open).toHaveBeenCalledWith(opens, '_top');
});
