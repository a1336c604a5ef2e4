/*
 * Pins down which paths count as lying below another page, first for a full member and then for
 * the two names whose answer depends on the member.
 */
import { expect, it } from 'vitest';
import './routes';
import { isSubPageRoute } from './sub-pages';

it.each([
  ['/accounts', false],
  ['/accounts/7?tab=details', true],
  ['/personal-loan-calculator', true],
  ['/news/', true],
  ['/newsletter', false],
  ['/homepage', false],
  ['/credit-cards/', true],
])('%s is below another page: %s', (path, below) =>
  expect(isSubPageRoute(path, { full: true, credit_builder: false })).toBe(below),
);

it('makes exceptions for the homepage of the credit builder and the card search of visitors', () => {
  // Both names are answered from the member's flags alone, before any page is looked up.
  expect(isSubPageRoute('/homepage', { full: false, credit_builder: true })).toBe(true);
  expect(isSubPageRoute('/credit-cards', { full: false, credit_builder: false })).toBe(false);
});
