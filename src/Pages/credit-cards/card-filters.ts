/*
 * Describes the card search as data: each filter has an id, a start value and, in most cases, a
 * condition for when it applies. The conditions receive the values of all filters, so one filter
 * can open or close another, and isBad, isCharge and wants are the questions they are built from.
 * A value is plain text, with several choices joined by commas. A choice carries its label, its
 * word in the address and its match in the card data together, so that these stay in step.
 */
import { type Choice, type Filter, type FilterValues, partsOf } from '../../shared/listing/filters';
import { issuers } from './issuers';

/**
 * Both fields can be missing. Without a uri, as with "Under 4%", a choice can't be named in the
 * path and needs the query; the start values "gc" and "n" need no word at all. Without a regex, as
 * with "Secured Card", the card has to be tested in some other way.
 */
export interface CardChoice extends Choice {
  /** The word for this choice in the list's address. */
  uri?: string;
  /** The text in a card's data that matches this choice. */
  regex?: RegExp;
}

type CardFilter = Filter<CardChoice>;

/**
 * The key is that of "Bad Credit" in the filter mc. Both are plain strings, so if only one were
 * renamed, the compiler wouldn't notice and the filters would stay open.
 */
const isBad = ({ mc }: FilterValues): boolean => mc === 'bd';
/**
 * A missing iw counts as empty, so nothing is wanted. With "pch,af" the answer is true for "af"
 * and false for "rw".
 */
const wants = ({ iw = '' }: FilterValues, key: string): boolean => partsOf(iw).includes(key);

/** Charge cards are a list of their own: the only other filter that applies is "Cards For". */
export const isCharge = (values: FilterValues): boolean =>
  !isBad(values) && partsOf(values['only'] ?? '').includes('chcrd');
/**
 * Bad credit wins over charge cards: with mc "bd" and only "chcrd", isCharge is false and this is
 * true, so the credit filter still applies and can be changed back.
 */
const isNoCharge = (values: FilterValues): boolean => !isCharge(values);
/** Cards for bad credit are few, so most filters don't apply to them. */
const isFree = (values: FilterValues): boolean => isNoCharge(values) && !isBad(values);

/**
 * The filters of the card search. Their ids and keys are used in addresses. A filter with no boxes checked excludes
 * nothing.
 */
export const cardFilters: readonly CardFilter[] = [
  {
    id: 'iam',
    title: 'Cards For',
    kind: 'one',
    value: 'gc',
    choices: [
      { value: 'gc', text: 'Personal Cards', regex: /Personal/i },
      { value: 'bo', text: 'Business', uri: 'business', regex: /Business/i },
      { value: 'cs', text: 'Student', uri: 'student', regex: /Student/i },
    ],
  },
  {
    id: 'mc',
    title: 'Credit Needed',
    kind: 'one',
    value: '',
    when: isNoCharge,
    choices: [
      { value: '', text: 'Any Credit' },
      { value: 'ex', text: 'Excellent Credit', uri: 'excellent-credit', regex: /Excellent/i },
      { value: 'gd', text: 'Good Credit', uri: 'good-credit', regex: /Good/i },
      { value: 'fr', text: 'Fair Credit', uri: 'fair-credit', regex: /Fair/i },
      { value: 'bd', text: 'Bad Credit', uri: 'bad-credit', regex: /Bad/i },
      { value: 'nc', text: 'No Credit or Limited History', uri: 'no-credit', regex: /Limited History/i },
    ],
  },
  {
    id: 'iws',
    title: 'Deposit',
    kind: 'any',
    value: '',
    when: isNoCharge,
    choices: [
      { value: 'sc', text: 'Secured Card', uri: 'secured' },
      { value: 'us', text: 'Unsecured Card', uri: 'unsecured' },
    ],
  },
  {
    id: 'iw',
    title: 'What You Want',
    kind: 'all',
    value: '',
    when: isFree,
    choices: [
      { value: 'pch', text: '0% on Purchases', uri: '0-apr' },
      { value: 'bt', text: '0% on Transfers', uri: 'balance-transfer' },
      { value: 'reg', text: 'Regular Rate', uri: 'low-interest' },
      { value: 'af', text: 'No Annual Fee', uri: 'no-annual-fee' },
      { value: 'rw', text: 'Rewards', uri: 'rewards' },
    ],
  },
  {
    id: 'reg',
    title: 'Highest Regular Rate',
    kind: 'amount',
    value: '17',
    look: 'percent',
    min: 1,
    max: 30,
    tag: '',
    // "reg" is the id of this slider and also a key in iw, and wants looks for the latter. Until
    // "Regular Rate" is checked, the start value of 17 therefore limits nothing, and a card
    // without a known rate still passes.
    when: (values) => isFree(values) && wants(values, 'reg'),
  },
  {
    id: 'rw',
    title: 'Kind of Rewards',
    kind: 'any',
    value: '',
    // "Rewards" in iw opens this filter, and the kinds checked here narrow it: iw "rw" with rw
    // "cb" asks for cash back. Without that "rw" in iw, a kind left over here has no effect.
    when: (values) => isFree(values) && wants(values, 'rw'),
    choices: [
      { value: 'cb', text: 'Cash Back', uri: 'cash-back', regex: /Cash/i },
      { value: 'gas', text: 'Gas', uri: 'gas', regex: /Gas/i },
      { value: 'mi', text: 'Airline Miles', uri: 'airline-miles', regex: /Airline/i },
      { value: 'pt', text: 'Points', uri: 'points', regex: /Points/i },
      { value: 'ho', text: 'Hotel', uri: 'hotel', regex: /Hotel/i },
      { value: 'tr', text: 'Travel', uri: 'travel', regex: /Travel/i },
    ],
  },
  {
    id: 'nw',
    title: 'Card Network',
    kind: 'any',
    value: '',
    tag: 'Card Network',
    when: isNoCharge,
    choices: [
      { value: 'am', text: 'American Express', uri: 'american-express', regex: /American Express/i },
      { value: 'vi', text: 'VISA', uri: 'visa', regex: /VISA/i },
      { value: 'mc', text: 'Mastercard', uri: 'mastercard', regex: /Mastercard/i },
      { value: 'di', text: 'Discover', uri: 'discover', regex: /Discover/i },
    ],
  },
  {
    id: 'bt',
    title: 'Balance Transfer Fee',
    kind: 'any',
    value: '',
    tag: 'Balance Transfer Fee',
    extra: true,
    when: isFree,
    choices: [
      { value: 'n', text: 'No fee', uri: 'no-balance-transfer-fee' },
      { value: '3', text: 'Under 4%' },
      { value: '4', text: '4% to under 5%' },
      { value: '5', text: '5% and more' },
    ],
  },
  {
    id: 'emv',
    title: 'Smart Chip',
    kind: 'one',
    value: 'n',
    tag: 'Smart Chip',
    extra: true,
    when: isFree,
    choices: [
      { value: 'n', text: 'All Cards' },
      { value: 'pn', text: 'Chip and Pin', uri: 'chip-and-pin', regex: /Yes.*PIN/i },
      { value: 'sg', text: 'Chip, Pin, and Signature', uri: 'emv', regex: /Yes.*(signature|unknown)/i },
    ],
  },
  {
    id: 'inst',
    title: 'Credit Card Companies',
    kind: 'any',
    value: '',
    tag: 'Credit Card Companies',
    extra: true,
    when: isFree,
    choices: [...issuers, { value: 'o', text: 'Others' }],
  },
  {
    id: 'only',
    title: 'Only Cards With',
    kind: 'all',
    value: '',
    extra: true,
    // isNoCharge wouldn't do here: charge cards are chosen in this very filter, so it would close
    // as soon as they were checked, and the box couldn't be cleared again.
    when: (values) => !isBad(values),
    choices: [
      {
        value: 'ft',
        text: 'No foreign transaction fee',
        short: 'Foreign Transaction Fee',
        uri: 'no-foreign-transaction-fee',
      },
      { value: 'pic', text: 'Your own picture', short: 'Picture on Plastic', uri: 'photo' },
      { value: 'cha', text: 'Charity', uri: 'charity' },
      { value: 'stcrd', text: 'Store Credit Cards', uri: 'store' },
      { value: 'chcrd', text: 'Charge Cards', uri: 'charge-cards' },
    ],
  },
];

/**
 * Kept out of cardFilters, so an order gets no tag and isn't offered among the filters. With
 * satisfies the type keeps its choices, and sorting.choices can be read without asking first
 * whether there are any.
 */
export const sorting = {
  id: 'srt',
  title: 'Sort By',
  kind: 'one',
  value: 'ftr',
  choices: [
    { value: 'ftr', text: 'Featured' },
    { value: 'rt', text: 'Highest rating' },
    { value: 'apr', text: 'Lowest interest' },
    { value: 'fee', text: 'Lowest annual fee' },
  ],
} satisfies Filter;

/** The choices of a filter; none for filters such as a slider. */
export const choicesOf = (filter: CardFilter): readonly CardChoice[] => ('choices' in filter ? filter.choices : []);
