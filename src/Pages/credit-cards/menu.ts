/*
 * Adds the credit card search to the menu, in the "offers" group.
 */
import cards from '@phosphor-icons/core/regular/cards.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [{ label: 'Credit Cards', address: '/credit-cards', group: 'offers', icon: cards }];
