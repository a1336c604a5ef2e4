/*
 * Checks the rules for picks: who can apply, which number a text yields, how cards are sorted,
 * when a feature is highlighted and what a search falls back to. The cases share a `product`
 * builder and override just the fields that matter to them.
 */
import { expect, it } from 'vitest';
import type { BestOfProduct } from '../../../contract/best-of.ts';
import { findCards, getFeatureCallOut, GetMaxPercentage, isApplyButtonVisible, SortCards } from './rules';

/**
 * The defaults describe a paying, available card with neither `$product` nor `PDT_TYPE`, so a case
 * reaches the last part of `isApplyButtonVisible` unless it sets one of those.
 */
const product = (more: Partial<BestOfProduct> = {}): BestOfProduct => ({
  ID: '1c',
  NAME: 'Card',
  ISSUER: 'Bank',
  RANK: 1,
  QF_AFFILIATE_LINK: 'Y',
  DISCONTINUED: 'N',
  ...more,
});

it.each<[what: string, more: Partial<BestOfProduct>, visitor: boolean, member: boolean]>([
  ['a card that pays us', {}, true, true],
  ['a card that doesn’t', { QF_AFFILIATE_LINK: 'N' }, false, false],
  ['a card that is marked for its details', { CTA_BUTTON_TYPE: 'learnMore' }, false, false],
  ['a discontinued card', { DISCONTINUED: 'Y' }, false, false],
  ['a card that is closed to visitors', { CRITICAL: 'Y', CRITICAL_LOGGED_OUT: 'N' }, false, true],
  ['a card that pays for visitors only', { AFFILIATE_INFLUENCE_SCOPE: 'O' }, true, false],
  ['a card that pays for members only', { AFFILIATE_INFLUENCE_SCOPE: 'I' }, false, true],
  ['an account', { PDT_TYPE: 'CD', QF_AFFILIATE_LINK: 'N', UID: 7 }, true, true],
  [
    'an account at a bank that only works with partners',
    { PDT_TYPE: 'CD', QF_AFFILIATE_LINK: 'N', UID: 13002009 },
    false,
    false,
  ],
  ['the same account through a partner', { PDT_TYPE: 'CD', UID: 13002009 }, true, true],
  ['a prepaid card', { PDT_TYPE: 'Prepaid Card', $product: 'ppd', QF_AFFILIATE_LINK: 'N' }, false, false],
  ['a bank', { $product: 'inst', QF_AFFILIATE_LINK: 'N' }, true, true],
])('%s can be applied for', (_, more, visitor, member) => {
  // False stands for a visitor and true for a member, in the same order as the table's last two
  // columns.
  expect([false, true].map((ace) => isApplyButtonVisible(product(more), ace))).toEqual([visitor, member]);
});

// "None" has to count as 0 by itself: the digits of the first text are 1, from "1st", and 95, so
// its minimum would otherwise be 1.
it.each([
  ['None 1st yr, $95 after that', 0, 95],
  ['14.99% - 24.99%', 14.99, 24.99],
  ['$1,000', 1000, 1000],
  ['See terms', null, null],
  ['', null, null],
])('finds the smallest and the largest number of "%s"', (text, min, max) => {
  expect([GetMaxPercentage(text, 'min'), GetMaxPercentage(text)]).toEqual([min, max]);
});

it('lists products that pay us first, unless the order follows a figure', () => {
  // Only rank 3 pays. The others move back by the list's length of 5, to 6, 7, 9 and 10, so 3
  // comes first and their own order is kept.
  const cards = [1, 2, 3, 4, 5].map((RANK) => product({ RANK, QF_AFFILIATE_LINK: RANK === 3 ? 'Y' : 'N' }));
  const ranks = (skip: boolean) => SortCards(cards, skip).map(({ RANK }) => RANK);
  expect([ranks(false), ranks(true)]).toEqual([
    [3, 1, 2, 4, 5],
    [1, 2, 3, 4, 5],
  ]);
});

it('highlights a feature only if it has a headline', () => {
  // The feature's text alone is not enough; without a headline the result is null.
  expect(getFeatureCallOut(product({ SPECIAL_FEATURE_TYPE: 'Custom', SPECIAL_FEATURE: 'No fee' }))).toBeNull();
  const PROMOTIONAL_HEADLINE = '$480 back';
  expect(
    getFeatureCallOut(product({ SPECIAL_FEATURE_TYPE: 'Use Card Promotional Data', PROMOTIONAL_HEADLINE })),
  ).toEqual({ headline: PROMOTIONAL_HEADLINE, feature: '' });
});

it('finds available cards for a need, or else the best one for another need', () => {
  const card = (ID: string, min_credit_reqd: string[]) => product({ ID, card: { id: ID, name: ID, min_credit_reqd } });
  const groups = {
    Rewards: { cards: [card('gold', ['Excellent']), card('plain', ['Fair', 'Good', 'Excellent'])] },
    Business: { cards: [card('firm', ['Good', 'Excellent'])] },
  };
  const search = (credit: 'Excellent' | 'Fair', need: string) => {
    const { cards, no_result } = findCards(groups, credit, need);
    return [cards.map(({ ID }) => ID), no_result];
  };
  expect(search('Excellent', 'Rewards')).toEqual([['gold', 'plain'], false]);
  expect(search('Fair', 'Rewards')).toEqual([['plain'], false]);
  // No business card takes "Fair", so the needs of that level are tried in order, then the groups
  // by name. "plain" turns up in both rounds, and the cut to one card keeps it from being listed
  // twice.
  expect(search('Fair', 'Business')).toEqual([['plain'], true]);
});
