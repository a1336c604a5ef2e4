/*
 * Adds the link to the best credit cards to the menu.
 */
import medal from '@phosphor-icons/core/regular/medal.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [
  { label: 'Best Credit Cards', address: '/best-credit-cards', group: 'offers', icon: medal },
];
