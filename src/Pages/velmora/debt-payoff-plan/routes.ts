import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'debt-payoff-plan',
    title: 'Debt Payoff',
    kind: 'main',
    module: 'modules:/Pages/velmora/debt-payoff-plan/debt-payoff-plan-module',
    shouldRefresh: true,
  },
];
