import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'search', title: 'Search', module: 'modules:/Pages/search-page/search-page-module' },
];
