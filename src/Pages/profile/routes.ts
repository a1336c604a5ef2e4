/*
 * Maps the addresses for profiles and reviews to their pages, whose code is imported only when
 * `load` is called.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'profile/**', title: 'Profile', kind: 'sub', parent: '/', load: () => import('./profile-module') },
  { path: 'review', title: 'Review', kind: 'sub', load: () => import('./review-confirm') },
  {
    path: 'review-conflict',
    title: 'Two Reviews',
    kind: 'sub',
    load: () => import('../review-conflict/review-conflict-module'),
  },
];
