/*
 * Adds the billing page to the settings group of the menu, with the own-account check as
 * condition.
 */
import crown from '@phosphor-icons/core/regular/crown-simple.svg';
import type { MenuRow } from '../../shared/core/menu';
import { isOnOwnAccount } from '../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Plan & Billing', address: '/settings/billing', group: 'settings', icon: crown, when: isOnOwnAccount },
];
