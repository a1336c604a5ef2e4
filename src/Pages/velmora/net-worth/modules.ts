import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/net-worth/net-worth-page': () => import('./net-worth-page'),
} satisfies ModuleTable;
