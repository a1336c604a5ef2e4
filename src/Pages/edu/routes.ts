import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

const module = 'modules:/Pages/edu/edu-module';
const list = { kind: 'sub', parent: '/edu', module } as const;

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'edu', title: 'Articles & Studies', kind: 'sub', module },
  { path: 'latest-reviews', title: 'Editors’ Reviews', ...list },
  { path: 'latest-studies', title: 'Studies', ...list },
  { path: 'answers', title: 'Answers', ...list },
  { path: 'edu/**', title: 'Article', kind: 'sub', module: 'modules:/Pages/edu/edu-post-module' },
];
