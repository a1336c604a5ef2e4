import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'cheap-car-insurance',
    title: 'Cheapest Car Insurance',
    kind: 'sub',
    module: 'modules:/Pages/cheap-car-insurance/cheap-car-insurance-module',
  },
  {
    path: 'ci/results',
    parent: '/cheap-car-insurance',
    title: 'Insurance Quotes',
    kind: 'sub',
    module: 'modules:/Pages/results/ci-results-web-module',
  },
];
