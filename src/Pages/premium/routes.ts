import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

const premium = 'modules:/Pages/premium/premium-credit-builder-module';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'upgrade', title: 'Plans', kind: 'step', module: 'modules:/Pages/premium/upgrade-module' },
  { path: 'premium', title: 'Premium', kind: 'sub', module: premium },
  {
    path: 'premium/intercept',
    title: 'Premium',
    kind: 'step',
    module: 'modules:/Pages/premium/premium-intercept-module',
  },
  {
    path: 'premium/credit-builder',
    title: 'Credit Builder',
    kind: 'sub',
    module: premium,
    export: 'CreditBuilderModule',
  },
  {
    path: 'premium/:name',
    title: 'Premium',
    kind: 'sub',
    module: premium,
  },
  {
    path: 'identity-protection/premium-features',
    title: 'Premium Features',
    kind: 'sub',
    module: 'modules:/Pages/premium/premium-features-module',
  },
  { path: 'settings/buy', title: 'Checkout', kind: 'step', module: 'modules:/Pages/settings/buy' },
  { path: 'settings/invoice', title: 'Invoice', kind: 'step', module: 'modules:/Pages/settings/invoice' },
  { path: 'settings/billing', title: 'Plan & Billing', kind: 'sub', module: 'modules:/Pages/settings/billing' },
  {
    path: 'settings/add-payment-method',
    title: 'Add Payment Method',
    kind: 'step',
    module: 'modules:/Pages/settings/add-payment-method',
  },
  {
    path: 'settings/edit-payment-method/:id',
    title: 'Edit Payment Method',
    kind: 'step',
    module: 'modules:/Pages/settings/edit-payment-method',
  },
];
