/*
 * Places the quote results below the insurer page as their parent, and imports each module when
 * its load is called.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'cheap-car-insurance',
    title: 'Cheapest Car Insurance',
    kind: 'sub',
    load: () => import('./cheap-car-insurance-module'),
  },
  {
    path: 'ci/results',
    parent: '/cheap-car-insurance',
    title: 'Insurance Quotes',
    kind: 'sub',
    load: () => import('../results/ci-results-web-module'),
  },
];
