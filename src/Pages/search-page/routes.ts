import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  // This includes /homepage/myhub, where the sign-in replaces the headline.
  {
    path: 'homepage/**',
    title: 'Quillfin',
    kind: 'step',
    module: 'modules:/Pages/homepage/homepage-module',
    onePage: true,
  },
  { path: 'search', title: 'Search', kind: 'sub', module: 'modules:/Pages/search-page/search-page-module' },
];
