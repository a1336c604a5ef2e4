import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'profile/**', title: 'Profile', kind: 'sub', parent: '/', module: 'modules:/Pages/profile/profile-module' },
  { path: 'review', title: 'Review', kind: 'sub', module: 'modules:/Pages/profile/tabs/review-tab-confirm' },
  {
    path: 'review-conflict',
    title: 'Two Reviews',
    kind: 'sub',
    module: 'modules:/Pages/review-conflict/review-conflict-module',
  },
];
