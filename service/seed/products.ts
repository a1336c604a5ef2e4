/*
 * Builds the catalog of savings, money market, CD, checking and prepaid products from compact
 * tables, once, when the module loads. A loop after each table or pair of tables turns its rows
 * into named fields and hands them to `add`, which joins them with what `offeredBy` knows of the
 * institution and appends the result to one shared list. Ids are counted from the length of that
 * list, so the order of the loops and of their rows decides which product has which id. A bank
 * that `offeredBy` can't find throws, and then the import fails as a whole.
 */
import type { ProductRecord, ProductType } from '../../contract/products.ts';
import { type Listed, offeredBy } from './offered-by.ts';

/**
 * Widens the `offer` of `Listed` to nearly the whole record. What stands beside `offer` describes
 * the product but isn't part of the record itself.
 */
export interface ProductSeed extends Listed {
  /** The offer without the ratings, and without the figures that depend on a balance or a place. */
  offer: Omit<ProductRecord, 'apy' | 'earnings' | 'due_fee' | 'balance' | 'rating' | 'reviews'>;
  /**
   * Set only by rows of the checking table, and undefined for everything else.
   */
  students?: boolean;
  /**
   * Undefined, not false, where a row doesn't mention it.
   */
  rewards?: boolean;
  /** The kind of the account's card, if it has one. */
  card?: string;
  /**
   * Positions in `feature_texts`. Only checking accounts have them; for the other types `add`
   * fills in an empty list.
   */
  features: number[];
}

/** The yearly rate that results in this yield when interest is paid monthly. */
const rateOf = (apy: number): string => (1200 * ((1 + apy / 100) ** (1 / 12) - 1)).toFixed(2);

/**
 * Stands as the upper end of the last tier, which has no limit, so that each tier has a number in
 * that place.
 */
export const open_end = 99_999_999;

/** The yields, each with the balance from which it applies. */
type Yields = [from: number, apy: number][];
/**
 * Writes each tier as "from|to|rate|yield". The balances must ascend, because a tier learns its
 * end only from the one after it. Bayline Savings, with 3.9 from 0 and 4.4 from 5,000, becomes
 * "0|4999.99|3.83|3.90" and "5000|99999999|4.31|4.40". Without yields the result is an empty list.
 */
const tiers = (yields: Yields): string[] =>
  yields.map(([from, apy], i) => {
    // Undefined after the last tier, which is what selects `open_end` below.
    const next = yields[i + 1]?.[0];
    // A tier ends one cent before the next begins, so no balance in whole cents falls into two
    // tiers or between them.
    return [from, next ? next - 0.01 : open_end, rateOf(apy), apy.toFixed(2)].join('|');
  });

type Offer = ProductSeed['offer'];
/**
 * What a row has to give, and what it may. Fields of the record and fields of the seed lie side by
 * side here, and `add` separates them. `yields` is in neither: it ends up as `rateInfos`.
 */
type Own = Pick<Offer, 'name' | 'min_to_open' | 'description'> &
  Partial<Offer & Omit<ProductSeed, 'offer'>> & { yields?: Yields };

/**
 * The word under which `offeredBy` writes the ratings. Savings and money market accounts share
 * one, and "prepaid" also makes it rate the cost in place of the interest. The type demands an
 * entry for each new product type.
 */
const needs: Record<ProductType, string> = {
  Savings: 'savings',
  'Money Market': 'savings',
  CD: 'cd',
  Checking: 'checking',
  'Prepaid Card': 'prepaid',
};

/**
 * Filled only by `add`. A row inserted in the middle of a table moves the ids of all products
 * after it: the 20 savings accounts have 4101 to 4120, so one more among them would make the first
 * money market account 4122 and not 4121.
 */
const list: ProductSeed[] = [];

/**
 * Adds one product. Fields are laid over each other in three layers: those of the institution,
 * then defaults, then the row's own, so the row wins. That also holds for a field that is passed
 * as undefined, which would erase the default; leave a field out to keep it.
 */
function add(type: ProductType, bank: string, own: Own): void {
  // Takes out all that isn't part of the record, so that the rest can be spread into `offer` as it
  // is.
  const { yields = [], features = [], card, rewards, students, ...offer } = own;
  // Only read here, and still in `offer`. `offeredBy` needs both before the record exists: the one
  // for the place in the list, the other for the ratings.
  const { sponsored, term } = offer;
  // The id is taken before the push, so the first product gets 4101.
  const common = offeredBy(bank, { id: 4101 + list.length, need: needs[type], sponsored, term });
  // `common` brings `inst_id`, `branches` and `place`. Its own `offer` is replaced by the fuller
  // one that follows, which is why that one has to spread `common.offer` again.
  list.push({
    ...common,
    offer: {
      ...common.offer,
      pdtType: type,
      disclosure: yields.length ? 'APY is the annual percentage yield. Rates can change at any time.' : '',
      rateInfos: tiers(yields),
      term: null,
      monthly_fee: 0,
      min_balance_to_avoid_monthly_fee: null,
      sigTxnFee: null,
      atmFee: null,
      foreign_fee: null,
      ...offer,
    },
    features,
    card,
    rewards,
    students,
  });
}

// Bank, name, yields, minimum to open, monthly fee, balance that avoids the fee.
// prettier-ignore
const savings: [string, string, Yields, number, number?, number?][] = [
  ['Juniper Bank', 'High-Yield Savings', [[0, 4.35]], 0],
  ['Bayline Savings', 'Bayline Savings', [[0, 3.9], [5_000, 4.4]], 100],
  ['Harbor Bank', 'Harbor Saver', [[0, 0.5], [10_000, 2.1]], 25, 5, 300],
  ['Prairie Light Credit Union', 'Member Savings', [[0, 3.25]], 5],
  ['Larkspur Online Bank', 'Growth Savings', [[0, 4.2]], 1],
  ['Old Mill Savings Bank', 'Mill Savings', [[0, 2.75], [25_000, 3.1]], 50, 4, 500],
  ['Summit Bank', 'Everyday Savings', [[0, 4.05]], 0],
  ['Copperfield Trust', 'Statement Savings', [[0, 0.1]], 100, 6, 400],
  ['Fieldstone Bank', 'Passbook Savings', [[0, 0.25]], 50, 3, 250],
  ['Clearwater Credit Union', 'Share Savings', [[0, 1.5], [2_500, 2.4]], 5],
  ['Fenwick Bank', 'Classic Savings', [[0, 0.05]], 300, 8],
  ['Lakeside Credit Union', 'First Savings', [[0, 3.6]], 10],
  ['Sentry Post Credit Union', 'Sentry Savings', [[0, 3]], 5],
  ['Old Mill Savings Bank', 'Hearth Savings', [[0, 0.75]], 100, 5, 1_000],
  ['Harbor Bank', 'Harbor Kids Savings', [[0, 1.75]], 5],
  ['Old Mill Savings Bank', 'Spring Savings', [[0, 3.85]], 500],
  ['Larkspur Online Bank', 'Lark Goal Savings', [[0, 3.7]], 0],
  ['Copperfield Trust', 'Copper Online Savings', [[0, 3.3]], 0],
  ['Fieldstone Bank', 'Fieldstone Club Savings', [[0, 1.1]], 10],
  ['Clearwater Credit Union', 'Clearwater Plus Savings', [[0, 2.9]], 250],
];
// prettier-ignore
const money_market: typeof savings = [
  ['Juniper Bank', 'Money Market Direct', [[0, 4.1], [50_000, 4.3]], 1_000],
  ['Harbor Bank', 'Premier Money Market', [[0, 1.25], [25_000, 2.9], [100_000, 3.4]], 2_500, 12, 5_000],
  ['Bayline Savings', 'Bayline Money Market', [[0, 4.25]], 500],
  ['Old Mill Savings Bank', 'Money Market Plus', [[0, 2.2], [10_000, 3.05]], 1_000, 10, 2_500],
  ['Copperfield Trust', 'Money Market Select', [[0, 0.4], [100_000, 1.75]], 5_000, 15, 10_000],
  ['Sentry Post Credit Union', 'Share Money Market', [[0, 2.6], [25_000, 3.35]], 2_000],
  ['Summit Bank', 'Flex Money Market', [[0, 3.95]], 100],
  ['Fenwick Bank', 'Fenwick Money Market', [[0, 0.6]], 10_000, 20],
  ['Larkspur Online Bank', 'Lark Money Market', [[0, 4.15]], 2_500],
  ['Fieldstone Bank', 'Fieldstone Money Market', [[0, 1.3]], 1_000, 8, 2_000],
  ['Prairie Light Credit Union', 'Prairie Money Market', [[0, 2.8], [10_000, 3.5]], 500],
  ['Lakeside Credit Union', 'Lakeside Money Market', [[0, 3.15]], 1_000],
];
// Both tables have the same columns, so one loop reads them. A missing fee is 0, while a missing
// balance becomes null, because 0 would read as a balance that avoids the fee. Being sponsored
// decides the place: Juniper Bank, rated 4.8, gets 0 - 4.8 = -4.8, and Harbor Bank, rated 4.6,
// gets 100 - 4.6 = 95.4. Products of one bank that are alike in this share a place.
for (const [type, rows] of [
  ['Savings', savings],
  ['Money Market', money_market],
] as const)
  for (const [bank, name, yields, min_to_open, monthly_fee = 0, avoid] of rows)
    add(type, bank, {
      name,
      yields,
      min_to_open,
      monthly_fee,
      min_balance_to_avoid_monthly_fee: avoid ?? null,
      sponsored: ['Juniper Bank', 'Bayline Savings'].includes(bank) ? 'Y' : 'N',
      description:
        type === 'Savings'
          ? ['Interest is paid each month.', 'Move money to and from your checking account at any time.']
          : ['Interest is paid each month.', 'Comes with checks and a debit card.'],
    });

/**
 * In months. The columns of `certificates` match these by position, so a term added or moved here
 * needs the same change in each row there.
 */
const terms = [3, 6, 12, 24, 36, 60];
/** The yields for the terms above; null if the bank doesn't offer that term. */
// prettier-ignore
const certificates: [string, number, (number | null)[]][] = [
  ['Juniper Bank', 0, [3.8, 4.3, 4.5, 4.1, 3.95, 3.9]],
  ['Bayline Savings', 500, [null, 4.35, 4.45, 4.05, null, 3.85]],
  ['Harbor Bank', 1_000, [2.1, 3.4, 3.75, 3.2, 3.1, 3]],
  ['Prairie Light Credit Union', 500, [null, 3.9, 4.25, 4, 3.9, null]],
  ['Larkspur Online Bank', 1_000, [null, 4.2, 4.4, null, 4, 4.05]],
  ['Sentry Post Credit Union', 1_000, [3.5, 4, 4.3, 4.15, null, 4.1]],
  ['Copperfield Trust', 100_000, [null, null, 4.55, 4.2, null, null]],
];
// Each yield in a row becomes a product of its own, and a row with gaps gives fewer: Copperfield
// Trust has two, for 12 and 24 months.
for (const [bank, min_to_open, yields] of certificates)
  yields.forEach((apy, i) => {
    // The position of the yield in its row is the only link to its term.
    const term = terms[i];
    // Skips the terms that a bank doesn't offer before `add` runs, so gaps use up no ids. The
    // check of `term` covers a row that is longer than `terms`.
    if (!apy || !term) return;
    // Years begin at 12 months: 6 gives "6-Month", 12 gives "1-Year" and 60 gives "5-Year". This
    // works because the longer terms are all multiples of 12.
    const length = term < 12 ? `${term}-Month` : `${term / 12}-Year`;
    // A CD has a single tier from 0, since its yield doesn't depend on the balance. Its
    // `disclosure` replaces the general one that `add` writes for products with yields. From a
    // minimum of $100,000 the name says so, as in "1-Year Jumbo CD".
    add('CD', bank, {
      name: `${length} ${min_to_open >= 100_000 ? 'Jumbo ' : ''}CD`,
      yields: [[0, apy]],
      min_to_open,
      term,
      sponsored: bank === 'Juniper Bank' ? 'Y' : 'N',
      description: [
        'The rate is fixed for the whole term.',
        `Taking money out early costs ${term < 12 ? 'three' : 'six'} months of interest.`,
      ],
      disclosure: 'APY is the annual percentage yield. It assumes that interest stays in the account until the end.',
    });
  });

/** The numbers of the features: interest, free ATMs, deposit by photo, early pay, overdraft protection. */
type Checking = [
  bank: string,
  name: string,
  fee: number,
  avoid: number | null,
  open: number,
  features: number[],
  Partial<Own>?,
];
// prettier-ignore
const checking: Checking[] = [
  ['Harbor Bank', 'Harbor Free Checking', 0, null, 0, [1, 2], {}],
  ['Summit Bank', 'Summit Basic Checking', 0, null, 25, [2], {}],
  ['Summit Bank', 'Summit Private Checking', 35, 50_000, 1_000, [0, 1, 2, 4], { yields: [[0, 0.25], [50_000, 0.9]], foreign_fee: 0 }],
  ['Fenwick Bank', 'Fenwick Household Checking', 8, 1_000, 50, [2, 4], { atmFee: 3.5 }],
  ['Bayline Savings', 'Bayline Interest Checking', 0, null, 100, [0, 1, 2], { yields: [[0, 0.65]], foreign_fee: 0 }],
  ['Larkspur Online Bank', 'Lark Round-Up Checking', 0, null, 0, [1, 2, 3], { rewards: true, foreign_fee: 0 }],
  ['Copperfield Trust', 'Copper Interest Checking', 16, 5_000, 100, [0, 2, 4], { yields: [[0, 0.1]], atmFee: 3 }],
  ['Fieldstone Bank', 'Fieldstone Senior Checking', 0, null, 25, [2, 4], { atmFee: 3 }],
  ['Old Mill Savings Bank', 'Mill Corner Checking', 3, 250, 10, [2], { atmFee: 2.5 }],
  ['Juniper Bank', 'Juniper Teen Checking', 0, null, 0, [1, 2, 3], { students: true, foreign_fee: 0 }],
  ['Juniper Bank', 'Direct Checking', 0, null, 0, [0, 1, 2, 3], { yields: [[0, 0.5]], sponsored: 'Y', foreign_fee: 0 }],
  ['Bayline Savings', 'Bayline Checking', 0, null, 0, [1, 2, 3, 4], { rewards: true, sponsored: 'Y', foreign_fee: 0 }],
  ['Harbor Bank', 'Harbor Checking', 10, 1_500, 25, [1, 2, 4], {}],
  ['Harbor Bank', 'Harbor Premier Checking', 25, 15_000, 100, [0, 1, 2, 4], { yields: [[0, 0.05], [15_000, 0.4]], foreign_fee: 0 }],
  ['Harbor Bank', 'Harbor Student Checking', 0, null, 25, [1, 2], { students: true }],
  ['Fieldstone Bank', 'Main Street Checking', 6, 500, 50, [2], { atmFee: 3 }],
  ['Fieldstone Bank', 'Fieldstone Interest Checking', 12, 2_500, 100, [0, 2, 4], { yields: [[0, 0.15]], atmFee: 3 }],
  ['Old Mill Savings Bank', 'Hearth Checking', 8, 750, 50, [2, 4], { atmFee: 2.5 }],
  ['Old Mill Savings Bank', 'Basic Checking', 4, null, 25, [], { atmFee: 2.5, card: 'chip' }],
  ['Old Mill Savings Bank', 'Mill Checking', 7, 1_000, 25, [1, 2], {}],
  ['Old Mill Savings Bank', 'Mill Plus Checking', 15, 5_000, 100, [0, 1, 2, 4], { yields: [[0, 0.1], [10_000, 1.1]] }],
  ['Copperfield Trust', 'Copper Checking', 12, 1_500, 25, [2, 4], { atmFee: 3 }],
  ['Copperfield Trust', 'Copper Rewards Checking', 14, 3_000, 50, [2, 3, 4], { rewards: true, atmFee: 3 }],
  ['Copperfield Trust', 'Campus Checking', 0, null, 0, [2, 3], { students: true, atmFee: 3 }],
  ['Summit Bank', 'Summit Checking', 0, null, 0, [1, 2, 3], { foreign_fee: 1 }],
  ['Summit Bank', 'Summit Cash Back', 5, 1_000, 0, [1, 2, 3], { rewards: true, foreign_fee: 1 }],
  ['Fenwick Bank', 'Fenwick Checking', 15, 2_500, 100, [4], { atmFee: 3.5 }],
  ['Fenwick Bank', 'Fenwick Checks Only', 5, null, 100, [], { card: '' }],
  ['Fenwick Bank', 'Fenwick Relationship Checking', 30, 25_000, 100, [0, 1, 2, 4], { yields: [[0, 0.02]], foreign_fee: 0 }],
  ['Larkspur Online Bank', 'Lark Checking', 0, null, 0, [0, 1, 2, 3, 4], { yields: [[0, 0.8]], foreign_fee: 0 }],
  ['Larkspur Online Bank', 'Lark Student Checking', 0, null, 0, [0, 1, 2, 3], { yields: [[0, 0.8]], students: true }],
  ['Prairie Light Credit Union', 'Prairie Checking', 0, null, 5, [1, 2, 4], {}],
  ['Prairie Light Credit Union', 'Prairie Rewards Checking', 0, null, 5, [0, 1, 2, 3], { yields: [[0, 3.5], [15_000, 0.25]], rewards: true }],
  ['Clearwater Credit Union', 'Share Checking', 3, 300, 5, [2], { atmFee: 1.5 }],
  ['Clearwater Credit Union', 'Clearwater Interest Checking', 0, null, 25, [0, 2], { yields: [[0, 0.3]], atmFee: 1.5 }],
  ['Lakeside Credit Union', 'Lakeside Free Checking', 0, null, 10, [1, 2], {}],
  ['Sentry Post Credit Union', 'Sentry Checking', 0, null, 5, [1, 2, 3, 4], { foreign_fee: 1 }],
  ['Sentry Post Credit Union', 'Sentry Flagship Checking', 9, 1_500, 25, [0, 1, 2, 3], { yields: [[0, 0.35], [10_000, 0.45]], foreign_fee: 0 }],
  ['Fieldstone Bank', 'Second Chance Checking', 9, null, 25, [2], { atmFee: 3, card: 'chip' }],
  ['Old Mill Savings Bank', 'Oak Gold Checking', 18, 10_000, 100, [0, 2, 4], { yields: [[0, 0.2]], foreign_fee: 0 }],
  ['Bayline Savings', 'Bayline Student Checking', 0, null, 0, [1, 2, 3], { students: true, foreign_fee: 0 }],
  ['Old Mill Savings Bank', 'Mill Town Checking', 0, null, 50, [2], { atmFee: 2 }],
  ['Lakeside Credit Union', 'Lakeside Dividend Checking', 5, 2_000, 25, [0, 1, 2], { yields: [[0, 0.6]] }],
];
/**
 * The checking rows refer to these by position, so new texts belong at the end. Put one in the
 * middle, and the rows after it describe the wrong features.
 */
const feature_texts = [
  'Pays interest on your balance.',
  'Free withdrawals at more than 30,000 ATMs.',
  'Deposit checks with your phone’s camera.',
  'Your pay arrives up to two days early.',
  'An overdraft can be covered from your savings.',
];
// The fees and the card given here are what most rows have in common, and `more` comes last to
// change them. Summit Checking sets `foreign_fee` to 1, for example, and keeps free withdrawals
// and the contactless card. Only the rows that say so are sponsored, so Direct Checking comes
// first, while Juniper Teen Checking from the same bank is placed at 95.2.
for (const [bank, name, monthly_fee, avoid, min_to_open, features, more] of checking)
  add('Checking', bank, {
    name,
    monthly_fee,
    min_balance_to_avoid_monthly_fee: avoid,
    min_to_open,
    features,
    sigTxnFee: 0,
    atmFee: 0,
    foreign_fee: 3,
    card: 'contactless',
    description: features.map((feature) => feature_texts[feature] ?? ''),
    ...more,
  });

// Monthly fee, fees for a purchase, a withdrawal and purchases abroad, whether the card can be loaded again, and
// whether it pays rewards.
// prettier-ignore
const prepaid: [string, string, number, number, number, number, boolean, boolean?][] = [
  ['Bayline Savings', 'Bayline Go Card', 0, 0, 0, 0, true, true],
  ['Summit Bank', 'Summit Prepaid', 0, 0, 2.5, 3, true],
  ['Juniper Bank', 'Juniper Pocket Card', 3, 0, 0, 0, true],
  ['Harbor Bank', 'Harbor Prepaid', 4.95, 0, 2, 3, true],
  ['Harbor Bank', 'Harbor Gift Card', 0, 0, 2, 3, false],
  ['Copperfield Trust', 'Copper Reload Card', 7.95, 0, 2.5, 3, true],
  ['Copperfield Trust', 'Copper Pay As You Go', 0, 1, 2.5, 3, true],
  ['Fieldstone Bank', 'Fieldstone Everyday Card', 5, 0, 3, 3, true],
  ['Fieldstone Bank', 'Fieldstone Gift Card', 0, 0, 3, 3, false],
  ['Old Mill Savings Bank', 'Hearth Family Card', 4, 0, 2, 2, true],
  ['Old Mill Savings Bank', 'Hearth Teen Card', 2, 0, 1.5, 2, true],
  ['Old Mill Savings Bank', 'Mill Travel Card', 2.95, 0, 1, 0, true],
  ['Old Mill Savings Bank', 'Mill Prepaid', 3.95, 0, 2, 3, true],
  ['Larkspur Online Bank', 'Lark Prepaid', 0, 0, 0, 1, true, true],
  ['Larkspur Online Bank', 'Lark Gift Card', 0, 0, 1.5, 3, false],
  ['Fenwick Bank', 'Fenwick Travel Money Card', 0, 0.5, 3.5, 0, true],
  ['Fenwick Bank', 'Fenwick Prepaid', 9.95, 0, 3.5, 3, true],
  ['Fenwick Bank', 'Fenwick Gift Card', 0, 0, 3.5, 3, false],
  ['Prairie Light Credit Union', 'Prairie Prepaid', 0, 0, 1, 1, true],
  ['Prairie Light Credit Union', 'Prairie Gift Card', 0, 0, 1, 1, false],
  ['Clearwater Credit Union', 'Clearwater Reload Card', 2, 0, 1.5, 2, true],
  ['Clearwater Credit Union', 'Clearwater Starter Card', 1, 0.25, 1.5, 2, true],
  ['Lakeside Credit Union', 'Lakeside Budget Card', 1.5, 0, 0, 2, true],
  ['Lakeside Credit Union', 'Lakeside Gift Card', 0, 0, 2, 2, false],
  ['Sentry Post Credit Union', 'Sentry Prepaid', 0, 0, 2, 1, true],
  ['Sentry Post Credit Union', 'Sentry Cash Back Card', 4.95, 0, 1, 1, true, true],
  ['Summit Bank', 'Summit Gift Card', 0, 0, 2.5, 3, false],
  ['Summit Bank', 'Summit Rewards Prepaid', 5.95, 0, 2.5, 3, true, true],
  ['Juniper Bank', 'Juniper Travel Card', 0, 0, 1.5, 0, true],
  ['Bayline Savings', 'Bayline Gift Card', 0, 0, 1, 1, false],
];
// These rows state each fee, so there are no defaults to replace. Whether a card can be loaded
// again decides four things: the minimum, the kind of card, the second sentence of the description
// and, for Bayline Savings, whether it is sponsored. Its Go Card is, its Gift Card isn't. Without
// yields, `add` leaves the rates and the disclosure empty.
for (const [bank, name, monthly_fee, sigTxnFee, atmFee, foreign_fee, reloadable, rewards] of prepaid)
  add('Prepaid Card', bank, {
    name,
    monthly_fee,
    sigTxnFee,
    atmFee,
    foreign_fee,
    min_to_open: reloadable ? 10 : 25,
    rewards,
    card: reloadable ? 'reload' : 'once',
    sponsored: bank === 'Bayline Savings' && reloadable ? 'Y' : 'N',
    description: [
      'No credit check and no overdraft: you spend what is on it.',
      reloadable ? 'Load it in the app, or with your pay.' : 'It is loaded once and can’t be loaded again.',
      ...(rewards ? ['Pays back some of each purchase.'] : []),
    ],
  });

/**
 * The same array and not a copy, complete by now because the loops above have run. Importers see
 * it as read-only, since another push would go around the counting of ids in `add`.
 */
export const products: readonly ProductSeed[] = list;
