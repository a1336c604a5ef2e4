/*
 * Puts a News entry into the menu's `top` group.
 */
import newspaper from '@phosphor-icons/core/regular/newspaper.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [{ label: 'News', address: '/news', group: 'top', icon: newspaper }];
