import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'upgrade', title: 'Plans', module: 'modules:/Pages/premium/upgrade-module' },
  { path: 'premium', title: 'Premium', module: 'modules:/Pages/premium/premium-credit-builder-module' },
  { path: 'premium/intercept', title: 'Premium', module: 'modules:/Pages/premium/premium-intercept-module' },
  {
    path: 'premium/credit-builder',
    title: 'Credit Builder',
    module: 'modules:/Pages/premium/premium-credit-builder-module',
    export: 'CreditBuilderModule',
  },
  { path: 'premium/:name', title: 'Premium', module: 'modules:/Pages/premium/premium-credit-builder-module' },
  {
    path: 'identity-protection/premium-features',
    title: 'Premium Features',
    module: 'modules:/Pages/premium/premium-features-module',
  },
  { path: 'settings/buy', title: 'Checkout', module: 'modules:/Pages/settings/buy' },
  { path: 'settings/invoice', title: 'Invoice', module: 'modules:/Pages/settings/invoice' },
  { path: 'settings/billing', title: 'Plan & Billing', module: 'modules:/Pages/settings/billing' },
  {
    path: 'settings/add-payment-method',
    title: 'Add Payment Method',
    module: 'modules:/Pages/settings/add-payment-method',
  },
  {
    path: 'settings/edit-payment-method/:id',
    title: 'Edit Payment Method',
    module: 'modules:/Pages/settings/edit-payment-method',
  },
];
