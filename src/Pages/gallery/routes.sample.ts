/*
 * Adds the gallery as a subpage, whose code is imported only when `load` is called.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'gallery', title: 'Gallery', kind: 'sub', load: () => import('./gallery-page') },
];
