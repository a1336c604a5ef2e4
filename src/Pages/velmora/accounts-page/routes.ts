import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'accounts',
    title: 'Accounts',
    kind: 'main',
    module: 'modules:/Pages/velmora/accounts-page/accounts-info-page',
    shouldRefresh: true,
  },
  {
    path: 'accounts/matching',
    title: 'Account Matching',
    kind: 'sub',
    module: 'modules:/Pages/velmora/accounts-page/tradeline-match',
  },
  {
    path: 'accounts/:id',
    title: 'Account',
    kind: 'sub',
    module: 'modules:/Pages/velmora/accounts-page/tradelines',
    shouldRefresh: true,
  },
];
