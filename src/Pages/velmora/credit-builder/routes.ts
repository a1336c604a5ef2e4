import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'credit-builder',
    title: 'Credit Builder',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-page',
    shouldRefresh: true,
  },
  {
    path: 'credit-builder/confirm',
    title: 'Enable Credit Builder',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-confirm',
  },
  {
    path: 'credit-builder/add',
    title: 'Add a Bill',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-add-page',
  },
  {
    path: 'credit-builder/details/:id',
    title: 'Bill',
    module: 'modules:/Pages/velmora/credit-builder/credit-builder-details-page',
  },
];
