import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/join/name': () => import('./name'),
} satisfies ModuleTable;
