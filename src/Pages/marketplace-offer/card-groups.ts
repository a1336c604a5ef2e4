/*
 * Turns the answer about card offers into the ordered list of groups to show. Groups built here
 * for preapproved cards and savings go before and after those in the answer, unless they have
 * nothing to show. The card or section from a link then moves to the front, in copies that leave
 * the answer as it was.
 */
import type { CardRecord } from '../../../contract/cards.ts';
import type { CardGroup, MarketplaceCalls } from '../../../contract/marketplace.ts';

/** A heading that says how likely lenders are to approve these cards. */
export function _computePreApprovedTitle(cards: readonly CardRecord[]): string {
  const has = (rating: string): boolean => cards.some(({ approvalOddsRating }) => approvalOddsRating === rating);
  // every() is true for an empty list, so has() keeps a list without cards from being called
  // Pre-Selected.
  if (has('Pre-Selected') && cards.every(({ approvalOddsRating }) => approvalOddsRating === 'Pre-Selected'))
    return 'Pre-Selected Cards';
  return has('Pre-Selected') && has('Pre-Approved') ? 'Pre-Approved / Pre-Selected Cards' : 'Pre-Approved Cards';
}

/** The card or group that a link to this page wants at the top. */
export interface Forced {
  forceCardId?: unknown;
  forceSection?: unknown;
}

/**
 * Both halves keep their given order. Each item is tested twice, so the test must not change its
 * mind.
 */
const first = <T>(list: readonly T[], comesFirst: (item: T) => boolean): T[] => [
  ...list.filter(comesFirst),
  ...list.filter((item) => !comesFirst(item)),
];

export function cardGroups(
  { preapproved, groups, savings }: MarketplaceCalls['get_cards_needs']['answer'],
  { forceCardId, forceSection }: Forced = {},
): CardGroup[] {
  const chosen: CardGroup = {
    title: _computePreApprovedTitle(preapproved),
    short_title: 'For you',
    type: 'preapproved',
    need: 'preapproved',
    link: '',
    cards: preapproved,
  };
  const cheaper: CardGroup = {
    title: 'Credit Card Savings',
    short_title: 'Savings',
    type: 'creditCardSavings',
    need: 'creditCardSavings',
    link: 'credit-card-savings',
    cards: [],
    parsedAlerts: savings,
  };
  // A missing id, text that isn't a number and 0 all become null, which no Number(id) equals, so
  // nothing moves.
  const card = Number(forceCardId) || null;
  const section = String(forceSection ?? '').trim();
  const isCard = ({ id }: CardRecord): boolean => Number(id) === card;
  const all = [...(preapproved.length ? [chosen] : []), ...groups, ...(savings.length ? [cheaper] : [])].map(
    (group) => ({
      ...group,
      cards: first(group.cards, isCard),
    }),
  );
  // The card is applied last and so outranks the section: with section travel and a card in gas,
  // gas leads and travel follows.
  return first(
    first(all, ({ type }) => type === section),
    ({ cards }) => cards.some(isCard),
  );
}
