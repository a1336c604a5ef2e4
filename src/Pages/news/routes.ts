/*
 * Lists the addresses of the news pages. Angular's router takes the first match, so
 * `news/settings` has to stand before `news/:id`, which would take "settings" for an id.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'news', title: 'News', kind: 'sub', load: () => import('./news-page'), shouldRefresh: true },
  { path: 'news/settings', title: 'News Settings', kind: 'sub', load: () => import('./news-settings-page') },
  {
    path: 'news/settings/:list',
    title: 'News Settings',
    kind: 'sub',
    // The same page as above. Its guard tells the two apart by `list`.
    load: () => import('./news-settings-page'),
  },
  { path: 'news/:id', title: 'News', kind: 'sub', load: () => import('./news-details-page') },
];
