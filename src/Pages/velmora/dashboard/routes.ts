import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

const module = 'modules:/Pages/velmora/dashboard/dashboard-page';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'dashboard', title: 'Dashboard', module, shouldRefresh: true },
  { path: 'dashboard/:name', title: 'Dashboard', module, shouldRefresh: true },
];
