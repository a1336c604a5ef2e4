/*
 * Checks the table of addresses as a whole: which page lies above another, where the menu shows,
 * and that redirects lead somewhere. Importing `routes` also runs its `registerPages` call, which
 * hands `address-kind` the pages that these lookups need.
 */
import { expect, it } from 'vitest';
import { hasLeftSide } from '../Pages/velmora/velmora-app/areas';
import { addressKind, pageAbove, pageAddresses, pageAt } from '../shared/core/address-kind';
import { routes } from './routes';

// An old prefix, a query or a slash at the end doesn't change the result: `/home/settings/login/`
// still leads up to `/settings`.
it.each([
  ['/profile/harbor-bank-5301i', '/'],
  ['/attorneys/bankruptcy/albany-ny', '/'],
  ['/d/larkspur-double-cash-back-304c', '/credit-cards'],
  ['/b/bayline-savings-4102', '/savings-accounts'],
  ['/ci/results', '/cheap-car-insurance'],
  ['/transactions/merchants/Harbor%20Coffee', '/transactions'],
  ['/credit-report/account/t10427-7', '/credit-report'],
  ['/credit-builder/details/lakeline-power?from=mail', '/credit-builder'],
  ['/quillmark/retirement/income', '/quillmark'],
  ['/home/settings/login/', '/settings'],
  ['/best-savings-accounts', '/best-credit-cards'],
  ['/best-credit-cards', '/'],
  ['/news', '/'],
])('above %s is %s', (address, above) => expect(pageAbove(address)).toBe(above));

it.each([
  ['/dashboard', true],
  ['/home/dashboard?first=1', true],
  ['/credit-report/account/t10427-7', true],
  ['/transactions/lender/7', false],
  ['/quillmark/retirement/income/pension', false],
  ['/settings', false],
  ['/settings/login', false],
  ['/news/7', false],
])('beside %s the menu shows: %s', (address, shows) => expect(hasLeftSide(address)).toBe(shows));

it('above every page there is a page', () => {
  // Parameters and wildcards become a plain part, so `d/:id` is tried as `/d/x`.
  const addresses = pageAddresses().map((path) => `/${path.replace(/:\w+|\*+/g, 'x')}`);
  expect(
    addresses.filter((address) => pageAbove(address) !== '/' && addressKind(pageAbove(address)) !== 'page'),
  ).toEqual([]);
});

it('every short address leads to a page', () => {
  // Targets that are functions are left out, because they need a running router.
  const targets = routes.flatMap(({ redirectTo }) => (typeof redirectTo === 'string' ? [`/${redirectTo}`] : []));
  // Without this, an empty list would pass the next check. `olderAddresses` alone brings 23.
  expect(targets.length).toBeGreaterThan(20);
  expect(targets.filter((address) => !pageAt(address))).toEqual([]);
});
