/*
 * Checks the small text and lookup helpers behind the card page with tables of inputs and results,
 * then derives terms and ratings from one sample card.
 */
import { expect, it } from 'vitest';
import { CreditCard } from '../../shared/cards/credit-card';
import { glossaryTerm } from './blocks/field-tip';
import { keyTerms, needScores, possessive } from './card-facts';
import { productId } from './details-guard';

it.each([
  ['Acme', 'Acme&apos;s'],
  ['Acme Cards', 'Acme Cards&apos;'],
  ['ACME CARDS', 'ACME CARDS&apos;'],
  ['Acme&reg;', 'Acme&reg;'],
])('%s has the possessive %s', (name, expected) => expect(possessive(name)).toBe(expected));

it.each([
  ['gold-rewards-card-1234c', '1234c'],
  ['1234c', '1234c'],
])('the address %s is the product %s', (slug, id) => expect(productId(slug)).toBe(id));

it.each([
  ['card_apr', 'apr'],
  ['card_apr_2', 'apr'],
  ['apr', 'apr'],
])('the key %s is looked up as %s', (key, term) => expect(glossaryTerm(key)).toBe(term));

it('lists the transfer fee after the transfer rate, and ratings by need', () => {
  const card = new CreditCard({
    id: '1',
    name: 'Sample',
    offers_bt_intro_apr: 'Y',
    bt_intro_apr: '0%',
    bt_fee: '3%',
    RATINGS_INFO_STR: 'Travel|total|4.5,Travel|Fees|5,Gas|total|4.1',
  });
  // Compares neighbors instead of the whole list, so other terms can change without breaking the
  // test.
  const titles = keyTerms(card).map(({ title }) => title);
  expect(titles[titles.indexOf('Transfer Intro APR') + 1]).toBe('Balance Transfer Fee');
  // The "Travel|Fees|5" entry must not appear, because `needScores` reads only each need's total.
  expect(needScores(card)).toEqual([
    { label: 'Travel', value: 4.5 },
    { label: 'Gas', value: 4.1 },
  ]);
});
