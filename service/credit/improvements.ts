/*
 * Turns a member's accounts, bills and score into suggestions for better credit. Each rule in
 * `improvements` looks at the member afresh and returns either one suggestion or undefined, and
 * `improvementAlerts` hands all rules to `alertsOf`. The one value that is saved here is the
 * monthly amount for collection agencies: `setMonthly` stores it, and the rule about collections
 * reads it through `monthlyFor` and spreads it over the debts with `payments`. Calculations are in
 * cents, but the amounts in steps and content are in dollars, hence the many divisions by 100.
 */
import { CalculateMinCred } from '../../contract/approval-odds.ts';
import { daysBetween } from '../../contract/days.ts';
import type { ImprovementAlertRecord } from '../../contract/programme.ts';
import { agreementOf, costOf, debtOf, leftToSettle } from '../accounts/debts.ts';
import { isPaidInFull } from '../accounts/paid-in-full.ts';
import { centsOf, sum, wholeDollars } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { counted } from '../core/texts.ts';
import { isForeign, limitOf, nameOf, openLoans, pastDue, rateOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { scoreOf } from '../figures/credit.ts';
import { ownsHome, rentOf } from '../figures/household.ts';
import { thisMonth } from '../money/budget-month.ts';
import { costOnceMoved, isNewCard } from '../offers/card-savings.ts';
import { cardFor, openTo } from '../offers/cards.ts';
import { loanOffers } from '../offers/personal-loans.ts';
import type { Account } from '../records/money-records.ts';
import type { CardSeed } from '../seed/cards.ts';
import type { StoredBill } from '../seed/credit-builder.ts';
import { offeredCards } from '../seed/programme.ts';
import type { Member } from '../state.ts';
import { eligibleBills, isCurrent, isSettled, otherBills, reportedBills } from './reported-bills.ts';
import { isMedical, mostReported } from './score-variables.ts';
import { isPastDue, type Step, stillOwed } from './simulate.ts';
import {
  alertId,
  alertsOf,
  carried,
  hasNewCard,
  healthy,
  idsOf,
  in_full,
  isAnswered,
  later,
  named,
  newLimit,
  offers,
  openCards,
  other,
  type Rule,
  share,
  theirs,
  too_little,
} from './task-alerts.ts';

const callIssuer = '8005550137';

/**
 * `improvements` is declared further down. That works because it is read when this function is
 * called, not while the module loads.
 */
export const improvementAlerts = (member: Member): ImprovementAlertRecord[] => alertsOf(member, improvements);

/** How much to pay so that the card's balance no longer lowers the score. */
const toPay = (member: Member, card: Account) => ({
  ...named(card),
  originalBalance: stillOwed(member, card) / 100,
  amountToPay: (stillOwed(member, card) - Math.round(limitOf(card) * healthy)) / 100,
  phoneNumber: callIssuer,
});
/**
 * The amount is the balance that stays on the card, not the payment. If `healthy` were 0.3, a card
 * with a limit of $1,000 and a balance of $800 would get 300 here, while `toPay` would ask for
 * 500.
 */
const paidDown = (cards: Account[]): Step[] =>
  cards.map((card) => ({
    changeBalance: { account: card.tradeLineLogicalId, amount: (limitOf(card) / 100) * healthy },
  }));
/** The cards that we suggest to members with this level of credit, the best match first. */
const suggested = (member: Member): CardSeed[] => {
  const open = openTo(member);
  // A member without a score is treated like one with a score of 0. Cards that aren't open to the
  // member drop out in the next line, and the others keep the order of this list.
  const ids = offeredCards[CalculateMinCred(scoreOf(member).score ?? 0)] ?? [];
  const cards = ids.flatMap((id) => open.find((seed) => seed.id === id) ?? []);
  // Credit unions that may not accept the member come last.
  const isUnsure = (seed: CardSeed): boolean => cardFor(member, seed).must_join !== undefined;
  // Sorting is stable, so the best match still comes first within each of the two groups.
  return cards.toSorted((a, b) => Number(isUnsure(a)) - Number(isUnsure(b)));
};

/** How many more payments of one of these bills help the score. Without a bill, the member can add a new one. */
function stillCounted(member: Member, bills: StoredBill[]): number {
  const reported = new Map(reportedBills(member, dayFromNow(0)).map(({ bill, days }) => [bill.id, days.length]));
  // The bill with the fewest reported payments decides. If one bill has 2 and another has 5, the
  // result is `mostReported` minus 2. A bill that is already over the maximum counts as 0 and not
  // as a negative number.
  return bills.length ? Math.max(0, ...bills.map(({ id }) => mostReported - (reported.get(id) ?? 0))) : mostReported;
}

/**
 * `about` says which situation a suggestion belongs to. Together with the type it makes up the id
 * under which an answer is found, so a change to its format detaches the answers that members have
 * already given.
 */
const improvements: Rule[] = [
  (member) => {
    // Collections and accounts of somebody else are left out, because they have rules of their own
    // below.
    const late = openLoans(member).filter(
      (loan) => pastDue(member, loan) > 0 && loan.Key !== 'collections' && !isForeign(loan),
    );
    if (!late.length) return undefined;
    const ids = late.map(({ tradeLineLogicalId }) => tradeLineLogicalId);
    // Without a known date, the first digit from 1 to 6 in the history is taken as a number of
    // 30-day steps: "0021" gives 2, so 60 days. A history without such a digit gives 30 days,
    // because the account is past due in any case.
    const daysLate = ({ pastDueSince, payStatusHistory }: Account): number =>
      pastDueSince ? daysBetween(pastDueSince, dayFromNow(0)) : (Number(/[1-6]/.exec(payStatusHistory)?.[0]) || 1) * 30;
    const delinquentAccounts = late.map((loan) => ({
      ...named(loan),
      daysPastDue: counted(daysLate(loan), 'day'),
      amountPastDue: pastDue(member, loan) / 100,
      isLoan: loan.Key !== 'credit-card',
    }));
    // The month is part of `about`, so the same late accounts make a new suggestion in the next
    // month. Unlike in the other rules, `steps` describes what happens if the member does nothing,
    // and `instead` what happens if they catch up.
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
    // The plan has one list for each account, in the order of `collections`, so that both can be
    // matched by their index below.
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
    // The longest list tells how many months the whole plan takes, because accounts that still
    // wait for their turn have a 0 for each month of waiting.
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
    // Cards with a higher share than this are left to the rule about personal loans, which uses
    // the same 0.6. Change both together, or a card falls into both rules or into neither.
    const high = carried(member).filter((card) => share(member, card) <= 0.6);
    const debts = high.map((card) => debtOf(member, card));
    const cost = sum(high, (card) => costOf(member, card).total);
    // A card is worth suggesting only if the debts cost less after the move, so a lower rate alone
    // isn't enough.
    const cards = suggested(member).filter((seed) => seed.transfers && costOnceMoved(debts, seed) < cost);
    if (!high.length || !cards.length) return undefined;
    // The whole balance moves to the new card, so `amountToPay` replaces the smaller amount from
    // `toPay`. The step only adds an account and lowers no balance, since the debt remains.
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
      reasons: ['I already applied', 'I already have this card', "I don't like this card", in_full, later, other],
    };
  },

  // These balances are too high to be moved to a new card, so a loan is suggested.
  (member) => {
    const high = carried(member).filter((card) => share(member, card) > 0.6);
    if (!high.length) return undefined;
    const cents = high.reduce((sum, card) => sum + centsOf(toPay(member, card).amountToPay), 0);
    // Rounds up to the next $500, so that the loan covers all of the payments: $1,230 is 123,000
    // cents, which makes 2.46 and then 3 steps, so $1,500.
    const loanAmount = Math.ceil(cents / 50_000) * 500;
    const best = loanOffers(member, 'personal-loans', { amt: String(loanAmount) }).find(({ must_join }) => !must_join);
    // The loan has to be cheaper than every one of these cards. A single card with the same or a
    // lower rate is enough to drop the suggestion.
    if (!best || high.some((card) => rateOf(card) <= best.displayApr)) return undefined;
    return {
      type: 'personalLoan',
      title: `Pay down ${theirs(high, 'cards')} with a personal loan`,
      subtitle: `${best.originator.lender} would charge you less, and you know when a loan will be paid off.`,
      about: idsOf(high),
      steps: [...paidDown(high), { addAccount: { accountType: 'Personal Loan', amount: loanAmount } }],
      months: 2,
      content: { extraInformation: { loanAmount, creditCardsToTransfer: high.map((card) => toPay(member, card)) } },
      reasons: [in_full, "I don't want another loan", later, other],
    };
  },

  (member) => {
    // The type is needed before the suggestion exists, because the filter below builds the id that
    // each card's suggestion would have.
    const type = 'creditLimitIncrease';
    // Only the card with the highest share is suggested. Cards that the member has already
    // answered about are skipped first, so that the next one gets its turn.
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
    // Half of the limit, rounded up to the next $500: a limit of $2,300 gives 1,150, which is 2.3
    // steps and so $1,500.
    const limitIncrease = Math.ceil(limit / 2 / 500) * 500;
    // The step takes the new limit as a whole, $3,800 in this example, and not the increase.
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
    // Members with three or more open cards don't need another one for this.
    if (openCards(member).length > 2 || hasNewCard(member) || !best) return undefined;
    // For a card with a deposit, the deposit is taken as its limit.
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
    // The worst month counts here, not the first one as in `daysLate`: "0132" gives 3, so 90 days.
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
    // Only a rent of exactly 0 means that there is none to report. Any other result of `rentOf`
    // passes this check.
    const pays_no_rent = ownsHome(member) || rentOf(member) === 0;
    if (pays_no_rent || !otherBills(member).includes('rent')) return undefined;
    // Members who have moved pay another rent now.
    const paid = member.creditBuilder.bills.filter(
      (bill) => bill.kind === 'RENT' && isCurrent(member, { ...bill, state: 'enabled' }),
    );
    // The bills in `paid` were tested as if they were enabled, so payments that were reported for
    // a bill in another state still reduce the count. If no bill is left, the full number can
    // still be gained.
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
    // One settled bill ends the suggestion, unless there are eligible bills that could still be
    // added.
    if (known.some(isSettled) && !eligible.length) return undefined;
    // Eligible bills go first when counting. The known ones are used only if there are none, and
    // without either the full number counts.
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

/** The collections that lower the score, and about which the member hasn't come to an agreement yet. */
const openCollections = (member: Member): Account[] =>
  openLoans(member).filter(
    (account) =>
      account.Key === 'collections' &&
      !isMedical(account) &&
      !agreementOf(account) &&
      leftToSettle(member, account) > 0,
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
  // With $1,000 owed, $27 a month pays only $972 in 36 months and is ignored without an error,
  // while $28 pays $1,008 and is saved. The debt can grow later, which is why `monthlyFor` checks
  // the saved amount again.
  if (cents * longestPlan >= owedToAgencies(member)) member.programme.monthly = cents;
}

/**
 * The monthly payments to each account, in cents. The smallest debt is paid off first, then the next one. The result
 * has the same order as `debts`.
 */
function payments(debts: number[], monthly: number): number[][] {
  // The debts are paid off in a copy, because the caller's list must stay as it is.
  const left = [...debts];
  const plan: number[][] = debts.map(() => []);
  // Sorts the indexes instead of the debts, so that the plan can keep the order of `debts`.
  const order = debts.map((_, i) => i).sort((a, b) => (debts[a] ?? 0) - (debts[b] ?? 0));
  // Each round is one month. Without a monthly amount nothing would ever be paid, and the loop
  // wouldn't end.
  while (monthly > 0 && left.some((cents) => cents > 0)) {
    let budget = monthly;
    for (const i of order) {
      const open = left[i] ?? 0;
      // An account that is paid off gets no more entries, so the length of its list is the month
      // of its last payment.
      if (!open) continue;
      // Once the month's budget is used up, this is 0 and is still added, which keeps each entry
      // at the index of its month. Debts of $100 and $200 with $50 a month give 50, 50 for the
      // first and 0, 0, 50, 50, 50, 50 for the second.
      const paid = Math.min(open, budget);
      plan[i]?.push(paid);
      left[i] = open - paid;
      // What the smaller debt leaves over goes to the next one in the same month: with $150 a
      // month for debts of $100 and $300, the first month pays 100 and 50.
      budget -= paid;
    }
  }
  return plan;
}
