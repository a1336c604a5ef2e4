import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  // The filters are part of the path.
  {
    path: 'credit-cards/**',
    title: 'Credit Cards',
    kind: 'sub',
    module: 'modules:/Pages/credit-cards/credit-cards-module',
    onePage: true,
  },
  {
    path: 'chase-freedom',
    title: 'Credit Card Offer',
    kind: 'sub',
    module: 'modules:/Pages/credit-cards/chase-freedom',
  },
];
