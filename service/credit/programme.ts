import { randomUUID } from 'node:crypto';
import { CalculateMinCred } from '../../contract/approval-odds.ts';
import type { SavingsAlertContent } from '../../contract/card-savings.ts';
import type { SavingsMail } from '../../contract/notifications.ts';
import type { LoanOffer } from '../../contract/offers.ts';
import type {
  AlertContent,
  AlertStatus,
  ImprovementAlertRecord,
  ImprovementType,
  NamedAccount,
} from '../../contract/programme.ts';
import type { LoanGroup } from '../../contract/report.ts';
import type { Scenario } from '../../contract/simulator.ts';
import { daysBetween } from '../../contract/days.ts';
import { carLoanOffers } from '../offers/car-loans.ts';
import {
  cardDeals,
  cardSavings,
  costOnceMoved,
  isNewCard,
  type Savings,
  savingsContent,
} from '../offers/card-savings.ts';
import { cardFor, openTo } from '../offers/cards.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { mailPrivately } from '../people/mails.ts';
import { centsOf, sum, wholeDollars } from '../core/cents.ts';
import { counted } from '../core/texts.ts';
import { balance, isForeign, isPaidByOthers, limitOf, nameOf, openLoans, pastDue, rateOf } from '../figures/account.ts';
import { agreementOf, costOf, debtOf, isPaidInFull, leftToSettle } from '../accounts/debts.ts';
import { loanOffers } from '../offers/personal-loans.ts';
import { ownsHome, rentOf } from '../figures/household.ts';
import { eligibleBills, isCurrent, isSettled, otherBills, reportedBills } from './reported-bills.ts';
import { mostReported } from './score-variables.ts';
import { offeredCards } from '../seed/programme.ts';
import { isPastDue, projectedScore, type Step, stillOwed } from './simulate.ts';
import { scoreBand } from '../../contract/score.ts';
import type { CardSeed } from '../seed/cards.ts';
import type { StoredBill } from '../seed/credit-builder.ts';
import type { Member } from '../state.ts';
import type { Account } from '../records/money-records.ts';
import { scoreOf } from '../figures/credit.ts';

/** What a rule provides for an alert. `alertsOf` makes the complete record of it. */
interface AlertDraft {
  type: ImprovementType;
  title: string;
  subtitle: string;
  months: number;
  /**
   * What the member would do in these months. An empty list means that the score improves with time alone. Missing if
   * the alert isn't about the score.
   */
  steps?: Step[];
  /** What the steps are compared with, if it isn't to do nothing. */
  instead?: Step[];
  content?: Partial<AlertContent>;
  /** The reasons for dismissing the alert that the member can choose from. null if it can't be dismissed. */
  reasons: string[] | null;
  /** The accounts, the card or the month that the alert is about. The member's answer only counts for these. */
  about: string;
  more?: Partial<ImprovementAlertRecord>;
}

/** A card's balance lowers the score when it is above this share of the limit. */
const healthy = 0.1;
const callIssuer = '8005550137';

export const improvementAlerts = (member: Member): ImprovementAlertRecord[] => alertsOf(member, improvements);
export const savingsAlerts = (member: Member): ImprovementAlertRecord[] => alertsOf(member, savings);

type Rule = (member: Member) => AlertDraft | AlertDraft[] | undefined;

/** The score after the alert's months, and how many of the points come from its steps rather than from time alone. */
function projection(member: Member, { months, steps, instead }: AlertDraft): { to: number; rise: number } {
  const to = projectedScore(member, steps ? months : 0, steps);
  return { to, rise: steps ? to - projectedScore(member, steps.length ? months : 0, instead) : 0 };
}

/** What helps members without a score to get their first one, or to keep their report clean until then. */
const beforeScore: ImprovementType[] = [
  'recoverFromDelinquency',
  'addCreditCard',
  'reportRent6Months',
  'reportUtility6Months',
];

function alertsOf(member: Member, rules: Rule[]): ImprovementAlertRecord[] {
  // Without a credit report, nobody knows what would help.
  if (!member.signon.full) return [];
  const { score, word } = scoreOf(member);
  // Once a loan is paid off, the next report can cost more points than a suggestion brings.
  const current = score ?? 0;
  return rules
    .flatMap((rule) => rule(member) ?? [])
    .filter(({ type, steps }) => score || !steps || beforeScore.includes(type))
    .map((alert) => ({ ...alert, ...projection(member, alert) }))
    .filter(({ type, steps, rise, to }) => !steps || type === 'recoverFromDelinquency' || (rise > 0 && to > current))
    .sort((a, b) => urgency(b) - urgency(a) || b.rise - a.rise)
    .map(
      ({ type, title, subtitle, rise, to, months, content, reasons, about, more: facts }): ImprovementAlertRecord => {
        const uuid = alertId(member, type, about);
        const worth = facts?.creditCardSavingsAlert?.cardSavings ?? rise;
        const { extraInformation, ...more } = content ?? {};
        return {
          uuid,
          alertType: type,
          alertSource: 'CREDIT_IMPROVEMENT',
          alertTitle: title,
          alertSubtitle: subtitle,
          alertReadStatus: uuid in member.programme.said ? 'READ' : 'UNREAD',
          alertStatus: statusOf(member, uuid, worth),
          alertContent: {
            riseInScore: rise,
            timeframe: months,
            creditScoreFrom: score,
            creditScoreTo: to,
            creditStanding: word,
            newCreditStanding: scoreBand(to),
            ...more,
            extraInformation: {
              ...extraInformation,
              ...(reasons && { dismissOptions: reasons.map((text) => ({ text, value: text })) }),
            },
          },
          ...facts,
        };
      },
    )
    .filter(({ alertStatus }) => alertStatus === 'ACTIVE' || alertStatus === 'UNCONFIRMED');
}

/**
 * The id of an alert, which stays the same once some of its accounts are settled. So the member's answer also counts for
 * the others.
 */
function alertId({ privateId, programme }: Member, type: string, about: string): string {
  const start = `${privateId}-${type}-`;
  const id = start + about;
  if (id in programme.said) return id;
  const isIn = (answered: string): boolean => {
    const parts = answered.slice(start.length).split('+');
    return answered.startsWith(start) && about.split('+').every((part) => parts.includes(part));
  };
  return Object.keys(programme.said).findLast(isIn) ?? id;
}

const idsOf = (accounts: Account[]): string => accounts.map(({ tradeLineLogicalId }) => tradeLineLogicalId).join('+');
const thisMonth = (): string => dayFromNow(0).slice(0, 7);

/** The status of an alert. A postponed or dismissed one becomes active again on its day, or when it is worth enough. */
function statusOf({ programme }: Member, uuid: string, worth: number): AlertStatus {
  const { status = 'ACTIVE', until, least } = programme.said[uuid] ?? {};
  const is_back = (until && until <= dayFromNow(0)) || (least && worth >= least);
  return is_back ? 'ACTIVE' : status;
}

const isAnswered = (member: Member, uuid: string): boolean =>
  ['EXPIRED', 'DELETED'].includes(statusOf(member, uuid, 0));

/** Sorts alerts: overdue payments come first because waiting makes them worse, and alerts without a task come last. */
const urgency = ({ type }: AlertDraft): number =>
  type === 'recoverFromDelinquency' ? 1 : type === 'timeSimulation' ? -1 : 0;

const openCards = (member: Member): Account[] =>
  openLoans(member).filter((account) => account.Key === 'credit-card' && !isForeign(account));
/** Whether the member has opened a card in the last year, or has told us that they were approved for one. */
const hasNewCard = (member: Member): boolean =>
  openCards(member).some(isNewCard) ||
  Object.values(member.programme.said).some(
    ({ card, until, at }) => card && !until && at > Date.parse(dayFromNow(-365)),
  );
const share = (member: Member, card: Account): number => stillOwed(member, card) / (limitOf(card) || Infinity);

const named = (record: Account): NamedAccount => ({
  accountName: nameOf(record),
  issuerName: record.creditorSubInfoName ?? record.accountName,
  tradelineLogicalId: record.tradeLineLogicalId,
});
const theirs = (list: Account[], noun: string): string =>
  list.length === 1 && list[0] ? `your ${nameOf(list[0])}` : `${list.length} of your ${noun}`;

/** How much to pay so that the card's balance no longer lowers the score. */
const toPay = (member: Member, card: Account) => ({
  ...named(card),
  originalBalance: stillOwed(member, card) / 100,
  amountToPay: (stillOwed(member, card) - Math.round(limitOf(card) * healthy)) / 100,
  phoneNumber: callIssuer,
});
const paidDown = (cards: Account[]): Step[] =>
  cards.map((card) => ({
    changeBalance: { account: card.tradeLineLogicalId, amount: (limitOf(card) / 100) * healthy },
  }));

const later = 'Remind me later';
const too_little = 'Not enough credit score improvement';
const other = 'Other';
/** The limit that we assume for a new card, in dollars. A secured card has the limit that its holder deposits. */
const newLimit = 3_000;
/** The cards that we suggest to members with this level of credit, the best match first. */
const suggested = (member: Member): CardSeed[] => {
  const open = openTo(member);
  const ids = offeredCards[CalculateMinCred(scoreOf(member).score ?? 0)] ?? [];
  const cards = ids.flatMap((id) => open.find((seed) => seed.id === id) ?? []);
  // Credit unions that may not accept the member come last.
  const isUnsure = (seed: CardSeed): boolean => cardFor(member, seed).must_join !== undefined;
  return cards.toSorted((a, b) => Number(isUnsure(a)) - Number(isUnsure(b)));
};
const offers = (member: Member, [first, ...others]: CardSeed[]): Partial<AlertContent> => ({
  cardData: first && [cardFor(member, first)],
  cardIds: others.map(({ id }) => id),
});

/** How many more payments of one of these bills help the score. Without a bill, the member can add a new one. */
function stillCounted(member: Member, bills: StoredBill[]): number {
  const reported = new Map(reportedBills(member, dayFromNow(0)).map(({ bill, days }) => [bill.id, days.length]));
  return bills.length ? Math.max(0, ...bills.map(({ id }) => mostReported - (reported.get(id) ?? 0))) : mostReported;
}

const improvements: Rule[] = [
  (member) => {
    const late = openLoans(member).filter(
      (loan) => pastDue(member, loan) > 0 && loan.Key !== 'collections' && !isForeign(loan),
    );
    if (!late.length) return undefined;
    const ids = late.map(({ tradeLineLogicalId }) => tradeLineLogicalId);
    const daysLate = ({ pastDueSince, payStatusHistory }: Account): number =>
      pastDueSince ? daysBetween(pastDueSince, dayFromNow(0)) : (Number(/[1-6]/.exec(payStatusHistory)?.[0]) || 1) * 30;
    const delinquentAccounts = late.map((loan) => ({
      ...named(loan),
      daysPastDue: counted(daysLate(loan), 'day'),
      amountPastDue: pastDue(member, loan) / 100,
    }));
    return {
      type: 'recoverFromDelinquency',
      title: `Bring ${theirs(late, 'accounts')} into good standing`,
      subtitle: 'Another missed payment would hurt your credit.',
      about: `${thisMonth()}+${ids.join('+')}`,
      steps: [{ missNextPayment: ids }],
      instead: [{ catchUp: ids }],
      months: 1,
      // Without a score, there is none to lose.
      content: { ...(!scoreOf(member).score && { riseInScore: 0 }), extraInformation: { delinquentAccounts } },
      reasons: null,
    };
  },

  (member) => {
    const collections = openCollections(member);
    if (!collections.length) return undefined;
    const monthly = monthlyFor(member);
    const plan = payments(
      collections.map((account) => leftToSettle(member, account)),
      monthly,
    );
    const collectionsAccounts = collections.map((account, i) => ({
      creditorName: nameOf(account),
      tradelineLogicalId: account.tradeLineLogicalId,
      currentBalance: balance(member, account) / 100,
      discountedCurrentBalance: leftToSettle(member, account) / 100,
      monthlyPayments: (plan[i] ?? []).map((cents) => cents / 100),
    }));
    return {
      type: 'payoffCollectionsAccounts',
      title: collections.length === 1 ? 'Pay off your collections account' : 'Pay off your collections accounts',
      subtitle: 'A monthly amount that you can afford is enough.',
      about: idsOf(collections),
      steps: [{ payoffCollections: collections.map(({ tradeLineLogicalId }) => tradeLineLogicalId) }],
      months: Math.max(...plan.map(({ length }) => length)),
      content: {
        discretionaryMonthlyIncome: monthly / 100,
        moneyRequired: owedToAgencies(member) / 100,
        extraInformation: { collectionsAccounts },
      },
      reasons: [
        "I can't afford this monthly payment",
        "I'm already paying it off",
        "I couldn't reach an agreement with the agency",
        'This debt is not mine',
        'I already paid it',
        too_little,
        later,
        other,
      ],
    };
  },

  (member) => {
    const high = openCards(member).filter((card) => share(member, card) > healthy && isPaidInFull(member, card));
    if (!high.length) return undefined;
    return {
      type: 'paidInFull',
      title: `Keep a lower balance on ${theirs(high, 'cards')}`,
      subtitle: 'You pay in full, but lenders see the balance in between.',
      about: idsOf(high),
      steps: paidDown(high),
      months: 1,
      content: { extraInformation: { creditCardsToTransfer: high.map((card) => toPay(member, card)) } },
      reasons: ["I don't pay all of these cards in full", too_little, later, other],
    };
  },

  (member) => {
    if (hasNewCard(member)) return undefined;
    const high = carried(member).filter((card) => share(member, card) <= 0.6);
    const debts = high.map((card) => debtOf(member, card));
    const cost = sum(high, (card) => costOf(member, card).total);
    const cards = suggested(member).filter((seed) => seed.transfers && costOnceMoved(debts, seed) < cost);
    if (!high.length || !cards.length) return undefined;
    return {
      type: 'balanceTransfer',
      title: `Move the balance of ${theirs(high, 'cards')}`,
      subtitle: 'A new card with a better rate lowers what you pay, too.',
      about: idsOf(high),
      steps: [{ addAccount: { accountType: 'Credit Card', amount: newLimit } }],
      months: 12,
      content: {
        ...offers(member, cards),
        extraInformation: {
          creditCardsToTransfer: high.map((card) => ({
            ...toPay(member, card),
            amountToPay: stillOwed(member, card) / 100,
          })),
        },
      },
      reasons: [
        'I already applied',
        'I already have this card',
        "I don't like this card",
        'I pay my cards in full each month',
        later,
        other,
      ],
    };
  },

  // These balances are too high to be moved to a new card, so a loan is suggested.
  (member) => {
    const high = carried(member).filter((card) => share(member, card) > 0.6);
    if (!high.length) return undefined;
    const cents = high.reduce((sum, card) => sum + centsOf(toPay(member, card).amountToPay), 0);
    const loanAmount = Math.ceil(cents / 50_000) * 500;
    const best = loanOffers(member, 'personal-loans', { amt: String(loanAmount) }).find(({ must_join }) => !must_join);
    if (!best || high.some((card) => rateOf(card) <= best.displayApr)) return undefined;
    return {
      type: 'personalLoan',
      title: `Pay down ${theirs(high, 'cards')} with a personal loan`,
      subtitle: `${best.originator.lender} would charge you less, and you know when a loan will be paid off.`,
      about: idsOf(high),
      steps: [...paidDown(high), { addAccount: { accountType: 'Personal Loan', amount: loanAmount } }],
      months: 2,
      content: { extraInformation: { loanAmount, creditCardsToTransfer: high.map((card) => toPay(member, card)) } },
      reasons: ['I pay my cards in full each month', "I don't want another loan", later, other],
    };
  },

  (member) => {
    const type = 'creditLimitIncrease';
    const card = openCards(member)
      .filter(
        (account) =>
          share(member, account) > healthy &&
          !pastDue(member, account) &&
          !isNewCard(account) &&
          !isAnswered(member, alertId(member, type, idsOf([account]))),
      )
      .sort((a, b) => share(member, b) - share(member, a))[0];
    if (!card) return undefined;
    const limit = limitOf(card) / 100;
    const limitIncrease = Math.ceil(limit / 2 / 500) * 500;
    const changeLimit = { account: card.tradeLineLogicalId, amount: limit + limitIncrease };
    return {
      type,
      title: `Ask for a higher limit on your ${nameOf(card)}`,
      subtitle: `With ${wholeDollars(limitIncrease * 100)} more, you’d use a smaller share of your limit.`,
      about: idsOf([card]),
      steps: [{ changeLimit }],
      months: 2,
      content: {
        creditLimitAmount: limit,
        extraInformation: { ...named(card), limitIncrease, phoneNumber: callIssuer, scoreRecoveryMonth: 3 },
      },
      reasons: ['I was denied a higher limit', "I don't want a higher limit", later, other],
    };
  },

  (member) => {
    const cards = suggested(member);
    const [best] = cards;
    if (openCards(member).length > 2 || hasNewCard(member) || !best) return undefined;
    const amount = best.deposit ?? newLimit;
    return {
      type: 'addCreditCard',
      title: 'Open a new credit card',
      subtitle: 'Unused credit helps your score.',
      about: idsOf(openCards(member)),
      steps: [{ addAccount: { accountType: 'Credit Card', amount } }],
      months: 12,
      content: { ...offers(member, cards), creditLimitAmount: amount },
      reasons: ['I already applied', "I don't like this card", later, other],
    };
  },

  (member) => {
    const late = openLoans(member).filter((account) => isForeign(account) && /[1-6]/.test(account.payStatusHistory));
    // Without any account, there is no score.
    if (!late.length || late.length === openLoans(member).length) return undefined;
    const authorizedAccountsToRemove = late.map((account) => ({
      ...named(account),
      maxDelinquencyMOP: `${Math.max(...(account.payStatusHistory.match(/[1-6]/g) ?? []).map(Number)) * 30} days late`,
    }));
    return {
      type: 'removeAuthorized',
      title: late.length === 1 ? 'Leave an account that isn’t yours' : 'Leave accounts that aren’t yours',
      subtitle: 'Somebody else’s late payments weigh on your score.',
      about: idsOf(late),
      steps: [{ removeChargedOff: late.map(({ tradeLineLogicalId }) => tradeLineLogicalId) }],
      months: 2,
      content: { extraInformation: { authorizedAccountsToRemove } },
      reasons: ['I want to stay on this account', 'I am not an authorized user', later, other],
    };
  },

  (member) => {
    const pays_no_rent = ownsHome(member) || rentOf(member) === 0;
    if (pays_no_rent || !otherBills(member).includes('rent')) return undefined;
    // Members who have moved pay another rent now.
    const paid = member.creditBuilder.bills.filter(
      (bill) => bill.kind === 'RENT' && isCurrent(member, { ...bill, state: 'enabled' }),
    );
    return {
      type: 'reportRent6Months',
      title: 'Let your rent build your credit',
      subtitle: 'Payments that you make anyway can count.',
      about: 'bills',
      steps: [{ reportBill: 'rent', counted: stillCounted(member, paid) }],
      months: 6,
      reasons: ["I'm not interested", ...(scoreOf(member).score ? [too_little] : []), 'I own my home', later, other],
    };
  },
  (member) => {
    const known = member.creditBuilder.bills.filter(({ kind }) => kind !== 'RENT');
    const eligible = eligibleBills(member).filter(({ kind }) => kind !== 'RENT');
    if (known.some(isSettled) && !eligible.length) return undefined;
    return {
      type: 'reportUtility6Months',
      title: 'Let your phone and utility bills build your credit',
      subtitle: 'Payments that you make anyway can count.',
      about: 'bills',
      steps: [{ reportBill: 'utility', counted: stillCounted(member, eligible.length ? eligible : known) }],
      months: 6,
      reasons: ["I'm not interested", ...(scoreOf(member).score ? [too_little] : []), later, other],
    };
  },

  (member) =>
    scoreOf(member).score && !isPastDue(member)
      ? {
          type: 'timeSimulation',
          title: 'Keep going: your score is on its way up',
          subtitle: 'All it takes is what you already do.',
          about: thisMonth(),
          steps: [],
          months: 6,
          reasons: [],
        }
      : undefined,
];

/** Nobody changes lenders for less, in cents. */
const least_saved = 5_000;

/** An alert about a loan that replaces these debts; undefined if none costs less without costing more each month. */
function refinance(
  member: Member,
  { type, name, debts }: { type: ImprovementType; name: string; debts: Account[] },
  offers: LoanOffer[],
): AlertDraft | undefined {
  const [debt] = debts;
  if (!debt) return undefined;
  const costs = debts.map((account) => costOf(member, account));
  const monthly = sum(costs, (cost) => cost.monthly);
  const total = sum(costs, (cost) => cost.total);
  const [best] = offers
    .filter(({ monthlyPayment }) => centsOf(monthlyPayment) <= monthly)
    // The payments include the lender's fee.
    .map((offer) => ({ offer, cents: centsOf(offer.monthlyPayment) * offer.termLength }))
    .sort((a, b) => a.cents - b.cents);
  if (!best || total - best.cents < least_saved) return undefined;
  const { originator, displayApr: apr, monthlyPayment, termLength: months, url } = best.offer;
  const currentLoan = {
    lender: debts.length === 1 ? nameOf(debt) : `Your ${name}`,
    apr: rateOf(debt),
    monthlyPayment: monthly / 100,
    months: Math.max(...costs.map((cost) => cost.months)),
    total: total / 100,
  };
  const newLoan = { lender: originator.lender, apr, monthlyPayment, months, total: best.cents / 100 };
  return {
    type,
    title: `Save ${wholeDollars(total - best.cents)} on your ${name}`,
    subtitle: `${newLoan.lender} would take it over at a better rate${best.offer.must_join ? ', if you can join' : ''}.`,
    about: debt.tradeLineLogicalId,
    months,
    content: {
      extraInformation: { ...named(debt), currentLoan, newLoan, applylink: url },
    },
    reasons: ['I already applied', "I don't want to change the lender", later, other],
  };
}

/**
 * Loans that the member could move to another lender. None takes over a loan with overdue payments. If paying it off
 * early costs a fee, nobody knows whether moving it would save anything.
 */
const movable = ({ report }: Member, group: LoanGroup): Account[] =>
  (report.accounts.tradelines.opened[group] ?? []).filter(
    (loan) => !loan.amountPastDue && !loan.tradeLineUserData.prepaymentPenalty && !isPaidByOthers(loan),
  );

const savings: Rule[] = [
  (member) =>
    movable(member, 'auto').flatMap(
      (loan) =>
        refinance(member, { type: 'carLoanRefinance', name: 'car loan', debts: [loan] }, carLoanOffers(member, loan)) ??
        [],
    ),

  (member) =>
    movable(member, 'install').flatMap((loan) => {
      const offers = loanOffers(member, 'personal-loans', { amt: String(balance(member, loan) / 100) });
      return refinance(member, { type: 'loanRefinance', name: 'personal loan', debts: [loan] }, offers) ?? [];
    }),

  (member) => {
    const debts = carried(member);
    // If a card is nearly used up, the alert `personalLoan` already suggests a loan.
    if (debts.some((card) => share(member, card) > 0.6)) return undefined;
    const amt = String(sum(debts, (card) => balance(member, card)) / 100);
    const offers = loanOffers(member, 'personal-loans', { amt });
    return refinance(member, { type: 'creditCardRefinance', name: 'card debt', debts }, offers);
  },

  (member) => cardSavings(member).flatMap((saving) => cardAlert(member, saving)),

  (member) => {
    const { score } = scoreOf(member);
    if (score === null || hasNewCard(member)) return undefined;
    const best = cardDeals(member).find(({ seed }) => !isAnswered(member, alertId(member, dealType, seed.id)));
    if (!best) return undefined;
    const { seed, bonus } = best;
    // The points that come with time aren’t an effect of applying.
    const after = (step: Scenario): number => projectedScore(member, 0, [step]) - score;
    return {
      type: dealType,
      title: `Get a bonus worth $${bonus.worth} with the ${seed.name}`,
      subtitle: `For new customers who spend ${wholeDollars(centsOf(bonus.spend))} in the first ${bonus.months} months. You usually spend more.`,
      about: seed.id,
      months: bonus.months,
      content: { cardData: [cardFor(member, seed)] },
      more: {
        alertSource: dealType,
        productId: seed.id,
        dealsAlert: {
          initialBonusAmount: bonus.worth,
          scoreChangeApproved: after({ addAccount: { accountType: 'Credit Card', amount: newLimit } }),
          scoreChangeDeclined: -after({ addInquiry: { accountType: 'Credit Card' } }),
        },
      },
      reasons: ['I already applied', 'I already have this card', "I don't like this card", later, other],
    };
  },
];

const dealType = 'CreditCardDeals';
const savingsType = 'CreditCardSavings';

function cardAlert(member: Member, { record, picks }: Savings): AlertDraft[] {
  const [best] = picks;
  if (!best) return [];
  const { savingsHeading: title, savingsText: subtitle, userCard, untilPayoff } = best;
  const { creditCardData: card, cardSavings: saved, ...recommendedCard } = best.recommendedCard;
  const { tradeLineLogicalId } = record;
  return [
    {
      type: savingsType,
      about: tradeLineLogicalId,
      title,
      subtitle,
      months: 24,
      content: { cardData: [card], extraInformation: named(record) },
      more: {
        alertSource: savingsType,
        productId: card.id,
        creditCardSavingsAlert: {
          cardId: card.id,
          cardSavings: saved,
          tradeLine: { tradeLineLogicalId, accountName: nameOf(record) },
          userCard,
          recommendedCard,
          untilPayoff,
        },
      },
      reasons: [
        'I already applied',
        'I already have this card',
        'Not enough savings',
        "I don't like this card",
        'My current card is better',
        later,
        other,
      ],
    },
  ];
}

/** The details of an alert about a cheaper card. */
export function savingsAlert(member: Member, uuid: string): SavingsAlertContent | undefined {
  const saving = cardSavings(member).find(
    ({ record }) => alertId(member, savingsType, record.tradeLineLogicalId) === uuid,
  );
  if (!saving) return undefined;
  const alertStatus = statusOf(member, uuid, saving.picks[0]?.recommendedCard.cardSavings ?? 0);
  return savingsContent(saving, { uuid, alertType: savingsType, alertStatus });
}

/**
 * Cards with a high balance on which the member pays interest, which they don't while a low intro rate lasts. Most new
 * cards have one. No lender takes over a balance that is past due.
 */
const carried = (member: Member): Account[] =>
  openCards(member).filter((card) => {
    if (card.amountPastDue || isNewCard(card)) return false;
    const { rate, intro } = debtOf(member, card);
    return share(member, card) > healthy && rate > 0 && !intro && !isPaidInFull(member, card) && !isPaidByOthers(card);
  });

/** The collections about which the member hasn't come to an agreement yet. */
const openCollections = (member: Member): Account[] =>
  openLoans(member).filter(
    (account) => account.Key === 'collections' && !agreementOf(account) && leftToSettle(member, account) > 0,
  );

/** The longest payment plan that collection agencies accept, in months. */
const longestPlan = 36;
const owedToAgencies = (member: Member): number =>
  sum(openCollections(member), (account) => leftToSettle(member, account));

/** The monthly payment to collection agencies, in cents: the member's amount, or more if that would take too long. */
const monthlyFor = (member: Member): number =>
  Math.max(member.programme.monthly, Math.ceil(owedToAgencies(member) / longestPlan / 100) * 100);

/** Saves the monthly payment to collection agencies, in cents. Amounts that would take too long are ignored. */
export function setMonthly(member: Member, cents: number): void {
  if (cents * longestPlan >= owedToAgencies(member)) member.programme.monthly = cents;
}

/**
 * The monthly payments to each account, in cents. The smallest debt is paid off first, then the next one. The result
 * has the same order as `debts`.
 */
export function payments(debts: number[], monthly: number): number[][] {
  const left = [...debts];
  const plan: number[][] = debts.map(() => []);
  const order = debts.map((_, i) => i).sort((a, b) => (debts[a] ?? 0) - (debts[b] ?? 0));
  while (monthly > 0 && left.some((cents) => cents > 0)) {
    let budget = monthly;
    for (const i of order) {
      const open = left[i] ?? 0;
      if (!open) continue;
      const paid = Math.min(open, budget);
      plan[i]?.push(paid);
      left[i] = open - paid;
      budget -= paid;
    }
  }
  return plan;
}

/**
 * Saves the member's answer to an alert. A postponed alert comes back after 30 days. A `card` that the member has
 * applied for isn't offered again, unless they take back the answer.
 */
export function say(
  { programme }: Member,
  uuid: string,
  status: AlertStatus,
  { postponed = false, least, card }: { postponed?: boolean; least?: number; card?: string } = {},
): void {
  const before = programme.said[uuid]?.card;
  if (status === 'ACTIVE' && before) programme.disliked = programme.disliked.filter((id) => id !== before);
  if (card) programme.disliked.push(card);
  // Once it comes back, it is new again.
  if (postponed || least) programme.mailed = programme.mailed.filter((id) => id !== uuid);
  programme.said[uuid] = { status, at: now().getTime(), least, card, ...(postponed && { until: dayFromNow(30) }) };
}

/** The choice of emails that a way to save money belongs to. The sample has none for home loans. */
const mailAbout = (type: ImprovementType): SavingsMail =>
  type === 'carLoanRefinance'
    ? 'sendCarLoanSavingsEmail'
    : /creditCard/i.test(type)
      ? 'sendCreditCardSavingsEmail'
      : 'sendOtherSavingsEmail';

/** Mails the ways to save money that the member wants to hear of and that weren't mailed before. */
export function mailSavings(member: Member): void {
  const { notifications, programme, unconfirmed } = member;
  if (unconfirmed) return;
  const found = savingsAlerts(member).filter(
    ({ uuid, alertType, alertStatus }) =>
      alertStatus === 'ACTIVE' && notifications[mailAbout(alertType)] && !programme.mailed.includes(uuid),
  );
  if (!found.length) return;
  programme.mailed.push(...found.map(({ uuid }) => uuid));
  mailPrivately(member, `You could save money. ${found.map(({ alertTitle }) => `${alertTitle}.`).join(' ')}`, '/tasks');
}

const tasksOf = (member: Member): ImprovementAlertRecord[] => [...improvementAlerts(member), ...savingsAlerts(member)];

const find = (member: Member, uuid: string): ImprovementAlertRecord | undefined =>
  tasksOf(member).find((alert) => alert.uuid === uuid);

export const has = (member: Member, uuid: string): boolean =>
  uuid in member.programme.said || find(member, uuid) !== undefined;

/** The id of the first card that an alert offers. */
export const offeredCard = (member: Member, uuid: string): string | undefined =>
  find(member, uuid)?.alertContent.cardData?.[0]?.id;

/**
 * Mails the member's tasks if they want that and there are any. The link shows them without signing in. It is the same
 * in all emails to an address, so that older ones still work. It ends when the emails are turned off or go elsewhere.
 */
export function mailTasks(member: Member): void {
  if (!member.snapshot || !tasksOf(member).length) return;
  const { mail: before } = member.programme;
  const token = before?.to === member.email ? before.token : randomUUID();
  const mail = { token, to: member.email, at: now().getTime() };
  member.programme.mail = mail;
  const link = `/tasks?token=${mail.token}&threshold=${mail.at}&email_type=SNAPSHOT&comm_id=m${mail.at}`;
  mailPrivately(member, 'Your Quillstride Snapshot: see what could lift your score.', link);
}
