/*
 * Contributes a single row, the search page, to the top group.
 */
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [{ label: 'Search', address: '/search', group: 'top', icon: search }];
