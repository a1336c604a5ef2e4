/*
 * Holds the lists of links for offers, professionals, insurance and tools, and builds the one that
 * is asked for by name. The rows are short tuples that are turned into menu links on each call:
 * first the address for members or visitors is picked, then links that lead nowhere are removed.
 * The tables themselves aren't changed.
 */
import bank from '@phosphor-icons/core/regular/bank.svg';
import book from '@phosphor-icons/core/regular/book-open.svg';
import calculator from '@phosphor-icons/core/regular/calculator.svg';
import car from '@phosphor-icons/core/regular/car.svg';
import cardholder from '@phosphor-icons/core/regular/cardholder.svg';
import cards from '@phosphor-icons/core/regular/cards.svg';
import compass from '@phosphor-icons/core/regular/compass.svg';
import hand_coins from '@phosphor-icons/core/regular/hand-coins.svg';
import house from '@phosphor-icons/core/regular/house-line.svg';
import house_simple from '@phosphor-icons/core/regular/house-simple.svg';
import key from '@phosphor-icons/core/regular/key.svg';
import piggy_bank from '@phosphor-icons/core/regular/piggy-bank.svg';
import umbrella from '@phosphor-icons/core/regular/umbrella.svg';
import { addressKind } from '../../../shared/core/address-kind';
import type { MenuLink } from '../../../shared/display/menu-rows';

export interface LinkList {
  title: string;
  options: MenuLink[];
}

/** The label, the icon and the address. The last one is a different address for visitors. */
type Row = [label: string, icon: string, address: string, visitors?: string];

/**
 * The guard of the page takes the name from the last segment of the address, so a key here must be
 * the same as that segment.
 */
const lists: Record<string, { title: string; rows: Row[] }> = {
  offers: {
    title: 'Offers',
    rows: [
      ['Credit Cards', cards, '/marketplace/cards-for-me?cards=true', '/credit-cards?return=true'],
      ['Car Loans', car, '/car-loans/rates'],
      ['Home Equity Loans', house_simple, '/home-equity-loans'],
      ['Mortgages', house, '/mortgage-rates'],
      ['Personal Loans', hand_coins, '/marketplace/loans-for-me', '/personal-loans'],
      ['CDs/ Savings', piggy_bank, '/savings-accounts'],
      ['Checking Accounts', bank, '/checking-accounts'],
      ['Prepaid Cards', cardholder, '/prepaid-debit-cards'],
    ],
  },
  professionals: {
    title: 'Professionals',
    rows: [
      ['Financial Advisors', compass, '/financial-advisors'],
      ['Insurance Agents', umbrella, '/insurance-agents'],
      ['Real Estate Agents', house, '/real-estate-agents'],
    ],
  },
  insurance: {
    title: 'Insurance',
    rows: [
      ['Car Insurance', car, '/marketplace/car-insurance-for-me', '/cheap-car-insurance'],
      ['Home Insurance', house, '/marketplace/home-insurance-for-me', '/ci/results?type=home'],
      ['Renters Insurance', key, '/marketplace/home-insurance-for-me?type=renter', '/ci/results?type=renter'],
    ],
  },
  tools: {
    title: 'Tools',
    rows: [
      ['Calculators', calculator, '/calculators'],
      ['Articles & Studies', book, '/edu'],
    ],
  },
};

/** The links of a page, without those whose page doesn't exist. */
export function linkList(name: string, is_member: boolean): LinkList {
  // An unknown name gives an empty title and no rows instead of an error, and the page then says
  // that there is nothing here yet.
  const { title, rows } = lists[name] ?? { title: '', rows: [] };
  // A row without a fourth element uses the same address for both. Mortgages lead everybody to
  // `/mortgage-rates`, but Personal Loans lead members to `/marketplace/loans-for-me` and visitors
  // to `/personal-loans`.
  const options = rows.map(([label, icon, address, visitors = address]) => ({
    label,
    icon,
    address: is_member ? address : visitors,
  }));
  // This has to come after the choice of the address, as one of a row's two addresses can exist
  // without the other.
  return { title, options: options.filter(({ address }) => addressKind(address) !== 'none') };
}
