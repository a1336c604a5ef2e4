/*
 * Supplies the menu rows of the 'dashboards' group as plain data. The `when` functions are passed
 * uncalled, so the answer comes from the session at the time the reader of the table asks.
 */
import grid_on from '@phosphor-icons/core/fill/squares-four-fill.svg';
import grid from '@phosphor-icons/core/regular/squares-four.svg';
import line from '@phosphor-icons/core/regular/chart-line-up.svg';
import trophy from '@phosphor-icons/core/regular/trophy.svg';
import wallet from '@phosphor-icons/core/regular/wallet.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { hasCreditReport, isVelmoraUser } from '../../../shared/session/user-session';

/**
 * Achievements shares the page at /dashboard and differs only by its query. Spending depends on
 * isVelmoraUser, the other rows on hasCreditReport.
 */
export const menu: MenuRow[] = [
  {
    label: 'Dashboard',
    address: '/dashboard',
    group: 'dashboards',
    icon: grid,
    icon_on: grid_on,
    when: hasCreditReport,
  },
  { label: 'Spending', address: '/spending', group: 'dashboards', icon: wallet, when: isVelmoraUser },
  { label: 'Investing', address: '/dashboard/investing', group: 'dashboards', icon: line, when: hasCreditReport },
  {
    label: 'Achievements',
    address: '/dashboard?my_achievements=true',
    group: 'dashboards',
    icon: trophy,
    when: hasCreditReport,
  },
];
