import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'invest/s/:id', title: 'Stock', kind: 'sub', module: 'modules:/Pages/stock/stock-page', shouldRefresh: true },
];
