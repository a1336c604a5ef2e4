import type {
  CardFigures,
  CardTerms,
  SavingsAlertContent,
  SavingsPick,
  SpendingKind,
} from '../../contract/card-savings.ts';
import { monthsPassed } from '../../contract/days.ts';
import { cardFor, isSpecial, openTo } from './cards.ts';
import { debtOf } from '../accounts/debts.ts';
import { isPaidInFull, mayBePaidInFull } from '../accounts/paid-in-full.ts';
import { centsOf, showMoney, sum, wholeDollars } from '../core/cents.ts';
import { accountId, isPaidByOthers, nameOf } from '../figures/account.ts';
import { expenses, isUsual, spent, usualMonths } from '../figures/spending.ts';
import { dayFromNow, dayIn } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { escapeHtml } from '../core/html.ts';
import { counted } from '../core/texts.ts';
import { type Debt, enough } from '../figures/payoff.ts';
import { categoriesOf, type Earning, earnings } from '../seed/card-savings.ts';
import type { CardSeed } from '../seed/cards.ts';
import type { Member } from '../state.ts';
import type { Account } from '../records/money-records.ts';

/**
 * Finds cards that would cost a member less than one of theirs. Amounts are whole cents here, and dollars in the
 * answers.
 */

type ByKind = Record<SpendingKind, number>;
const kinds: SpendingKind[] = ['Gas', 'Travel', 'Grocery', 'Restaurant', 'Other'];
const byKind = (value: (kind: SpendingKind) => number): ByKind =>
  Object.fromEntries(kinds.map((kind) => [kind, value(kind)])) as ByKind;
const sumOf = (values: ByKind): number => kinds.reduce((sum, kind) => sum + values[kind], 0);

/** What a card costs and earns. */
export interface Terms {
  rate: number;
  intro?: Debt['intro'];
  yearly: number;
  monthly: number;
  /** Percent of a balance that is transferred to the card. */
  transfer: number;
  /** Cents for each dollar spent. */
  earns: ByKind;
  limits?: Earning['limits'];
  bonus?: Earning['bonus'];
}

/** How the member uses the card. */
export interface Use {
  owed: number;
  payment: number;
  spending: ByKind;
}

const two_years = 24;
const longest = 400;

const rewardsOf = ({ earns, limits }: Terms, { spending }: Use): ByKind =>
  byKind((kind) => {
    const limited = Math.min(spending[kind], centsOf(limits?.[kind] ?? Infinity) / 12);
    return Math.round((limited * earns[kind] + (spending[kind] - limited) * earns.Other) / 100);
  });
const bonusOf = ({ bonus }: Terms, { spending }: Use): number =>
  bonus && sumOf(spending) * bonus.months >= centsOf(bonus.spend) ? centsOf(bonus.worth) : 0;

/** What a card costs and earns in two years, or in the time until its balance is paid off. */
export function figures(terms: Terms, use: Use, until_payoff: boolean): CardFigures {
  const moved = Math.round((use.owed * terms.transfer) / 100);
  const rewards = rewardsOf(terms, use);
  const bonus = bonusOf(terms, use);
  const years: CardFigures['amortizationTable'] = [];
  let balance = use.owed + moved;
  let payoffMonth = 0;
  for (let month = 1; month <= longest && (balance > 0 || (!until_payoff && month <= two_years)); month += 1) {
    const { rate } = terms.intro && month <= terms.intro.months ? terms.intro : terms;
    const interest = Math.round((balance * rate) / 1_200);
    if (balance > 0 && balance + interest <= use.payment) payoffMonth = month;
    balance = Math.max(0, balance + interest - use.payment);
    if (!until_payoff && month > two_years) continue;
    const year = (years[Math.ceil(month / 12) - 1] ??= {
      year: Math.ceil(month / 12),
      interest: 0,
      fees: 0,
      rewards: 0,
      balance: 0,
    });
    year.interest += interest;
    year.fees += terms.monthly + (month % 12 === 1 ? terms.yearly : 0);
    year.rewards += sumOf(rewards) + (month === 1 ? bonus : 0);
    year.balance = balance;
  }
  const total = (key: 'interest' | 'fees' | 'rewards'): number => years.reduce((sum, year) => sum + year[key], 0);
  const [interest, fees, earned] = [total('interest'), total('fees'), total('rewards')];
  return {
    totalMembershipFees: fees / 100,
    totalInterest: interest / 100,
    balanceTransferFeeAmount: moved / 100,
    rewards: earned / 100,
    rewardsBonus: bonus / 100,
    ongoingRewards: (earned - bonus) / 100,
    totalCost: (fees + interest + moved - earned) / 100,
    payoffMonth,
    amortizationTable: years.map((year) => ({
      year: year.year,
      interest: year.interest / 100,
      fees: year.fees / 100,
      rewards: year.rewards / 100,
      balance: year.balance / 100,
    })),
    monthlyRewards: sumOf(rewards) / 100,
    monthlyRewardsBy: byKind((kind) => rewards[kind] / 100),
  };
}

interface CardSpending {
  spending: ByKind;
  /** Says where the amounts come from. */
  assumption: string;
}

/** What is put on a card each month: what the member entered, or else the average of the usual months. */
function spendingOn(member: Member, record: Account): CardSpending {
  const terms = record.tradeLineUserData;
  const nothing = byKind(() => 0);
  const put = (spending: ByKind, source: string): CardSpending => ({
    spending,
    assumption: `You put ${wholeDollars(sumOf(spending))} a month on the card, as ${source}.`,
  });
  if (terms.cardInUse === false) return { spending: nothing, assumption: 'You no longer use this card.' };
  const parts = byKind((kind) => centsOf(terms[`monthlySpending${kind}`] ?? 0));
  if (typeof terms.monthlySpending === 'number') {
    const Other = Math.max(0, centsOf(terms.monthlySpending) - (sumOf(parts) - parts.Other));
    return put({ ...parts, Other }, 'you told us');
  }
  const months = usualMonths(member);
  const purchases = months
    .flatMap((month) => expenses(member, month))
    .filter((expense) => expense.accountId === accountId(record))
    .filter(isUsual(member));
  if (!months.length || !(record.budgetingId || purchases.length))
    return {
      spending: nothing,
      assumption: 'We don’t know yet what you buy with this card, so we count no rewards.',
    };
  const total = byKind(() => 0);
  for (const expense of purchases)
    total[categoriesOf[expense.userSubcategoryId] ?? categoriesOf[expense.userCategoryId] ?? 'Other'] += spent(expense);
  const average = byKind((kind) => Math.max(0, Math.round(total[kind] / months.length)));
  return put(average, `usual in the last ${months.length === 1 ? 'month' : counted(months.length, 'month')}`);
}

/** Whether the member has said what their card earns, if anything. The credit report doesn't. */
const saysRewards = ({ tradeLineUserData: { rewardsType, earnRateBase } }: Account): boolean =>
  rewardsType === 'None' || typeof earnRateBase === 'number';

/** The terms of the member's own card, as they entered them. Whatever they left out costs and earns nothing. */
function ownTerms({ tradeLineUserData: terms }: Account, { rate, intro }: Debt): Terms {
  const is_rewarded = terms.rewardsType !== 'None';
  const base = is_rewarded ? (terms.earnRateBase ?? 0) : 0;
  // Categories that change each quarter can't be compared with what the member usually buys.
  const has_more = is_rewarded && terms.higherRewards && !terms.rotatingCategories;
  return {
    rate,
    intro,
    yearly: centsOf(terms.annualFee ?? 0),
    monthly: centsOf(terms.monthlyFee ?? 0),
    transfer: 0,
    earns: byKind((kind) => (has_more && kind !== 'Other' ? (terms[`earnRate${kind}`] ?? base) : base)),
  };
}

function offerTerms({ id, apr, fee, transfers }: CardSeed): Terms {
  const [low, high] = apr ?? [0, 0];
  const { base, bonus, limits, ...more }: Earning = earnings[id] ?? { base: 0 };
  const earns: Partial<ByKind> = more;
  return {
    rate: Math.round((low + high) * 5) / 10,
    intro: transfers && { rate: 0, months: transfers[0] },
    yearly: fee * 100,
    monthly: 0,
    transfer: transfers?.[1] ?? 0,
    earns: byKind((kind) => earns[kind] ?? base),
    limits,
    bonus,
  };
}

/** One of the member's cards, as it is compared with every offer: over the same period, and with the same payment. */
interface OwnCard {
  name: string;
  terms: Terms;
  /** Most cards earn something. Without knowing how much, what an offer earns doesn't tell what the member would gain. */
  has_known_rewards: boolean;
  may_be_paid_in_full: boolean;
  use: Use;
  untilPayoff: boolean;
  assumptions: string[];
}

function ownCard(member: Member, record: Account): OwnCard {
  const debt = debtOf(member, record);
  const { monthlyPayment } = record.tradeLineUserData;
  const { spending, assumption } = spendingOn(member, record);
  const name = nameOf(record);
  const terms = ownTerms(record, debt);
  const has_known_rewards = saysRewards(record);
  const owed = isPaidInFull(member, record) ? 0 : Math.max(0, debt.cents);
  const payment = owed ? enough(debt) : 0;
  const least = payment > centsOf(monthlyPayment ?? 0) ? ' (the lender asks for at least that)' : '';
  const intro = terms.intro ? `${terms.intro.rate}% for ${counted(terms.intro.months, 'month')}, then ` : '';
  return {
    name,
    terms,
    has_known_rewards,
    may_be_paid_in_full: owed > 0 && mayBePaidInFull(record),
    use: { owed, payment, spending },
    untilPayoff: owed > 0 && !sumOf(spending),
    assumptions: [
      assumption,
      ...(owed
        ? [
            `You pay ${wholeDollars(payment)} a month${least} toward the balance of ${showMoney(owed)}, and what you buy from now on in full.`,
            `Your ${name} charges ${intro}${terms.rate}%${debt.guessed ? ' (our estimate)' : ''}.`,
          ]
        : ['You pay your balance in full each month.']),
      ...(has_known_rewards || !sumOf(spending)
        ? []
        : [`We don’t know yet what your ${name} earns, so we count no rewards except for a bonus.`]),
    ],
  };
}

/** What today's balance costs until it is paid off. A card that costs less for two years can cost more in the end. */
function costOfBalance(terms: Terms, use: Use): number {
  const { totalInterest, balanceTransferFeeAmount } = figures(terms, use, true);
  return totalInterest + balanceTransferFeeAmount;
}

/** The cents that pay off these debts once they were moved to a new card, with its interest and fees. */
export function costOnceMoved(debts: Debt[], seed: CardSeed): number {
  const owed = sum(debts, ({ cents }) => cents);
  const use = { owed, payment: sum(debts, enough), spending: byKind(() => 0) };
  return owed + centsOf(figures(offerTerms(seed), use, true).totalCost);
}

function pickFor(member: Member, own: OwnCard, seed: CardSeed): SavingsPick {
  const { name, use, untilPayoff, has_known_rewards, may_be_paid_in_full } = own;
  const offer = { ...offerTerms(seed), ...(!has_known_rewards && { earns: byKind(() => 0) }) };
  const userCard = figures(own.terms, use, untilPayoff);
  const recommended = figures(offer, use, untilPayoff);
  const condition = may_be_paid_in_full
    ? ` If you pay it in full each month, you save ${untilPayoff ? 'nothing' : 'less'}.`
    : '';
  const cardSavings = Math.round((userCard.totalCost - recommended.totalCost) * 100) / 100;
  return {
    savingsHeading: `Save ${wholeDollars(centsOf(cardSavings))} with the ${seed.name}`,
    savingsText: `In place of your ${name}, ${untilPayoff ? 'until its balance is paid off' : 'over two years'}.${condition}`,
    userCard,
    recommendedCard: { ...recommended, creditCardData: cardFor(member, seed), cardSavings },
    parameters: {
      monthlySpending: sumOf(use.spending) / 100,
      monthlySpendingBy: byKind((kind) => use.spending[kind] / 100),
    },
    untilPayoff,
    assumptions: [
      ...own.assumptions,
      ...(use.owed && offer.intro
        ? [
            `The ${seed.name}’s limit is high enough for the whole balance. It charges nothing for ${offer.intro.months} months, then ${offer.rate}% (the middle of its range).`,
          ]
        : []),
      ...(userCard.rewards || recommended.rewards ? ['A point or a mile is worth one cent.'] : []),
      ...(recommended.rewardsBonus && offer.bonus
        ? [
            `You spend ${wholeDollars(centsOf(offer.bonus.spend))} in the first ${offer.bonus.months} months to get the bonus.`,
          ]
        : []),
    ],
  };
}

const isWithin = (value: number | null | undefined, most: number): boolean => {
  const number = value ?? 0;
  return Number.isFinite(number) && number >= 0 && number <= most;
};

/** Accepts only terms that a card can really have. */
export function checkCardTerms(terms: CardTerms): void {
  const rates = [terms.earnRateBase, terms.earnRateMax, terms.earnRateGas, terms.earnRateTravel, terms.earnRateGrocery];
  if (![...rates, terms.earnRateRestaurant].every((rate) => isWithin(rate, 10)))
    refuse('Enter a rewards rate up to 10.');
  const amounts = [terms.annualFee, terms.monthlyFee, terms.monthlySpending];
  if (![...amounts, ...kinds.map((kind) => terms[`monthlySpending${kind}`])].every((amount) => isWithin(amount, 1e6)))
    refuse('Enter an amount up to $1,000,000.');
}

/** Members who have opened a card lately, perhaps on our advice, don't replace it or open another one so soon. */
export const isNewCard = ({ dateOpened }: Account): boolean => monthsPassed(dayIn(dateOpened), dayFromNow(0)) < 12;

const least_savings = 50;
const most = 3;

export interface Savings {
  record: Account;
  /** The best card comes first. */
  picks: SavingsPick[];
}

const idOf = ({ recommendedCard }: SavingsPick): string => recommendedCard.creditCardData.id;

/** The cards that the member pays, because only there can they save money. */
const paidCards = ({ report }: Member): Account[] =>
  (report.accounts.tradelines.opened['credit-card'] ?? []).filter((card) => !isPaidByOthers(card));

/**
 * For each of the member's cards, the cards that would save them money. No card is the first pick for two of them,
 * because its bonus is paid only once. No other card takes over a balance that is past due.
 */
export function cardSavings(member: Member): Savings[] {
  const offers = openTo(member).filter((seed) => seed.kind === 'CREDIT' && !isSpecial(seed));
  const taken = new Set<string>();
  return paidCards(member)
    .filter((record) => !record.amountPastDue && !isNewCard(record))
    .map((record): Savings => {
      const own = ownCard(member, record);
      const cost = costOfBalance(own.terms, own.use);
      const picks = offers
        .filter(({ transfers }) => transfers ?? !own.use.owed)
        .filter((seed) => costOfBalance(offerTerms(seed), own.use) <= cost)
        .map((seed) => pickFor(member, own, seed))
        .filter(({ recommendedCard }) => recommendedCard.cardSavings >= least_savings)
        .sort((a, b) => b.recommendedCard.cardSavings - a.recommendedCard.cardSavings);
      return { record, picks };
    })
    .sort((a, b) => saved(b) - saved(a))
    .flatMap(({ record, picks }) => {
      const left = picks.filter((pick) => !taken.has(idOf(pick))).slice(0, most);
      if (!left[0]) return [];
      taken.add(idOf(left[0]));
      return [{ record, picks: left }];
    });
}

interface Deal {
  seed: CardSeed;
  bonus: NonNullable<Earning['bonus']>;
}

/** Bonuses that the member would earn with their usual spending, the largest first. */
export function cardDeals(member: Member): Deal[] {
  const monthly = sum(paidCards(member), (record) => sumOf(spendingOn(member, record).spending));
  const saving = new Set(cardSavings(member).flatMap(({ picks: [best] }) => (best ? idOf(best) : [])));
  return openTo(member)
    .filter((seed) => seed.kind === 'CREDIT' && !isSpecial(seed) && !saving.has(seed.id))
    .flatMap((seed) => {
      const bonus = earnings[seed.id]?.bonus;
      const is_earned = bonus && monthly * bonus.months >= centsOf(bonus.spend);
      return is_earned && bonus.worth - seed.fee >= least_savings ? [{ seed, bonus }] : [];
    })
    .sort((a, b) => b.bonus.worth - b.seed.fee - (a.bonus.worth - a.seed.fee));
}

const saved = ({ picks: [best] }: Savings): number => best?.recommendedCard.cardSavings ?? 0;

/** Everything that the page of an alert shows. */
export function savingsContent(
  { record, picks }: Savings,
  alert: Pick<SavingsAlertContent, 'uuid' | 'alertType' | 'alertStatus'>,
): SavingsAlertContent {
  const name = nameOf(record);
  return {
    uuid: alert.uuid,
    alertType: alert.alertType,
    alertStatus: alert.alertStatus,
    tradeLineLogicalId: record.tradeLineLogicalId,
    creditorName: record.accountName,
    accountName: name,
    detailedCalculationsHeading: `We compared this card with your <span class="qf-link" role="link" tabindex="0" data-action="GO_TO_CARD">${escapeHtml(name)}</span>, as you use it now.`,
    recommendations: picks,
  };
}
