/*
 * Checks which addresses lead to a page, the service or nowhere, and which ones `inAppPath`
 * reduces to a path.
 */
import { expect, it } from 'vitest';
import { addressKind, registerPages } from './address-kind';
import { inAppPath } from './navigate';

it.each([
  ['/settings?tab=billing#top', 'page'],
  ['/home/settings/', 'page'],
  ['/settings/billing', 'none'],
  ['/accounts/A%2FB/edit', 'page'],
  ['/accounts/7', 'none'],
  ['/banks/any/where', 'page'],
  ['/best-credit-cards', 'page'],
  ['/best', 'none'],
  ['/media/private/receipt.pdf', 'service'],
  ['//elsewhere.test/settings', 'none'],
])('%s leads to: %s', (address, kind) => {
  // No page rows are registered, so each "page" above comes from these other paths; "/best" lacks
  // the hyphen of "best-*".
  registerPages([], ['settings', 'accounts/:id/edit', 'banks/**', 'best-*']);
  expect(addressKind(address)).toBe(kind);
});

// URL parsing reads "/\" like "//", so a host follows. "/home" stays here, though `addressKind`
// drops it.
it.each([
  ['/settings?tab=a%26b#top', '/settings?tab=a%26b#top'],
  [`${location.origin}/home/goals`, '/home/goals'],
  ['//elsewhere.test/settings', null],
  ['/\\elsewhere.test', null],
  ['https://elsewhere.test/', null],
  ['javascript:alert(1)', null],
  ['', null],
])('"%s" becomes the path %s', (address, path) => expect(inAppPath(address)).toBe(path));
