import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'credit-builder',
    title: 'Credit Builder',
    kind: 'main',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-page',
    shouldRefresh: true,
  },
  {
    path: 'credit-builder/confirm',
    title: 'Enable Credit Builder',
    kind: 'step',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-confirm',
  },
  {
    path: 'credit-builder/add',
    title: 'Add a Bill',
    kind: 'step',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-add-page',
  },
  {
    path: 'credit-builder/details/:id',
    title: 'Bill',
    kind: 'sub',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-details-page',
  },
  {
    path: 'credit-builder/confirm-account',
    title: 'Open a Credit Account',
    kind: 'step',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-confirm-account',
  },
  {
    path: 'credit-builder/payment',
    title: 'Make a Payment',
    kind: 'step',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-payment',
  },
  {
    path: 'credit-builder/autopay-settings',
    title: 'Autopay',
    kind: 'step',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-autopay-settings',
  },
  {
    path: 'credit-builder/credit-account/:id',
    title: 'Statements',
    kind: 'sub',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-credit-account',
  },
  {
    path: 'credit-builder/closed-credit-account/:id',
    title: 'Previous Account',
    kind: 'sub',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-closed-credit-account',
  },
  { path: 'store', title: 'Store', kind: 'main', module: 'modules:/Pages/velmora/store/store-page' },
];
