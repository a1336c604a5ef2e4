import type { CanMatchFn } from '@angular/router';
import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';
import { type PageType, pageTypes } from './page-types';

const ofType =
  (type: PageType): CanMatchFn =>
  async (_, [, id]) =>
    (await (await import('./which-page')).pageType(id?.path)) === type;

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'accounts',
    title: 'Accounts',
    module: 'modules:/Pages/velmora/accounts-page/accounts-info-page',
    shouldRefresh: true,
  },
  {
    path: 'accounts/matching',
    title: 'Account Matching',
    module: 'modules:/Pages/velmora/accounts-page/tradeline-match',
  },
  ...pageTypes.map((type) => ({
    path: 'accounts/:id',
    title: 'Account',
    module: `modules:/Pages/velmora/accounts-page/tradelines/tradeline-${type}-page` as const,
    shouldRefresh: true as const,
    canMatch: [ofType(type)],
  })),
];
