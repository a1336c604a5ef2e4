/*
 * Checks the heading chosen for rated cards, and the order in which groups and their cards come
 * out when a link names no usable card, a section or a card.
 */
import { expect, it } from 'vitest';
import type { CardRecord } from '../../../contract/cards.ts';
import type { CardGroup } from '../../../contract/marketplace.ts';
import { _computePreApprovedTitle, cardGroups } from './card-groups';

const cards = (...ratings: (string | undefined)[]) =>
  ratings.map((approvalOddsRating, i) => ({ id: `${i}`, name: '', approvalOddsRating }) satisfies CardRecord);

it.each([
  ['Pre-Approved Cards', []],
  ['Pre-Selected Cards', ['Pre-Selected', 'Pre-Selected']],
  ['Pre-Approved / Pre-Selected Cards', ['Pre-Selected', 'Pre-Approved']],
  ['Pre-Approved Cards', ['Pre-Selected', undefined]],
])('names them "%s": %j', (title, ratings) => expect(_computePreApprovedTitle(cards(...ratings))).toBe(title));

it('shows the card in the link first', () => {
  const group = (type: string, ...ids: string[]) =>
    ({ type, cards: ids.map((id) => ({ id, name: '' })) }) as unknown as CardGroup;
  // With preapproved and savings both empty, cardGroups adds no groups of its own, so the result
  // holds just travel and gas.
  const answer = { preapproved: [], savings: [], groups: [group('travel', '1', '2'), group('gas', '3', '4')] };
  const order = (forced: object) =>
    cardGroups(answer, forced).map((card_group) => card_group.cards.map(({ id }) => id).join());
  expect(order({ forceCardId: 'x' })).toEqual(['1,2', '3,4']);
  expect(order({ forceSection: ' gas ' })).toEqual(['3,4', '1,2']);
  // Card 4 moves ahead of 3 within gas, and gas then moves ahead of travel.
  expect(order({ forceCardId: '4' })).toEqual(['4,3', '1,2']);
});
