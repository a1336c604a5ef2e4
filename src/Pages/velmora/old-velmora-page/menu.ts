/*
 * Declares the menu row of the holiday budget.
 */
import tree from '@phosphor-icons/core/regular/tree-evergreen.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { getSignOn } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'My Holiday Budget',
    address: '/holiday-budget',
    group: 'top',
    icon: tree,
    note: 'Check it out now',
    // Without a sign-on or a value for the budget, the row's condition is false.
    when: () => getSignOn()?.has_holiday_budget ?? false,
  },
];
