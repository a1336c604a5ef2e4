/*
 * Declares the menu rows for transactions and investment activity. Each condition is handed over
 * as a function and not called here, so importing the list doesn't fix its result.
 */
import receipt_on from '@phosphor-icons/core/fill/receipt-fill.svg';
import arrows from '@phosphor-icons/core/regular/arrows-left-right.svg';
import receipt from '@phosphor-icons/core/regular/receipt.svg';
import type { MenuRow } from '../../shared/core/menu';
import { hasCreditReport, isVelmoraUser } from '../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Transactions',
    address: '/transactions',
    group: 'dashboards',
    icon: receipt,
    icon_on: receipt_on,
    when: isVelmoraUser,
  },
  { label: 'Investment Activity', address: '/investments', group: 'investments', icon: arrows, when: hasCreditReport },
];
