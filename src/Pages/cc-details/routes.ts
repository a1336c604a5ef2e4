/*
 * Maps the short addresses d/:id and b/:id to the card and account pages, whose code is imported
 * when load is called.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'd/:id',
    parent: '/credit-cards',
    title: 'Credit card',
    kind: 'sub',
    load: () => import('./cc-details-module'),
  },
  {
    path: 'b/:id',
    parent: '/savings-accounts',
    title: 'Account',
    kind: 'sub',
    load: () => import('../chkg-details/chkg-details-module'),
  },
];
