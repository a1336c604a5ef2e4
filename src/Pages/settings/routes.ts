import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'settings', title: 'More', module: 'modules:/Pages/settings/more/settings-more-page' },
  { path: 'settings/main', title: 'Settings', module: 'modules:/Pages/settings/main/settings-main-page' },
  {
    path: 'settings/private-info',
    title: 'Private Information',
    module: 'modules:/Pages/settings/private-info/private-info-module',
  },
];
