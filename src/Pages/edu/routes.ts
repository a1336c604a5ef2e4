/*
 * Lists the section's pages: four share the listing module, and addresses below edu/ open the
 * article module.
 */
import type { PageRow } from '../../shared/page/area';

const load = () => import('./edu-module');
/**
 * Shared by the three listings whose parent is /edu.
 */
const list = { kind: 'sub', parent: '/edu', load } as const;

export const routes: PageRow[] = [
  { path: 'edu', title: 'Articles & Studies', kind: 'sub', load },
  { path: 'latest-reviews', title: 'Editors’ Reviews', ...list },
  { path: 'latest-studies', title: 'Studies', ...list },
  { path: 'answers', title: 'Answers', ...list },
  { path: 'edu/**', title: 'Article', kind: 'sub', load: () => import('./edu-post-module') },
];
