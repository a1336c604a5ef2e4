import grid_on from '@phosphor-icons/core/fill/squares-four-fill.svg';
import grid from '@phosphor-icons/core/regular/squares-four.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { isFullUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Dashboard', address: '/dashboard', group: 'dashboards', icon: grid, icon_on: grid_on, when: isFullUser },
];
