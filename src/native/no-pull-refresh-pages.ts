import { pathOf } from '../shared/core/navigate';

/**
 * Forms and payments, which would lose what was typed or their state in a reload. An entry that ends with "/" covers
 * all addresses that begin with it.
 */
export const NoPullRefreshPages = [
  '/blank',
  '/applogin',
  '/join',
  '/join/',
  '/homepage',
  '/homepage/',
  '/upgrade',
  '/settings/buy',
  '/settings/invoice',
  '/settings/add-payment-method',
  '/settings/edit-payment-method/',
  '/transactions/import',
  '/credit-builder/confirm-account',
  '/credit-builder/payment',
  '/credit-builder/autopay-settings',
  '/credit-builder/add',
  '/credit-builder/confirm',
  '/quillmark/retirement/',
  '/quillmark/emergency/',
  '/premium/intercept',
];

export function isNoPullRefreshPage(address: string): boolean {
  const path = pathOf(address);
  return NoPullRefreshPages.some((page) => path === page || (page.endsWith('/') && path.startsWith(page)));
}
