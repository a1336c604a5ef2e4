/*
 * Defines the groups of tiles on the homepage and the order in which they appear. The constant
 * table is the starting point: pageLayout copies it without the tiles whose address isn't a page,
 * and swapped then returns a reordered copy. Neither changes its input, so each new layout starts
 * again from the usual order.
 */
import bank from '@phosphor-icons/core/regular/bank.svg';
import calculator from '@phosphor-icons/core/regular/calculator.svg';
import car from '@phosphor-icons/core/regular/car-profile.svg';
import compass from '@phosphor-icons/core/regular/compass.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import coins from '@phosphor-icons/core/regular/hand-coins.svg';
import handshake from '@phosphor-icons/core/regular/handshake.svg';
import house from '@phosphor-icons/core/regular/house-line.svg';
import news from '@phosphor-icons/core/regular/newspaper.svg';
import pin from '@phosphor-icons/core/regular/map-pin.svg';
import percent from '@phosphor-icons/core/regular/percent.svg';
import pig from '@phosphor-icons/core/regular/piggy-bank.svg';
import scales from '@phosphor-icons/core/regular/scales.svg';
import shield from '@phosphor-icons/core/regular/shield-check.svg';
import star from '@phosphor-icons/core/regular/star.svg';
import answers from '@phosphor-icons/core/regular/chat-circle-text.svg';
import umbrella from '@phosphor-icons/core/regular/umbrella.svg';
import { addressKind } from '../../shared/core/address-kind';

/** The content of a tile and the address that it opens. */
export interface TileRecord {
  icon: string;
  class?: string;
  label: string;
  /**
   * Decides whether pageLayout keeps the tile, and is the address that openTile opens in a new
   * tab. An empty link opens nothing.
   */
  link: string;
}

/**
 * HomePageSection shows the key as its heading and builds an element id from it. A key with a
 * space would break aria-labelledby, which reads a space as the start of another id.
 */
export type SectionKey = 'offers' | 'insurance' | 'professionals' | 'tools';

export interface BoxSection {
  key: SectionKey;
  item: TileRecord[];
  /** Adds a button with which members can add a transaction. */
  with_add_transaction?: true;
}

const tile = (icon: string, label: string, link: string): TileRecord => ({ icon, label, link });

/**
 * Shared by all calls of pageLayout, which copies the sections and their lists but not the tiles
 * themselves. A section that loses all its tiles there still remains, with an empty list.
 */
const sections: BoxSection[] = [
  {
    key: 'offers',
    item: [
      tile(card, 'Credit cards', '/best-credit-cards'),
      tile(pig, 'Savings accounts', '/savings-accounts'),
      tile(bank, 'Checking accounts', '/checking-accounts'),
      tile(coins, 'Personal loans', '/personal-loans'),
      tile(percent, 'Mortgage rates', '/mortgage-rates'),
      tile(car, 'Car loans', '/car-loans'),
    ],
  },
  {
    key: 'insurance',
    item: [
      tile(car, 'Cheapest car insurance', '/cheap-car-insurance'),
      tile(shield, 'Insurance companies', '/insurance-companies'),
      tile(pin, 'Car insurance near you', '/car-insurance-near-me'),
    ],
  },
  {
    key: 'professionals',
    item: [
      tile(compass, 'Financial advisors', '/financial-advisors'),
      tile(umbrella, 'Insurance agents', '/insurance-agents'),
      tile(house, 'Real estate agents', '/real-estate-agents'),
      tile(handshake, 'Mortgage companies', '/mortgage-companies'),
      tile(scales, 'Attorneys', '/attorneys'),
      tile(bank, 'Banks near you', '/banks'),
    ],
  },
  {
    key: 'tools',
    item: [
      tile(calculator, 'Calculators', '/calculators'),
      tile(answers, 'Answers', '/answers'),
      tile(news, 'News', '/news'),
      tile(star, 'Editors’ reviews', '/latest-reviews'),
    ],
    with_add_transaction: true,
  },
];

/**
 * Looked up by key and not by position, so a text stays with its section after a swap. The Record
 * type makes a new SectionKey without a text a compile error.
 */
export const intros: Record<SectionKey, string> = {
  offers: 'Side by side, with what they cost in a year.',
  insurance: 'What others pay where you live.',
  professionals: 'Reviewed by the people they worked for.',
  tools: 'No account needed.',
};

/** The sections in their usual order. Tiles whose page doesn't exist are left out. */
export const pageLayout = (): BoxSection[] =>
  sections.map((section) => ({
    ...section,
    item: section.item.filter(({ link }) => addressKind(link) === 'page'),
  }));

/**
 * Swaps the first section that has `value1` with the first that has `value2`. If one of them is missing, nothing
 * changes.
 */
export function swapped<K extends keyof BoxSection>(
  all: readonly BoxSection[],
  key: K,
  value1: BoxSection[K],
  value2: BoxSection[K],
): BoxSection[] {
  // Values are compared with ===. Strings such as the key work as expected, but an item list
  // matches only if it is the very same array.
  const [first, second] = [value1, value2].map((value) => all.find((section) => section[key] === value));
  if (!first || !second) return [...all];
  // With 'offers' and 'tools', the order offers, insurance, professionals, tools becomes tools,
  // insurance, professionals, offers. If both values find the same section, the order stays as it
  // was.
  return all.map((section) => (section === first ? second : section === second ? first : section));
}
