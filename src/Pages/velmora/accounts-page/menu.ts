/*
 * Declares the menu entry that leads to the accounts page, with isVelmoraUser as its condition.
 */
import wallet from '@phosphor-icons/core/regular/bank.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { isVelmoraUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Accounts', address: '/accounts', group: 'wallet', icon: wallet, when: isVelmoraUser },
];
