/*
 * Holds the texts and icons of the carousel that TransactionsLanding shows while there are no
 * transactions. The array is constant, its order is the order of the slides, and its length tells
 * the carousel how many there are, so a slide can be added here without a change elsewhere.
 */
import bell from '@phosphor-icons/core/regular/bell.svg';
import bank from '@phosphor-icons/core/regular/bank.svg';
import chart from '@phosphor-icons/core/regular/chart-bar.svg';
import folders from '@phosphor-icons/core/regular/folders.svg';
import magnifier from '@phosphor-icons/core/regular/magnifying-glass.svg';
import receipt from '@phosphor-icons/core/regular/receipt.svg';
import repeat from '@phosphor-icons/core/regular/repeat.svg';
import rules from '@phosphor-icons/core/regular/sliders-horizontal.svg';
import target from '@phosphor-icons/core/regular/target.svg';

/**
 * One card of the carousel: the icon beside a heading, with one paragraph below it.
 */
export interface Slide {
  /**
   * The imported SVG, passed on as the source of the icon element.
   */
  icon: string;
  /**
   * Also the key by which the template tracks the slides, so each title must be unique.
   */
  title: string;
  text: string;
}

/** Explains what transactions are useful for. */
export const slides: readonly Slide[] = [
  { icon: bank, title: 'All accounts in one list', text: 'Purchases, bills and income, from every bank and card.' },
  {
    icon: folders,
    title: 'Sorted automatically',
    text: 'Each transaction gets a category, and you have the last word.',
  },
  { icon: chart, title: 'Know where it goes', text: 'See what you spend on groceries, home or fun, month by month.' },
  { icon: target, title: 'A budget that fits', text: 'Set an amount for each category, and see what is left today.' },
  {
    icon: repeat,
    title: 'No forgotten subscriptions',
    text: 'Everything that comes back each month, and when it is due next.',
  },
  { icon: bell, title: 'Know what matters', text: 'A reminder before a bill is due, a word when one is late.' },
  { icon: rules, title: 'Rules do the routine', text: 'Name, sort and label the transactions of a merchant once.' },
  {
    icon: receipt,
    title: 'Receipts where they belong',
    text: 'Keep a photo with the purchase, for returns and taxes.',
  },
  { icon: magnifier, title: 'Find it again', text: 'Search by merchant, amount, label or note.' },
];
