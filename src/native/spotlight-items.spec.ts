/*
 * Checks that the list's different spellings lead to one form of address, and that items without a
 * registered page are left out.
 */
import { expect, it } from 'vitest';
import { registerPages } from '../shared/core/address-kind';
import { itemAddress, searchableItems } from './spotlight-items';

it.each([
  ['home/credit-report?timeline=true', '/credit-report?timeline=true'],
  ['/credit-cards/boise-idaho', '/credit-cards/boise-idaho'],
  ['homepage', '/homepage'],
])('the result "%s" opens %s', (uri, address) => expect(itemAddress(uri)).toBe(address));

it('offers only items that have a page', () => {
  // Only these two patterns count as pages, so the dashboard comes first and everything after it
  // must be a city.
  registerPages([], ['dashboard', 'credit-cards/:city']);
  const items = searchableItems();
  expect(items[0]?.title).toBe('Dashboard');
  expect(items.length).toBeGreaterThan(50);
  expect(items.slice(1).every(({ uri }) => uri.startsWith('/credit-cards/'))).toBe(true);
});
