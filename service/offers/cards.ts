import { lowestScore } from '../../contract/approval-odds.ts';
import type { CardNeed, CardRecord } from '../../contract/cards.ts';
import type { CardGroup } from '../../contract/marketplace.ts';
import { creditCodes, usualCredit } from '../../contract/products.ts';
import type { Link } from '../../contract/profiles.ts';
import type { TradelineUserData } from '../../contract/report.ts';
import { isPaidInFull } from '../accounts/paid-in-full.ts';
import { dayFromNow } from '../core/clock.ts';
import { isOpenTo, mustJoin, type Reader } from '../public/membership.ts';
import { ratingSummary } from '../public/reviews.ts';
import { asksForLogin, type CardSeed, cardSeeds, lenderOdds } from '../seed/cards.ts';
import { type Institution, institutions } from '../seed/institutions.ts';
import { scoreOf } from '../figures/credit.ts';
import { accountsOf, isOwed, nameOf, openLoans } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import type { Account } from '../records/money-records.ts';
import type { Member } from '../state.ts';

const levels = ['Limited History', 'Bad', 'Fair', 'Good', 'Excellent'] as const;
/** The levels of credit that a card is open to. */
const accepted = ({ minimum }: Pick<CardSeed, 'minimum'>) => levels.slice(levels.indexOf(minimum));

const dollars = (amount: number): string => `$${amount.toLocaleString('en-US')}`;
const percents = ([low, high]: readonly [number, number]): string => (low === high ? `${low}%` : `${low}% - ${high}%`);
/** Leaves out the texts whose condition isn't met. */
export const onlyTexts = (texts: unknown[]): string[] => texts.filter((text) => typeof text === 'string');

const pros = ({ fee, purchases, transfers, foreign, bonus, deposit }: CardSeed): string[] =>
  onlyTexts([
    fee === 0 && 'No annual fee',
    purchases !== undefined && `No interest on purchases for ${purchases} months`,
    transfers && `No interest on transferred balances for ${transfers[0]} months`,
    foreign === 0 && 'No fees abroad',
    bonus && 'A bonus for new customers',
    deposit && 'Open to people building credit',
  ]);

const cons = ({ kind, fee, foreign, minimum, apr, earns }: CardSeed): string[] =>
  onlyTexts([
    fee > 0 && `Costs ${dollars(fee)} a ${kind === 'PREPAID' ? 'month' : 'year'}`,
    foreign > 0 && `${foreign}% on what you buy abroad`,
    minimum === 'Excellent' && 'Requires excellent credit',
    apr !== null && apr[1] >= 29 && 'High interest on what you carry over',
    !earns && 'No rewards',
  ]);

/**
 * What our rating consists of, each part out of five. A card that lends nothing has no interest, and some cards pay no
 * rewards.
 */
function scores({ fee, kind, apr, foreign, transfers, earns, bonus, editors, deposit }: CardSeed): [string, number][] {
  const year = kind === 'PREPAID' ? fee * 12 : fee;
  const all: [string, number | null][] = [
    ['Fees', 5 - foreign * 0.3 - (transfers?.[1] ?? 0) * 0.1],
    ['Rewards', earns ? editors + (bonus ? 0.2 : -0.2) : null],
    ['Cost', 5 - year / 120],
    ['APR', apr && 5 - (apr[0] - 11) / 8],
    ['Other Features', editors - (deposit ? 0.4 : 0.1)],
  ];
  return all.flatMap(([name, score]) =>
    score === null ? [] : [[name, Math.min(5, Math.max(1, Math.round(score * 10) / 10))]],
  );
}

export const needNames: Record<CardNeed, string> = {
  'cash-back': 'Cash Back',
  travel: 'Travel',
  'balance-transfer': 'Balance Transfers',
  'low-rate': 'Low Interest',
  'no-annual-fee': 'No Annual Fee',
  dining: 'Restaurants',
  gas: 'Gas',
  secured: 'Secured Cards',
  'building-credit': 'Building Credit',
  student: 'Students',
  business: 'Business',
  charge: 'Charge Cards',
  prepaid: 'Prepaid Cards',
};

/** The card's ratings by what people want a card for, the best first. */
const ratingsInfo = (seed: CardSeed): string =>
  seed.needs
    .flatMap((need, i) =>
      [['total', seed.editors - i * 0.2] as const, ...scores(seed)].map(([key, value]) =>
        [needNames[need], key, value.toFixed(1)].join('|'),
      ),
    )
    .join(',');

/** The institution that issues the card, if we list it. */
export const issuerOf = (seed: CardSeed): Institution | undefined =>
  institutions.find(({ name }) => name === seed.issuer);

/** A card in the form in which it is sent to this reader. */
export function cardRecord(seed: CardSeed, reader?: Reader): CardRecord {
  const { id, name, issuer, kind, needs, minimum, apr, fee, purchases, transfers, foreign, earns, rewards } = seed;
  const months = (count: number): string => `0% for ${count} months`;
  const is_prepaid = kind === 'PREPAID';
  const { overall: members, total: votes } = ratingSummary(`${id}c`);
  return {
    id,
    name,
    issuer,
    must_join: mustJoin(issuerOf(seed), reader),
    needs,
    card_type: kind,
    details_page: `${name.toLowerCase().replace(/\W+/g, '-')}-${id}c`,
    Affiliate: seed.partner !== false,
    rating: members,
    votes,
    editors_rating_source: 'System',
    editor_rating: seed.editors,
    market_comparison: Math.round((seed.editors + members) * 5) / 10,
    max_qf_rating: seed.editors,
    RATINGS_INFO_STR: ratingsInfo(seed) || undefined,
    min_credit_reqd: accepted(seed),
    minimum_credit_needed: minimum.toLowerCase(),
    regular_apr: apr ? percents(apr) : '',
    offers_p_intro_apr: purchases ? 'Y' : 'N',
    p_intro_apr: purchases ? months(purchases) : 'N/A',
    offers_bt_intro_apr: transfers ? 'Y' : 'N',
    bt_intro_apr: transfers ? months(transfers[0]) : 'N/A',
    bt_fee: transfers ? (transfers[1] ? `${transfers[1]}%` : '') : 'N/A',
    annual_fee: is_prepaid || !fee ? '' : dollars(fee),
    monthly_fee: is_prepaid && fee ? dollars(fee) : '',
    foreign_fee: foreign ? `${foreign}%` : '',
    ...(seed.deposit && { min_deposit: dollars(seed.deposit) }),
    rewards: earns ? 'Y' : 'N',
    rew_earn_rt: earns ?? '',
    rew_linked: /\d.* to /.test(earns ?? ''),
    rew_init_bns: seed.bonus ?? '',
    rew_dt: rewards ?? [],
    description: seed.description ?? [],
    editors_pros_source: 'CUSTOM',
    editors_pros: pros(seed),
    editors_cons_source: 'CUSTOM',
    editors_cons: cons(seed),
    editors_review: seed.take,
    show_rates_fees: 'Y',
    show_terms_apply: true,
  };
}

export const cardById = (id: string): CardSeed | undefined => cardSeeds.find((seed) => seed.id === id);
export const cardsByIds = (ids: readonly string[]): CardSeed[] => ids.flatMap((id) => cardById(id) ?? []);

/**
 * The member's score, or 0 if the credit bureau knows too little about them for one. Without an answer from the bureau,
 * we assume the usual credit.
 */
const points = (member: Member): number =>
  member.signon.full || member.registrationStatus === 'no_vantage_score'
    ? (scoreOf(member).score ?? 0)
    : (lowestScore(creditCodes[usualCredit]) ?? 0);

/** Whether the member's score is high enough for the card. */
function accepts(member: Member, seed: CardSeed): boolean {
  const score = points(member);
  // Prepaid cards lend nothing, so nobody looks at the score.
  if (seed.kind === 'PREPAID') return true;
  if (!score) return seed.minimum === 'Limited History';
  return score >= (lowestScore(accepted(seed).join(), seed.deposit !== undefined) ?? 0);
}

/** What the lender said about this member, if it has looked at their report. */
const lenderSays = (member: Member, seed: CardSeed): string | undefined =>
  member.signon.full && accepts(member, seed) ? lenderOdds[seed.id] : undefined;

/** The same card for one member, with the lender's answer. */
export function cardFor(member: Member, seed: CardSeed): CardRecord {
  const lender_says = lenderSays(member, seed);
  const offer = {
    ApprovalOdds: lender_says,
    approvalOddsRating: lender_says,
    quorlan_id: `q${seed.id}`,
    tracking_url: `/r/?id=${seed.id}c`,
  };
  return {
    ...cardRecord(seed, { self: member }),
    ...(asksForLogin.includes(seed.issuer) && { bankAccountCredentialsNeeded: true }),
    ...(lender_says && offer),
  };
}

interface Need extends Omit<CardGroup, 'cards' | 'type' | 'need'> {
  need: CardNeed;
  when?: (member: Member) => boolean;
}

/** Whether the member owes something on a card that they don't pay in full. */
const owes = (member: Member): boolean =>
  openLoans(member).some(
    (loan) => loan.Key === 'credit-card' && isOwed(loan) && balance(member, loan) > 0 && !isPaidInFull(member, loan),
  );
const builds = (member: Member): boolean => points(member) < 640;

const needs: Need[] = [
  { need: 'secured', title: 'Secured Cards', short_title: 'Secured', link: 'secured', when: builds },
  { need: 'student', title: 'Student Cards', short_title: 'Students', link: 'student', when: builds },
  { need: 'building-credit', title: 'Unsecured Cards', short_title: 'Unsecured', link: 'unsecured', when: builds },
  {
    need: 'balance-transfer',
    title: 'Balance Transfer Cards',
    short_title: 'Transfers',
    link: 'balance-transfer',
    when: owes,
  },
  { need: 'cash-back', title: 'Cash Back Cards', short_title: 'Cash back', link: 'cash-back' },
  { need: 'travel', title: 'Travel Cards', short_title: 'Travel', link: 'travel' },
  { need: 'low-rate', title: 'Low Interest Cards', short_title: 'Low interest', link: 'low-interest' },
  { need: 'business', title: 'Business Cards', short_title: 'Business', link: 'business' },
];

/** Links to the lists of all cards for these needs, or for every need. */
export const categoriesOf = (answered: readonly CardNeed[] = needs.map(({ need }) => need)): Link[] =>
  needs
    .filter(({ need }) => answered.includes(need))
    .map(({ title, link }) => ({ name: title, href: `/credit-cards/${link}` }));

/**
 * Needs of cards that only some members can get. Such cards are listed under these needs only, whatever else they are
 * good for.
 */
const special: CardNeed[] = ['secured', 'student', 'business', 'prepaid'];
export const isSpecial = ({ needs: answered }: Pick<CardSeed, 'needs'>): boolean =>
  answered.some((need) => special.includes(need));
export const fits = (seed: CardSeed, need: CardNeed): boolean =>
  seed.needs.includes(need) && (special.includes(need) || !isSpecial(seed));

const most = 4;

const isCalled = ({ name }: CardSeed, text = ''): boolean => text.trim().toLowerCase() === name.toLowerCase();

const holds = (member: Member, seed: CardSeed): boolean =>
  accountsOf(member).some((account) => {
    const { cardId, cardName } = account.tradeLineUserData;
    const names = [account.accountName, nameOf(account), cardName];
    return cardId === seed.id || names.some((name) => isCalled(seed, name));
  });

/**
 * Saves which card an account is. Members choose it from an offer or type its name, and the last answer counts. If they
 * had chosen another card by mistake, that one may be offered again.
 */
export function setCard(
  { programme }: Member,
  { tradeLineUserData: known }: Account,
  { cardId, cardName }: Pick<TradelineUserData, 'cardId' | 'cardName'>,
): void {
  if (cardId === undefined && cardName === undefined) return;
  const card = cardSeeds.find((seed) => (cardId === undefined ? isCalled(seed, cardName) : seed.id === cardId));
  if (known.cardId !== card?.id) programme.disliked = programme.disliked.filter((id) => id !== known.cardId);
  Object.assign(known, { cardId: card?.id, cardIdName: card?.name, cardName: card?.name ?? cardName });
}

/** Whether the card comes from a credit union that the member can't join. */
function isClosedTo(member: Member, seed: CardSeed): boolean {
  const issuer = issuerOf(seed);
  return issuer !== undefined && isOpenTo(issuer, member) === false;
}

const isRefused = ({ programme }: Member, { issuer }: CardSeed): boolean =>
  (programme.refused[issuer] ?? '') >= dayFromNow(0);

/** The cards that the member can get, doesn't have and hasn't dismissed. */
export const openTo = (member: Member): CardSeed[] =>
  cardSeeds.filter(
    (seed) =>
      !seed.ended &&
      accepts(member, seed) &&
      !isClosedTo(member, seed) &&
      !member.programme.disliked.includes(seed.id) &&
      !isRefused(member, seed) &&
      !holds(member, seed),
  );

/** Cards grouped by what the member can use. Each card is in the first group that it fits. */
export function cardNeeds(member: Member): { preapproved: CardRecord[]; groups: CardGroup[] } {
  const open = openTo(member).sort((a, b) => b.editors - a.editors);
  const chosen = open.filter((seed) => lenderSays(member, seed));
  const shown = new Set(chosen);
  const groups = needs
    .filter(({ when }) => when?.(member) ?? true)
    .map(({ need, title, short_title, link }): CardGroup => {
      const cards = open.filter((seed) => fits(seed, need) && !shown.has(seed)).slice(0, most);
      cards.forEach((seed) => shown.add(seed));
      // Most unsecured cards aren't open to people who build their credit.
      const level = need === 'building-credit' ? (points(member) ? 'bad-credit-' : 'no-credit-') : '';
      const records = cards.map((seed) => cardFor(member, seed));
      return { title, short_title, type: need, need, link: level + link, cards: records };
    })
    .filter(({ cards }) => cards.length);
  return { preapproved: chosen.map((seed) => cardFor(member, seed)), groups };
}

/**
 * The best card of each group, for places with little room. They don't say who a card is for, and we don't know who
 * studies or has a business.
 */
export function opportunities(member: Member): CardRecord[] {
  const { preapproved, groups } = cardNeeds(member);
  const open = groups.filter(({ need }) => need !== 'student' && need !== 'business');
  return [...preapproved, ...open.flatMap(({ cards }) => cards.slice(0, 1))].slice(0, 5);
}
