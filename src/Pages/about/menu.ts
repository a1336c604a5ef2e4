/*
 * Puts the about page into the menu's settings group.
 */
import info from '@phosphor-icons/core/regular/info.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [{ label: 'About Quillfin', address: '/about', group: 'settings', icon: info }];
