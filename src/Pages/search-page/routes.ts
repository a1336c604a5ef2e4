import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  // This includes /homepage/myhub, where the sign-in replaces the headline.
  {
    path: 'homepage/**',
    title: 'Quillfin',
    kind: 'step',
    load: () => import('../homepage/homepage-module'),
    onePage: true,
  },
  { path: 'search', title: 'Search', kind: 'sub', load: () => import('./search-page-module') },
];
