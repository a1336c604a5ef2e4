/*
 * Puts the budget page in the dashboards group of the menu, and hands over isVelmoraUser uncalled
 * as its condition.
 */
import chart_on from '@phosphor-icons/core/fill/chart-pie-slice-fill.svg';
import chart from '@phosphor-icons/core/regular/chart-pie-slice.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { isVelmoraUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Budget', address: '/budget', group: 'dashboards', icon: chart, icon_on: chart_on, when: isVelmoraUser },
];
