import { expect, it } from 'vitest';
import { pageAddresses, addressKind, pageAbove } from '../shared/core/address-kind';
import './routes';

it.each([
  ['/profile/harbor-bank-5301i', '/'],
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

it('above every page there is a page', () => {
  const addresses = pageAddresses().map((path) => `/${path.replace(/:\w+|\*+/g, 'x')}`);
  expect(
    addresses.filter((address) => pageAbove(address) !== '/' && addressKind(pageAbove(address)) !== 'page'),
  ).toEqual([]);
});
