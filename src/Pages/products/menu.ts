import bank from '@phosphor-icons/core/regular/bank.svg';
import piggy_bank from '@phosphor-icons/core/regular/piggy-bank.svg';
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [
  { label: 'Savings Accounts', address: '/savings-accounts', group: 'offers', icon: piggy_bank },
  { label: 'Checking Accounts', address: '/checking-accounts', group: 'offers', icon: bank },
];
