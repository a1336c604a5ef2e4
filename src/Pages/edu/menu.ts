/*
 * Gives the menu one row, leading to the article listing.
 */
import book from '@phosphor-icons/core/regular/book-open.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [{ label: 'Articles & Studies', address: '/edu', group: 'top', icon: book }];
