import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'calculators',
    title: 'Calculators',
    kind: 'sub',
    module: 'modules:/Pages/calculators/calculators-index-module',
  },
  {
    path: '*-calculator',
    title: 'Calculator',
    kind: 'sub',
    parent: '/calculators',
    module: 'modules:/Pages/calculators/calculators-module',
  },
];
