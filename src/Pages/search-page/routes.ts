import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  // With /homepage/myhub, where the sign-in takes the place of the headline.
  { path: 'homepage/**', title: 'Quillfin', module: 'modules:/Pages/homepage/homepage-module', onePage: true },
  { path: 'search', title: 'Search', module: 'modules:/Pages/search-page/search-page-module' },
];
