import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

const module = 'modules:/Pages/edu/edu-module';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'edu', title: 'Articles & Studies', module },
  { path: 'latest-reviews', title: 'Editors’ Reviews', module },
  { path: 'latest-studies', title: 'Studies', module },
  { path: 'edu/**', title: 'Article', module: 'modules:/Pages/edu/edu-post-module' },
];
