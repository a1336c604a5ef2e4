/*
 * Declares the menu rows of the net worth page and the portfolio, each with its own condition.
 * `when` gets the function itself, not its result, so nothing is checked while this list is built.
 */
import scales_on from '@phosphor-icons/core/fill/scales-fill.svg';
import growth from '@phosphor-icons/core/regular/chart-line-up.svg';
import scales from '@phosphor-icons/core/regular/scales.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { hasCreditReport, isVelmoraUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Net Worth',
    address: '/net-worth',
    group: 'dashboards',
    icon: scales,
    icon_on: scales_on,
    when: isVelmoraUser,
  },
  { label: 'Portfolio', address: '/portfolio', group: 'investments', icon: growth, when: hasCreditReport },
];
