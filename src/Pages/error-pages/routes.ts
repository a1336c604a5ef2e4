import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'ip-blocked', title: 'Blocked', kind: 'sub', module: 'modules:/Pages/error-pages/ip-blocked-module' },
  { path: 'blank', title: 'Quillfin', kind: 'step', module: 'modules:/Pages/error-pages/blank-module' },
];
