import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

const module = 'modules:/Pages/edu/edu-module';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'edu', title: 'Articles & Studies', kind: 'sub', module },
  { path: 'latest-reviews', title: 'Editors’ Reviews', kind: 'sub', module },
  { path: 'latest-studies', title: 'Studies', kind: 'sub', module },
  { path: 'answers', title: 'Answers', kind: 'sub', module },
  { path: 'edu/**', title: 'Article', kind: 'sub', module: 'modules:/Pages/edu/edu-post-module' },
];
