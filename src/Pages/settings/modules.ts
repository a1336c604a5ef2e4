import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/settings/main/settings-main-page': () => import('./main/settings-main-page'),
  'modules:/Pages/settings/private-info/private-info-module': () => import('./private-info/private-info-module'),
  'modules:/Pages/settings/more/settings-more-page': () => import('./more/settings-more-page'),
} satisfies ModuleTable;
