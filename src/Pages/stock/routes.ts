import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'invest/s/:id', title: 'Stock', module: 'modules:/Pages/stock/stock-page', shouldRefresh: true },
];
