/*
 * Declares the account pages, each imported on demand. The fixed path "accounts/matching" stands
 * before "accounts/:id", a pattern that "matching" would fit as an id, too.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'accounts',
    title: 'Accounts',
    kind: 'main',
    load: () => import('./accounts-info-page'),
    shouldRefresh: true,
  },
  {
    path: 'accounts/matching',
    title: 'Account Matching',
    kind: 'sub',
    load: () => import('./tradeline-match'),
  },
  {
    path: 'accounts/:id',
    title: 'Account',
    kind: 'sub',
    load: () => import('./tradelines/tradeline-pages'),
    shouldRefresh: true,
  },
];
