/*
 * Declares two entries for the dashboards group, both tied to isVelmoraUser by `when`. Only
 * Reports has a second, filled icon.
 */
import bars_on from '@phosphor-icons/core/fill/chart-bar-fill.svg';
import bars from '@phosphor-icons/core/regular/chart-bar.svg';
import scissors from '@phosphor-icons/core/regular/scissors.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { isVelmoraUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Reports', address: '/reports', group: 'dashboards', icon: bars, icon_on: bars_on, when: isVelmoraUser },
  { label: 'Spending Trimmer', address: '/spend-trimmer', group: 'dashboards', icon: scissors, when: isVelmoraUser },
];
