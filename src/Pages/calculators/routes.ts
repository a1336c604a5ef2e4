/*
 * Maps two paths to modules that are imported on demand: the index, and the `*-calculator` pattern
 * with the index as its parent.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'calculators',
    title: 'Calculators',
    kind: 'sub',
    load: () => import('./calculators-index-module'),
  },
  {
    path: '*-calculator',
    title: 'Calculator',
    kind: 'sub',
    parent: '/calculators',
    load: () => import('./calculators-module'),
  },
];
