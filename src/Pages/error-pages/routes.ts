import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'ip-blocked', title: 'Blocked', module: 'modules:/Pages/error-pages/ip-blocked-module' },
  { path: 'blank', title: 'Quillfin', module: 'modules:/Pages/error-pages/blank-module' },
];
