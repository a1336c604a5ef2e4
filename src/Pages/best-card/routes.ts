/*
 * Sends addresses that match `best-*` to the lazily loaded page.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'best-*',
    title: 'Editors’ Picks',
    kind: 'sub',
    parent: '/best-credit-cards',
    load: () => import('./best-card-web-module'),
  },
];
