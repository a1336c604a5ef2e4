/*
 * Lists the addresses of the plan and payment pages, each with a loader that fetches its code on
 * demand. The fixed addresses under premium stand before 'premium/:name', whose pattern would
 * match them too.
 */
import type { PageRow } from '../../shared/page/area';

/**
 * Shared by the rows of both landing pages, which live in the same module.
 */
const premium = () => import('./premium-credit-builder-module');

export const routes: PageRow[] = [
  { path: 'upgrade', title: 'Plans', kind: 'step', load: () => import('./upgrade-module') },
  { path: 'premium', title: 'Premium', kind: 'sub', load: premium },
  {
    path: 'premium/intercept',
    title: 'Premium',
    kind: 'step',
    load: () => import('./premium-intercept-module'),
  },
  {
    path: 'premium/credit-builder',
    title: 'Credit Builder',
    kind: 'sub',
    // Passes CreditBuilderModule on under the name RoutePageModule, which the premium page's
    // export already occupies in that module.
    load: async () => ({ RoutePageModule: (await premium()).CreditBuilderModule }),
  },
  {
    path: 'premium/:name',
    title: 'Premium',
    kind: 'sub',
    load: premium,
  },
  {
    path: 'identity-protection/premium-features',
    title: 'Premium Features',
    kind: 'sub',
    load: () => import('./premium-features-module'),
  },
  { path: 'settings/buy', title: 'Checkout', kind: 'step', load: () => import('../settings/buy') },
  { path: 'settings/invoice', title: 'Invoice', kind: 'step', load: () => import('../settings/invoice') },
  { path: 'settings/billing', title: 'Plan & Billing', kind: 'sub', load: () => import('../settings/billing/billing') },
  {
    path: 'settings/add-payment-method',
    title: 'Add Payment Method',
    kind: 'step',
    load: () => import('../settings/add-payment-method'),
  },
  {
    path: 'settings/edit-payment-method/:id',
    title: 'Edit Payment Method',
    kind: 'step',
    load: () => import('../settings/edit-payment-method'),
  },
];
