/*
 * Adds one entry to the dashboards group of the menu, and hands over `hasDebtPlan` itself as the
 * condition, without calling it here.
 */
import coins_on from '@phosphor-icons/core/fill/hand-coins-fill.svg';
import coins from '@phosphor-icons/core/regular/hand-coins.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { hasDebtPlan } from '../../../shared/goals/debt/debt-plan';

export const menu: MenuRow[] = [
  {
    label: 'Debt Payoff',
    address: '/debt-payoff-plan',
    group: 'dashboards',
    icon: coins,
    icon_on: coins_on,
    when: hasDebtPlan,
  },
];
