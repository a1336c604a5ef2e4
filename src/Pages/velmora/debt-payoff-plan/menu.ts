import coins_on from '@phosphor-icons/core/fill/hand-coins-fill.svg';
import coins from '@phosphor-icons/core/regular/hand-coins.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { getSignOn, isEvilGroup, hasCreditReport } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Debt Payoff',
    address: '/debt-payoff-plan',
    group: 'dashboards',
    icon: coins,
    icon_on: coins_on,
    when: () => hasCreditReport() && getSignOn()?.has_debt === true && !isEvilGroup(),
  },
];
