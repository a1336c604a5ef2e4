/*
 * Looks for ways in which a member could save money and drafts alerts about them: a loan that
 * replaces a car loan, a personal loan or card debt, a cheaper card, or a new card with a bonus.
 * The rules for this are passed to `alertsOf`, and the three about loans share `refinance`, which
 * weighs what the debts still cost against the offers. The details of a cheaper card are worked
 * out again on request, and the alert's id leads back to the right card. Costs are compared in
 * cents and become dollars in the content of an alert.
 */
import type { SavingsAlertContent } from '../../contract/card-savings.ts';
import type { LoanOffer } from '../../contract/offers.ts';
import type { ImprovementAlertRecord, ImprovementType } from '../../contract/programme.ts';
import type { LoanGroup } from '../../contract/report.ts';
import type { Scenario } from '../../contract/simulator.ts';
import { costOf } from '../accounts/debts.ts';
import { mayBePaidInFull } from '../accounts/paid-in-full.ts';
import { centsOf, sum, wholeDollars } from '../core/cents.ts';
import { isPaidByOthers, nameOf, rateOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { scoreOf } from '../figures/credit.ts';
import { carLoanOffers } from '../offers/car-loans.ts';
import { cardDeals, cardSavings, type Savings, savingsContent } from '../offers/card-savings.ts';
import { cardFor } from '../offers/cards.ts';
import { loanOffers } from '../offers/personal-loans.ts';
import type { Account } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { projectedScore } from './simulate.ts';
import {
  type AlertDraft,
  alertId,
  alertsOf,
  carried,
  hasNewCard,
  in_full,
  isAnswered,
  later,
  named,
  newLimit,
  other,
  type Rule,
  share,
  statusOf,
} from './task-alerts.ts';

export const savingsAlerts = (member: Member): ImprovementAlertRecord[] => alertsOf(member, savings);

/** Nobody changes lenders for less, in cents. */
const least_saved = 5_000;

/** An alert about a loan that replaces these debts; undefined if none costs less without costing more each month. */
function refinance(
  member: Member,
  { type, name, debts }: { type: ImprovementType; name: string; debts: Account[] },
  offers: LoanOffer[],
): AlertDraft | undefined {
  // The first debt stands for the whole group: the alert is filed under its id and shows its rate.
  const [debt] = debts;
  // A member who carries no card debt ends up here with an empty list, so there is no alert.
  if (!debt) return undefined;
  const costs = debts.map((account) => costOf(member, account));
  const monthly = sum(costs, (cost) => cost.monthly);
  const total = sum(costs, (cost) => cost.total);
  // An offer has to fit within the present monthly payment, however little it costs in total. If
  // the debts cost $300 a month and $7,200 in total, an offer of $310 a month is dropped, while
  // $280 for 24 months comes to $6,720 and stays.
  const [best] = offers
    .filter(({ monthlyPayment }) => centsOf(monthlyPayment) <= monthly)
    // The payments include the lender's fee.
    .map((offer) => ({ offer, cents: centsOf(offer.monthlyPayment) * offer.termLength }))
    .sort((a, b) => a.cents - b.cents);
  // Offers are sorted by total cost, so if the first saves too little, the others do as well. A
  // saving of exactly 5,000 cents is enough.
  if (!best || total - best.cents < least_saved) return undefined;
  const { originator, displayApr: apr, monthlyPayment, termLength: months, url } = best.offer;
  // Several debts are shown as one loan. It runs as long as the one that takes longest to pay off,
  // while payments and totals are added up.
  const currentLoan = {
    lender: debts.length === 1 ? nameOf(debt) : `Your ${name}`,
    apr: rateOf(debt),
    monthlyPayment: monthly / 100,
    months: Math.max(...costs.map((cost) => cost.months)),
    total: total / 100,
  };
  const newLoan = { lender: originator.lender, apr, monthlyPayment, months, total: best.cents / 100 };
  // One such debt is enough to add both the warning in the subtitle and the matching reason for
  // turning the alert down.
  const may_be_paid_in_full = debts.some(mayBePaidInFull);
  const condition = may_be_paid_in_full ? ' If you pay it in full each month, you save nothing.' : '';
  return {
    type,
    title: `Save ${wholeDollars(total - best.cents)} on your ${name}`,
    subtitle: `${newLoan.lender} would take it over at a better rate${best.offer.must_join ? ', if you can join' : ''}.${condition}`,
    about: debt.tradeLineLogicalId,
    months,
    content: {
      extraInformation: { ...named(debt), currentLoan, newLoan, applylink: url },
    },
    reasons: [
      'I already applied',
      "I don't want to change the lender",
      ...(may_be_paid_in_full ? [in_full] : []),
      later,
      other,
    ],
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

/**
 * A rule returns one draft, a list of drafts or undefined. Car loans and personal loans get an
 * alert each, while card debt is taken together as a single loan. The `?? []` lets `flatMap` drop
 * the loans for which no offer is good enough.
 */
const savings: Rule[] = [
  (member) =>
    movable(member, 'auto').flatMap(
      (loan) =>
        refinance(member, { type: 'carLoanRefinance', name: 'car loan', debts: [loan] }, carLoanOffers(member, loan)) ??
        [],
    ),

  (member) =>
    movable(member, 'install').flatMap((loan) => {
      // Balances are in cents, but the amount is passed as a text in dollars: 1,250,050 becomes
      // "12500.5".
      const offers = loanOffers(member, 'personal-loans', { amt: String(balance(member, loan) / 100) });
      return refinance(member, { type: 'loanRefinance', name: 'personal loan', debts: [loan] }, offers) ?? [];
    }),

  (member) => {
    const debts = carried(member);
    // If a card is nearly used up, the alert `personalLoan` already suggests a loan.
    if (debts.some((card) => share(member, card) > 0.6)) return undefined;
    // The new loan has to pay off the carried cards together, so their balances are added up
    // before the offers are looked up.
    const amt = String(sum(debts, (card) => balance(member, card)) / 100);
    const offers = loanOffers(member, 'personal-loans', { amt });
    return refinance(member, { type: 'creditCardRefinance', name: 'card debt', debts }, offers);
  },

  (member) => cardSavings(member).flatMap((saving) => cardAlert(member, saving)),

  (member) => {
    const { score } = scoreOf(member);
    // Without a score, the effect of applying can't be worked out.
    if (score === null || hasNewCard(member)) return undefined;
    // Deals that the member has already answered are skipped, so the next one in the list gets its
    // turn. The id has to be built from the same type and seed id as the draft below, or answered
    // deals would come back.
    const best = cardDeals(member).find(({ seed }) => !isAnswered(member, alertId(member, dealType, seed.id)));
    if (!best) return undefined;
    const { seed, bonus } = best;
    // The points that come with time aren’t an effect of applying.
    const after = (step: Scenario): number => projectedScore(member, 0, [step]) - score;
    // Both score changes are differences from today's score. The one for a declined application is
    // negated, so a fall from 700 to 695 is given as 5.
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
/**
 * `cardAlert` files its alert under this type and the card's `tradeLineLogicalId`, and
 * `savingsAlert` builds the id from the same two values. If they differed, the details couldn't be
 * found.
 */
const savingsType = 'CreditCardSavings';

/**
 * Turns the savings on one card into an alert about the first pick. Without picks the list is
 * empty, and `flatMap` in the rule then adds nothing.
 */
function cardAlert(member: Member, { record, picks }: Savings): AlertDraft[] {
  const [best] = picks;
  if (!best) return [];
  const { savingsHeading: title, savingsText: subtitle, userCard, untilPayoff } = best;
  // Takes the card itself and the amount saved out of the recommendation, because they have places
  // of their own in the alert. What remains is passed on as `recommendedCard`.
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
  // The savings are calculated anew, so an id stops matching once its card is no longer among
  // them, and the result is undefined.
  const saving = cardSavings(member).find(
    ({ record }) => alertId(member, savingsType, record.tradeLineLogicalId) === uuid,
  );
  if (!saving) return undefined;
  // The status depends on the savings of the first pick, the one that the alert is about. Without
  // picks they count as 0.
  const alertStatus = statusOf(member, uuid, saving.picks[0]?.recommendedCard.cardSavings ?? 0);
  return savingsContent(saving, { uuid, alertType: savingsType, alertStatus });
}
