/*
 * Registers the page under its path, with its code behind a dynamic import.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'debt-payoff-plan',
    title: 'Debt Payoff',
    kind: 'main',
    load: () => import('./debt-payoff-plan-module'),
    shouldRefresh: true,
  },
];
