/*
 * Contributes the row that leads to the calculators in the app's menu.
 */
import calculator from '@phosphor-icons/core/regular/calculator.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [{ label: 'Calculators', address: '/calculators', group: 'top', icon: calculator }];
