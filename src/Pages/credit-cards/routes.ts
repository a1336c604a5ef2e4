/*
 * Declares two pages that load on demand: the card search, which takes all paths below
 * `credit-cards`, and one card offer.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  // The filters are part of the path.
  {
    path: 'credit-cards/**',
    title: 'Credit Cards',
    kind: 'sub',
    load: () => import('./credit-cards-module'),
    onePage: true,
  },
  {
    path: 'chase-freedom',
    title: 'Credit Card Offer',
    kind: 'sub',
    load: () => import('./chase-freedom'),
  },
];
