/*
 * Lists the menu rows that lead to the product lists, each with its label, address and icon.
 */
import bank from '@phosphor-icons/core/regular/bank.svg';
import car from '@phosphor-icons/core/regular/car.svg';
import hand_coins from '@phosphor-icons/core/regular/hand-coins.svg';
import house from '@phosphor-icons/core/regular/house-line.svg';
import house_simple from '@phosphor-icons/core/regular/house-simple.svg';
import piggy_bank from '@phosphor-icons/core/regular/piggy-bank.svg';
import type { MenuRow } from '../../shared/core/menu';

/**
 * Each address repeats the first part of a path in routes.ts, with a slash in front, so a renamed
 * path has to be changed in both places. The money market, CD and prepaid card lists have routes
 * but no row of their own.
 */
export const menu: MenuRow[] = [
  { label: 'Savings Accounts', address: '/savings-accounts', group: 'offers', icon: piggy_bank },
  { label: 'Checking Accounts', address: '/checking-accounts', group: 'offers', icon: bank },
  { label: 'Mortgage Rates', address: '/mortgage-rates', group: 'offers', icon: house },
  { label: 'Home Equity Loans', address: '/home-equity-loans', group: 'offers', icon: house_simple },
  { label: 'Car Loans', address: '/car-loans', group: 'offers', icon: car },
  { label: 'Personal Loans', address: '/personal-loans', group: 'offers', icon: hand_coins },
];
