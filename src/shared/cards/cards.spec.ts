/*
 * Checks the credit card model and the helpers around it: the getters that read records with
 * differing keys, the levels and odds, the addresses for applying, and the rows of the comparison.
 * Many cases are table rows, so a new one usually needs one more row and no new test. Cards come
 * from one small builder that supplies an id and a name. The base address is set before the first
 * case, because the expected addresses start with it.
 */
import { beforeAll, expect, it } from 'vitest';
import type { CardRecord } from '../../../contract/cards.ts';
import { baseUrl } from '../core/addresses';
import { setVisit } from '../http/visit';
import { applyAddress } from './apply-address';
import { termsOf } from './card-terms';
import { compareRows } from './compare/compare-rows';
import { CreditCard } from './credit-card';
import { CalculateApprOdds, CalculateMinCred, GetApprLook, GetCreditLook, GetCreditOptions } from './credit-levels';

/**
 * The given record is spread last, so a case can replace the id and name too. ace says whether the
 * viewer is signed in. Passing it here keeps the constructor from asking the session, so the
 * results don't depend on one.
 */
const card = (record: Partial<CardRecord>, ace = true) =>
  new CreditCard({ id: '123', name: 'Sample Card', ...record }, ace);

// Addresses are built from a base that is kept outside the cards, so it has to be set before a
// getter such as getDetailsPage reads it.
beforeAll(() => {
  baseUrl('https://base.test');
  setVisit('Q', '');
});

// Each row holds a title, a record, a reader and the expected result. Rows about keys rest on the
// difference between a key that exists and one that holds something. For example, rew_earn_rt
// exists but is empty, so the rate is "None" although REWARDS_EARN_RATE says 2%. An empty
// PurchaseIntroAPR likewise hides a p_intro_apr of 0%, while p_intro_apr_combo goes before both.
it.each<[string, Partial<CardRecord>, (card: CreditCard) => unknown, unknown]>([
  [
    'a short key counts even when it is empty',
    { rew_earn_rt: '', REWARDS_EARN_RATE: '2%' },
    (c) => c.getRewardsEarnRate(),
    'None',
  ],
  ['an upper key counts when it holds something', { REWARDS_EARN_RATE: '2%' }, (c) => c.getRewardsEarnRate(), '2%'],
  [
    'levels have a fixed order',
    { min_credit_reqd: ['Good', 'Excellent'] },
    (c) => c.getMinCreditTexts(),
    'Excellent, Good',
  ],
  [
    'named levels ignore upper and lower case',
    { MinCreditRequired: 'GOOD or fair' },
    (c) => c.getMinCreditTexts(),
    'Fair, Good',
  ],
  [
    'the lowest level is the required one',
    { min_credit_reqd: ['Good', 'Excellent'] },
    (c) => c.getMinCreditRequired(),
    'Good Credit',
  ],
  ['bad credit', { minimum_credit_needed: 'Bad' }, (c) => c.getMinimumCreditScore(), '500'],
  [
    'bad credit with a deposit',
    { minimum_credit_needed: 'Bad', card_type: 'secured card' },
    (c) => c.getMinimumCreditScore(),
    '300',
  ],
  ['no level', {}, (c) => c.getMinimumCreditScore(), 'N/A'],
  [
    'a named intro rate replaces the short one',
    { offers_p_intro_apr: 'Y', p_intro_apr: '0%', PurchaseIntroAPR: '' },
    (c) => c.hasPurchaseIntroApr(),
    false,
  ],
  [
    'a combined intro rate replaces both',
    { offers_p_intro_apr: 'Y', PurchaseIntroAPR: '', p_intro_apr_combo: '0%' },
    (c) => c.hasPurchaseIntroApr(),
    true,
  ],
  [
    'a transfer rate that is only a text',
    { BalanceTransferIntroAPRText: '0% for a year' },
    (c) => c.hasBtIntroApr(),
    true,
  ],
  ['no transfer fee', { bt_fee: 'N/A' }, (c) => c.getBtFee(false, true), 'None'],
  [
    'a transfer fee among the details',
    { bt_fee: '3%', issuer: 'Chase' },
    (c) => c.getBtFee(),
    expect.stringContaining('See Details for Transfer Fee'),
  ],
  ['named rewards have another separator', { RewardsDetails: 'a_b' }, (c) => c.getRewards(), ['a', 'b']],
  ['rewards as one text', { rew_dt: 'a__b' }, (c) => c.getRewards(), ['a', 'b']],
  [
    'our own pros come first',
    { editors_pros_source: 'system', editors_pros_system: 'a|b', EDITORS_PROS_SOURCE: 'CUSTOM', EDITORS_PROS: 'c' },
    (c) => c.getPros(),
    ['a', 'b'],
  ],
  ['pros without a source', { editors_pros: 'a' }, (c) => c.hasPros(), false],
  [
    'a tip of several lines',
    { rew_rate_tooltip: 'a__b__' },
    (c) => c.getRewardsRateTooltip(),
    '<ul class="rewards-tip-list"><li>a</li><li>b</li></ul>',
  ],
  ['a custom rating', { editors_rating_source: 'Custom', max_qf_rating: 4 }, (c) => c.getFinalQFRating(), null],
  ['the highest rating', { editors_rating_source: 'System', max_qf_rating: 4 }, (c) => c.getFinalQFRating(), 4],
  [
    'odds from the lender',
    { ApprovalOdds: 'Pre-Approved' },
    (c) => c.getApprovalOdds(500),
    { text: 'Pre-Approved', cls: 'ultra-appr' },
  ],
  [
    'odds by the score',
    { min_credit_reqd: ['Good'] },
    (c) => c.getApprovalOdds(742),
    { text: 'Very Good', cls: 'high-appr' },
  ],
  [
    'odds of a prepaid card',
    { card_type: 'PREPAID', min_credit_reqd: ['Limited History', 'Bad'] },
    (c) => c.getApprovalOdds(410),
    { text: 'Excellent', cls: 'ultra-appr' },
  ],
  ['no odds', {}, (c) => c.getApprovalOdds(), { text: 'N/A', cls: '' }],
  ['its page by name', { details_page: 'sample-123c' }, (c) => c.getDetailsPage(), 'https://base.test/d/sample-123c'],
  [
    'its page by path',
    { details_page: '/d/sample-123c' },
    (c) => c.getDetailsPage(undefined, { a: 'b' }),
    'https://base.test/d/sample-123c?a=b',
  ],
  [
    'its picture',
    { img_name: 'a.png', card_type: 'PREPAID' },
    (c) => c.getImageSrc(152),
    'common/product/images/prepaidcards/152/a.png',
  ],
  [
    'where to apply',
    { _applyUTM: { utm_source: 'x' } },
    (c) => c.getApplyLink(),
    'https://base.test/r/?id=123c&utm_source=x',
  ],
  ['the address of a partner', { tracking_url: 'https://t.test' }, (c) => c.getApplyLink(), 'https://t.test'],
  [
    'an address that the caller has to open',
    { tracking_url: 'https://t.test', manual_apply: true },
    (c) => c.getApplyLink(),
    '',
  ],
])('%s', (_, record, read, expected) => expect(read(card(record))).toEqual(expected));

it('counts as an affiliate card only for certain viewers', () => {
  const inside = { Affiliate: true, aff_inf_scope: 'I' };
  // Scope "I" admits signed-in viewers and drops the others.
  expect([card(inside).isAffiliateLink(), card(inside, false).isAffiliateLink()]).toEqual([true, false]);
  // With true, the scope and the viewer are left out of the decision.
  expect(card(inside, false).isAffiliateLink(true)).toBe(true);
  // LOGGED_IN_ONLY shuts out a signed-out viewer even though the record has no scope.
  expect(card({ Affiliate: true, LOGGED_IN_ONLY: 'Y' }, false).isAffiliateLink()).toBe(false);
});

it('knows the category with its best score', () => {
  const rated = card({ RATINGS_INFO_STR: 'Rewards | total | 4.5,Travel|total|4.8,Travel|fees|3,__proto__|total|5' });
  // Travel wins with a total of 4.8 against 4.5, so "all" holds its scores and its name. The entry
  // named __proto__ has a higher total, 5, and must still not become a category.
  expect(rated.getConvertedRatingsInfoStrAsObj()['all']).toEqual({ total: 4.8, fees: 3, need_name_alias: 'Travel' });
  // The total and the name are not scores of their own, which leaves only the fees.
  expect(rated.getCompDistribution()).toEqual([{ label: 'fees', value: 3 }]);
  expect(card({ RATINGS_INFO_STR: 'Rewards|total|0' }).getCompDistribution()).toEqual([]);
});

it.each<[string, Partial<CardRecord>, string[]]>([
  ['a prepaid card', { card_type: 'PREPAID' }, ['Activation Fee', 'Monthly Fee', 'Transaction Fee']],
  ['a charge card', { card_type: 'CHARGE' }, ['Annual Fee', 'Regular APR', 'Charge Card']],
  [
    'a secured card',
    { min_deposit: '$200' },
    ['Secured Card', 'One-Time Fees', 'Purchase Intro APR', 'Transfer Intro APR', 'Regular APR', 'Annual Fee'],
  ],
])('%s has its own key figures', (_, record, labels) =>
  expect(termsOf(card(record)).map(({ label }) => label)).toEqual(labels),
);

// Our own address carries the click, the view and the extra utm_term. A partner's address gets an
// id that ends in the click, joined with "?" or "&" depending on whether it already has a query.
// An address that already contains quorlan_ptid stays as it is, so the id is not sent twice.
it.each([
  ['our own address', {}, 'https://base.test/r/?id=123c&clickId=K&viewId=V&utm_term=1'],
  ['a partner', { tracking_url: 'https://t.test/go' }, 'https://t.test/go?quorlan_ptid=QI123_K'],
  [
    "a partner that expects the member's id",
    { tracking_url: 'https://t.test/go?a=b', quorlan_id: 'q 8' },
    'https://t.test/go?a=b&quorlan_id=q%208&quorlan_ptid=QI123_K',
  ],
  [
    'a partner whose address already has an id',
    { tracking_url: 'https://t.test/?quorlan_ptid=1' },
    'https://t.test/?quorlan_ptid=1',
  ],
])('a member applies at %s', (_, record, address) =>
  expect(applyAddress(card(record), { viewId: 'V', clickId: 'K' }, { utm_term: 1 })).toBe(address),
);

it('has names and classes for levels and odds', () => {
  // Upper and lower case matter here: "excellent" is not recognized and gets the same class as
  // limited history.
  expect(['Excellent', 'Bad', 'excellent', 'No Credit/Limited History'].map(GetCreditLook)).toEqual([
    'ultra-appr',
    'low-appr',
    'limited-appr',
    'limited-appr',
  ]);
  expect(GetCreditOptions(true, true)[0]).toBe('Excellent Credit &ndash; Above 749');
  expect(GetCreditOptions()).toEqual(['Excellent', 'Good', 'Fair', 'Bad', 'No Credit/Limited History']);
  // 750 is where Excellent begins, as 749 is already Good. 640 is Fair, 300 is Bad, and 0 stands
  // for no history.
  expect([750, 749, 640, 300, 0].map(CalculateMinCred)).toEqual([...GetCreditOptions()]);
  // A score somewhat below the required level still has a chance: for Good, 680 gives Fair, but
  // 600 gives Limited.
  expect([760, 700, 680, 600, 0].map((score) => CalculateApprOdds(score, 'Good'))).toEqual([
    'Excellent',
    'Good',
    'Fair',
    'Limited',
    'Limited',
  ]);
  // Limited History beside other levels changes nothing: 742 and 560 give the same odds with it
  // and without it. Only when it stands alone do both scores give Good.
  expect(
    ['Fair, Good, Excellent', 'Limited History, Fair, Good, Excellent', 'Limited History'].map((accepted) => [
      CalculateApprOdds(742, accepted),
      CalculateApprOdds(560, accepted),
    ]),
  ).toEqual([
    ['Excellent', 'Limited'],
    ['Excellent', 'Limited'],
    ['Good', 'Good'],
  ]);
  // The lowest accepted level, Bad, is the one that counts, so 540 is Very Good although Good is
  // accepted too.
  expect([540, 410].map((score) => CalculateApprOdds(score, 'Bad, Fair, Good'))).toEqual(['Very Good', 'Limited']);
  // The third argument is what CreditCard passes for secured and prepaid cards. It lifts 410 from
  // Limited to Excellent.
  expect(CalculateApprOdds(410, 'Bad, Fair, Good', true)).toBe('Excellent');
  expect(GetApprLook('Very Good')).toBe('high-appr');
});

it('compares what any of the cards asks for, whichever comes first', () => {
  const plain = card({ card_type: 'CREDIT', rewards: 'Y', rew_earn_rt: '2%' });
  const secured = card({ card_type: 'SECURED', min_deposit: '$200' });
  const prepaid = card({ card_type: 'PREPAID', monthly_fee: '$5' });
  // Finds a row by its label and returns its values in the order of the cards, or undefined if the
  // row was left out.
  const row = (cards: CreditCard[], name: string) =>
    compareRows(cards)
      .find(([first]) => first?.label === name)
      ?.map(({ value }) => value);
  // The first card has rewards, and that order has no deposit row. It is added because the second
  // card asks for $200.
  expect(row([plain, secured], 'Minimum Deposit')).toEqual(['No Deposit Needed', '$200']);
  expect(row([plain, prepaid], 'Monthly Fee')).toEqual(['None', '$5']);
  // A secured card comes first, so the bonus is not in its order, and neither card has one.
  expect(row([secured, prepaid], 'Bonus Offer')).toBeUndefined();
  const transfer = card({ bt_intro_apr: '0% for 15 months', bt_fee: '3%' });
  // The transfer fee belongs to none of the orders. It appears here because one card charges 3%.
  expect(row([plain, transfer], 'Balance Transfer Fee')).toEqual(['None', '3%']);
});
