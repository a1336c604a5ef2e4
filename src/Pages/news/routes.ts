import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'news', title: 'News', kind: 'sub', module: 'modules:/Pages/news/news-page', shouldRefresh: true },
  { path: 'news/settings', title: 'News Settings', kind: 'sub', module: 'modules:/Pages/news/news-settings-page' },
  {
    path: 'news/settings/:list',
    title: 'News Settings',
    kind: 'sub',
    module: 'modules:/Pages/news/news-settings-page',
  },
  { path: 'news/:id', title: 'News', kind: 'sub', module: 'modules:/Pages/news/news-details-page' },
];
