/*
 * Checks the card search from two sides: how a search becomes an address and is read back, and
 * which cards pass it. The first group lays a few changes over defaults and compares whole
 * objects, so a stray value in another filter fails the test too. The second group runs single
 * cards through the filter of STCreditCard. Each row holds only what differs from the defaults or
 * from a plain card.
 */
import { describe, expect, it } from 'vitest';
import type { SearchCard } from '../../../contract/card-search.ts';
import { type FilterValues, tagsOf } from '../../shared/listing/filters';
import { cardFilters } from './card-filters';
import { addressOf, applied, changeFilter, defaults, readSearch } from './search-address';
import { STCreditCard } from './st-credit-card';

/**
 * Only the texts are kept, but their order counts, since toEqual compares arrays item by item.
 */
const tags = (values: FilterValues): string[] => tagsOf(cardFilters, values).map(({ text }) => text);

describe('a search', () => {
  // The columns are a name, the changed values, the words of the path, the query and the tags. The
  // query is null while words can say everything: bt "n" has a word of its own, but "n,3" includes
  // a choice without one and moves to the query.
  it.each<[string, Record<string, string>, string, string | null, string[]]>([
    ['without any filters', {}, '', null, []],
    ['for bad credit', { mc: 'bd', iws: 'us' }, 'bad-credit-unsecured', null, ['Bad Credit', 'Unsecured Card']],
    [
      'for a company',
      { iam: 'bo', inst: '13001087' },
      'business-capital-one',
      null,
      ['Business', 'Credit Card Companies'],
    ],
    ['for an issuer with the name of a network', { inst: '13002009' }, '', 'inst:13002009', ['Credit Card Companies']],
    ['for several fees', { bt: 'n,3' }, '', 'bt:n,3', ['Balance Transfer Fee']],
    ['for no fee', { bt: 'n' }, 'no-balance-transfer-fee', null, ['Balance Transfer Fee']],
    ['for a network', { nw: 'vi' }, 'visa', null, ['Card Network']],
    ['for a kind of rewards', { iw: 'rw', rw: 'cb' }, 'rewards-cash-back', null, ['Rewards', 'Cash Back']],
    ['with a rate of its own', { iw: 'reg', reg: '12' }, 'low-interest', 'iw:reg;reg:12', ['Regular Rate']],
    ['with a chip and an order', { emv: 'pn', srt: 'fee' }, 'chip-and-pin', 'emv:pn;srt:fee', ['Smart Chip']],
    ['for charge cards', { only: 'chcrd', iw: 'rw', nw: 'vi' }, 'charge-cards', null, ['Charge Cards']],
  ])('%s has an address, and is found there again', (_, changed, uri, q, named) => {
    // Values of filters that don't apply have to go first. For charge cards, iw "rw" and nw "vi"
    // are dropped here; if they stayed, the address "charge-cards" couldn't lead back to equal
    // values.
    const values = applied({ ...defaults, ...changed });
    expect(addressOf({ values, page: 1 })).toEqual({ uri, q });
    expect(readSearch(uri, q ?? '')).toEqual({ values, page: 1 });
    expect(tags(values)).toEqual(named);
  });

  // An unknown word in the path refuses the whole search, which is the null here, while a bad
  // value in the query is only dropped or limited: a rate of 45 becomes 30, the slider's maximum.
  // "__proto__" is among the cases because a lookup in a plain object would find something under
  // that name. If there is a query, it decides alone, so "visa" leaves no trace in the result.
  it.each<[string, string, string, Record<string, string> | null, number?]>([
    ['a link to one kind of rewards', 'cash-back', '', { iw: 'rw', rw: 'cb' }],
    ['students, who have no credit yet', 'student', '', { iam: 'cs', mc: 'nc' }],
    ['students with good credit', 'good-credit-student', '', { iam: 'cs', mc: 'gd' }],
    ['an older name of the list', 'compare', '', {}],
    ['an unknown word', 'visa-boise', '', null],
    ['a query, whatever the words say', 'visa', 'ao:ex;stcrd:y;p:4', { mc: 'ex', only: 'stcrd' }, 4],
    ['too high a rate', '', 'iw:reg;reg:45', { iw: 'reg', reg: '30' }],
    ['choices that don’t exist', '', 'iam:x;nw:__proto__;inst:;p:none', {}],
  ])('understands %s', (_, path, q, changed, page = 1) => {
    // A null passes through && unchanged, but an empty object is truthy and stands for the plain
    // defaults.
    expect(readSearch(path, q)).toEqual(changed && { values: { ...defaults, ...changed }, page });
  });

  it('keeps its page', () => {
    // The table above writes addresses for page 1 only, so a page number lost in addressOf would
    // be noticed here alone.
    const search = { values: { ...defaults, nw: 'vi' }, page: 3 };
    const { uri, q } = addressOf(search);
    expect(readSearch(uri, q ?? '')).toEqual(search);
  });

  // The columns are the values before, the values after a choice, and the result. changeFilter
  // needs both states, because a student with charge cards can be settled in two ways: the choice
  // made last stays, and the other one gives way.
  it.each<[string, Record<string, string>, Record<string, string>, Record<string, string>]>([
    ['a student has no credit yet', {}, { iam: 'cs' }, { iam: 'cs', mc: 'nc' }],
    ['a student with other filters may have credit', { nw: 'vi' }, { iam: 'cs', nw: 'vi' }, { iam: 'cs', nw: 'vi' }],
    [
      'there are no charge cards for students',
      { only: 'chcrd' },
      { iam: 'cs', only: 'chcrd' },
      { iam: 'cs', only: '' },
    ],
    [
      'charge cards are for others than students',
      { iam: 'cs' },
      { iam: 'cs', only: 'chcrd' },
      { iam: 'gc', only: 'chcrd' },
    ],
  ])('%s', (_, before, after, expected) => {
    expect(changeFilter({ ...defaults, ...before }, { ...defaults, ...after })).toEqual({ ...defaults, ...expected });
  });
});

describe('a card', () => {
  // This card passes the default filters, so when a row expects a refusal, the cause is what that
  // row changes.
  const plain: SearchCard = { id: '1', name: 'Plain', NETWORK: 'VISA', min_credit_reqd: ['Good', 'Excellent'] };
  // The values go through applied here too. That is why the last row passes: with charge cards
  // chosen, mc "fr" no longer applies, although the plain card asks for good credit.
  const passes = (card: Partial<SearchCard>, changed: Record<string, string>): boolean =>
    new STCreditCard({ ...plain, ...card }).filter(applied({ ...defaults, ...changed }));

  // In a range the lower end counts, so "16.9% - 24.9%" is within the slider's 17. A fee of 2.5%
  // belongs to "3", and 4.5% would need "4", so "3,5" refuses it. An empty bt_fee means that
  // transfers are free, which passes even "5", whereas "N/A" means that there are none and fails
  // "n".
  it.each<[string, Partial<SearchCard>, Record<string, string>, boolean]>([
    ['without a classification is for everybody', {}, {}, true],
    ['for companies isn’t personal', { FAKE_CARD_CLASSIFICATION: 'Business' }, {}, false],
    ['of a store is hidden at first', { NETWORK: 'Store Card' }, {}, false],
    ['of a store is shown on request', { NETWORK: 'Store Card' }, { only: 'stcrd' }, true],
    ['that requires better credit', {}, { mc: 'fr' }, false],
    ['with a deposit isn’t unsecured', { card_type: 'SECURED' }, { iws: 'us' }, false],
    ['with a deposit is secured', { card_type: 'SECURED' }, { iws: 'sc' }, true],
    ['whose rate range starts below the limit', { regular_apr: '16.9% - 24.9%' }, { iw: 'reg' }, true],
    ['without a known rate', {}, { iw: 'reg' }, false],
    ['whose transfers cost 2.5%', { bt_fee: '2.5%' }, { bt: '3' }, true],
    ['whose transfers cost 4.5%', { bt_fee: '4.5%' }, { bt: '3,5' }, false],
    ['whose transfers cost nothing', { bt_fee: '' }, { bt: '5' }, true],
    ['without transfers', { bt_fee: 'N/A' }, { bt: 'n' }, false],
    ['without a fee but with interest', { annual_fee: '' }, { iw: 'pch,af' }, false],
    ['with cash back', { rewards: 'Y', REWARD_REDEMPTION: 'Cash, Points' }, { iw: 'rw', rw: 'cb' }, true],
    ['with miles only', { rewards: 'Y', REWARD_REDEMPTION: 'Airline' }, { iw: 'rw', rw: 'cb,ho' }, false],
    ['of a large issuer', { ISSUER_CODE: 5 }, { inst: '13001251' }, true],
    ['of a small issuer isn’t among the others', { issuer: 'First PREMIER Bank' }, { inst: 'o' }, false],
    ['of a small issuer is known by its name', { issuer: 'First PREMIER Bank' }, { inst: '13003061' }, true],
    ['of any other issuer', { issuer: 'Juniper Bank' }, { inst: 'o' }, true],
    ['with a chip', { EMV_CHIP: 'Yes, PIN' }, { emv: 'pn' }, true],
    ['with another chip', { EMV_CHIP: 'Yes, signature' }, { emv: 'pn' }, false],
    [
      'that is a charge card, whatever its network',
      { card_type: 'CHARGE', NETWORK: '' },
      { only: 'chcrd', mc: 'fr' },
      true,
    ],
  ])('%s', (_, card, changed, expected) => expect(passes(card, changed)).toBe(expected));
});
