/*
 * Adds one entry to the dashboards group that leads to the list of goals, with `isVelmoraUser` as
 * its condition.
 */
import target_on from '@phosphor-icons/core/fill/target-fill.svg';
import target from '@phosphor-icons/core/regular/target.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { isVelmoraUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Goals', address: '/goals', group: 'dashboards', icon: target, icon_on: target_on, when: isVelmoraUser },
];
