import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'd/:id',
    parent: '/credit-cards',
    title: 'Credit card',
    kind: 'sub',
    module: 'modules:/Pages/cc-details/cc-details-module',
  },
  {
    path: 'b/:id',
    parent: '/savings-accounts',
    title: 'Account',
    kind: 'sub',
    module: 'modules:/Pages/chkg-details/chkg-details-module',
  },
];
