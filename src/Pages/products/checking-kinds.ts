/*
 * Describes the lists of checking accounts and prepaid debit cards as data: their filters, sorts
 * and fixed parameters. Both use the same filters for foreign fees and rewards, and build their
 * card filter with `cards`. `checkingKinds` then makes them available by address to the page that
 * shows them.
 */
import type { Choice, Filter } from '../../shared/listing/filters';
import type { ProductKind } from '../../shared/listing/product-kind';
import { branches, institutions, location } from './provider-filters';

/**
 * Shared by both lists, so a change to the choices affects both. `value` names both of them and
 * has to be extended along with `choices`.
 */
const abroad: Filter = {
  id: 'ft',
  title: 'Foreign Transaction Fee',
  kind: 'any',
  value: 'n,y',
  extra: true,
  choices: [
    {
      value: 'n',
      text: 'No foreign transaction fee',
      tip: 'You pay nothing extra when you use the card in another country, or in a store based there.',
    },
    { value: 'y', text: 'Foreign transaction fee' },
  ],
};

const rewards: Filter = {
  id: 'rw',
  title: 'Rewards',
  kind: 'one',
  value: 'n',
  extra: true,
  choices: [
    { value: 'n', text: 'All cards' },
    { value: 'y', text: 'Only cards with rewards' },
  ],
};

/**
 * Presets all choices by joining their values, such as `contactless,chip`. A value therefore can't
 * contain a comma itself.
 */
const cards = (title: string, choices: readonly Choice[]): Filter => ({
  id: 'dc',
  title,
  kind: 'any',
  value: choices.map(({ value }) => value).join(','),
  choices,
});

/**
 * A constant because the checking list needs it twice: as a filter, and for the `dc` value that
 * goes with `ndc`. A new card type then reaches both places.
 */
const debitCards = cards('Debit Card', [
  { value: 'contactless', text: 'Contactless' },
  { value: 'chip', text: 'Chip only' },
]);

const checking: ProductKind = {
  base: 'checking-accounts',
  page: 'checking',
  title: 'Checking Accounts',
  pageName: 'checking accounts',
  filters: [
    { id: 'da', title: 'Balance', kind: 'amount', value: '1500', min: 1, max: 1_000_000, front: true },
    {
      id: 'ftr',
      title: 'Features',
      kind: 'all',
      value: '',
      choices: [
        { value: '0', text: 'Pays interest' },
        { value: '1', text: 'Free ATM network' },
        { value: '2', text: 'Mobile check deposit' },
        { value: '3', text: 'Early direct deposit' },
        { value: '4', text: 'Overdraft protection' },
      ],
    },
    institutions('bank'),
    branches,
    location,
    {
      id: 'ut',
      title: 'Account For',
      kind: 'one',
      value: 'a',
      choices: [
        { value: 'a', text: 'Everybody' },
        { value: 's', text: 'Students' },
      ],
    },
    {
      id: 'ndc',
      title: 'Need a Debit Card?',
      kind: 'one',
      value: 'n',
      extra: true,
      also: { dc: debitCards.value },
      choices: [
        { value: 'y', text: 'Yes' },
        { value: 'n', text: 'Doesn’t matter' },
      ],
    },
    { ...debitCards, extra: true },
    abroad,
    rewards,
  ],
  sorts: { ftr: 'Featured', apy: 'Highest APY', mfee: 'Lowest monthly fee' },
  fixed: { pr: 'bank' },
  compare: { base: 'Checking Accounts' },
};

/**
 * Has the same `page` as the checking list, so `base` is what tells them apart; the checking page
 * also compares it with a literal, which has to change with it. The shared filters are copied to
 * clear `extra` here, because setting it on the originals would change the checking list, too.
 */
const prepaid: ProductKind = {
  base: 'prepaid-debit-cards',
  page: 'checking',
  title: 'Prepaid Debit Cards',
  pageName: 'prepaid debit cards',
  filters: [
    cards('Debit Card', [
      { value: 'reload', text: 'Reloadable' },
      { value: 'once', text: 'Loaded once' },
    ]),
    { ...abroad, extra: undefined },
    { ...rewards, extra: undefined },
    institutions('bank,cu'),
  ],
  sorts: { ftr: 'Featured', afee: 'Lowest ATM fee', mfee: 'Lowest monthly fee' },
  fixed: { dca: 'y' },
  compare: { base: 'Prepaid Debit Cards' },
};

/** The kinds by the first part of their address. */
export const checkingKinds: Record<string, ProductKind> = { [checking.base]: checking, [prepaid.base]: prepaid };
