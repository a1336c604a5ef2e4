import { expect, it } from 'vitest';
import { registerPages } from '../shared/core/address-kind';
import { itemAddress, searchableItems } from './spotlight-items';

it.each([
  ['home/credit-report?timeline=true', '/credit-report?timeline=true'],
  ['/credit-cards/boise-idaho', '/credit-cards/boise-idaho'],
  ['homepage', '/homepage'],
])('the result "%s" opens %s', (uri, address) => expect(itemAddress(uri)).toBe(address));

it('offers what has a page, and nothing else', () => {
  registerPages(['dashboard', 'credit-cards/:city']);
  const found = searchableItems();
  expect(found[0]?.title).toBe('Dashboard');
  expect(found.length).toBeGreaterThan(50);
  expect(found.slice(1).every(({ uri }) => uri.startsWith('/credit-cards/'))).toBe(true);
});
