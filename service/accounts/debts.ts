import { isRevolving } from '../../contract/account.ts';
import type {
  DebtFact,
  DebtGraph,
  DebtPayoff,
  DebtPlan,
  DebtRole,
  DebtToolStatus,
} from '../../contract/debt-payoff.ts';
import { monthsBetween } from '../../contract/days.ts';
import type { TradelineUserData } from '../../contract/report.ts';
import { dayFromNow, monthFromNow, monthsBefore } from '../core/clock.ts';
import { centsOf, sum } from '../core/cents.ts';
import {
  accountId,
  askedOf,
  closedLoans,
  groupOf,
  isDeferred,
  introOf,
  isOwed,
  knownRate,
  limitOf,
  monthsLeft,
  openLoans,
  ownAccount,
  pastDue,
  paymentOf,
  rateOf,
  taxesIn,
} from '../figures/account.ts';
import { asKnown, isIncluded } from '../figures/balance-changes.ts';
import { balance, firstReported, knownDays } from '../figures/balances.ts';
import { broughtTo, changesOf } from '../figures/loan-payments.ts';
import { dueNow, toPay, upcoming } from '../figures/credit-account.ts';
import { hasDebt, scoreOf } from '../figures/credit.ts';
import { refuse } from '../core/errors.ts';
import { cardRateOf, type Debt, enough, payOff, paymentFor, rateFrom } from '../figures/payoff.ts';
import { projectedScore } from '../credit/simulate.ts';
import { billOf } from '../money/bills.ts';
import { atMostOwed } from '../money/lenders.ts';
import type { Member } from '../state.ts';
import type { Account, StoredCreditAccount } from '../records/money-records.ts';
import { isOnlyInUse } from './paid-in-full.ts';

const isKnown = (value: number | null | undefined): value is number => typeof value === 'number';

/** Collection agencies usually accept this share of a debt as full payment. */
const accepted = 0.75;

/** What the member has agreed on with a collection agency: how much it accepts, in cents, and in how many months. */
export function agreementOf({ tradeLineUserData }: Account): { cents: number; months: number } | undefined {
  const { negotiatedAmount: amount, negotiatedMonths: months } = tradeLineUserData;
  return amount && months ? { cents: centsOf(amount), months } : undefined;
}

/** What was paid to a collection agency before the member agreed on terms with it, also if it was entered later. */
function paidBefore(member: Member, debt: Account): number {
  const { paidBefore: known, agreed, reported } = member.money;
  const id = debt.tradeLineLogicalId;
  const [terms, first] = [agreed?.[id], reported[id]?.[0]?.[0] ?? ''];
  const payments = terms
    ? changesOf(member, debt, { from: first, to: terms.day }).filter((payment) => isIncluded(terms, payment))
    : [];
  return Math.max(
    known?.[id] ?? 0,
    sum(payments, (payment) => broughtTo(debt, payment)),
  );
}

/**
 * How many more cents settle a collection. The agency accepts what the member has agreed on with it, or else three
 * quarters of the debt as it was first reported, unless the member wants to pay all of it. Whatever has been paid of the
 * debt since then counts, so it doesn't matter whether the member pays at once or monthly.
 */
export function leftToSettle(member: Member, debt: Account, owed = balance(member, debt)): number {
  const first = firstReported(member, debt);
  const { willingSettleDebt } = debt.tradeLineUserData;
  const agreed = agreementOf(debt);
  const enough = agreed
    ? agreed.cents + paidBefore(member, debt)
    : Math.round(first * (willingSettleDebt === false ? 1 : accepted));
  return Math.min(owed, Math.max(0, enough - (first - owed)));
}

/** The next payment to our own credit account that is scheduled. Members can have more paid than what is due. */
const scheduled = (own: StoredCreditAccount) => upcoming(own).find(({ cancelled }) => !cancelled);

/** What the plan knows about a debt, if this `payment` is made each month, in cents. */
export function debtOf(
  member: Member,
  record: Account,
  payment = paymentOf(record),
): Debt & { guessed: boolean; lacks: DebtFact[] } {
  const { tradeLineUserData: entered, tradeLineLogicalId: id } = record;
  const cents = balance(member, record);
  const agreed = agreementOf(record);
  if (agreed) {
    const minimum = paymentFor(agreed.cents, 0, agreed.months);
    return { id, cents: leftToSettle(member, record), rate: 0, minimum, guessed: false, lacks: [] };
  }
  const rate = rateOf(record);
  const intro = introOf(entered);
  const guessed = !isKnown(knownRate(record));
  // An intro rate is enough for the payoff plan.
  const lacksRate = guessed && !intro;
  const rest = monthsLeft(record);
  // What lenders ask for on cards and credit lines: the month's interest, and 1% of the balance. Home equity lines often
  // cost only the interest at first, so what the lender says counts there.
  const least = Math.round(cents * (0.01 + rate / 1_200));
  const own = ownAccount(member, record);
  const missing: Record<DebtFact, boolean> = {
    payInFull:
      record.Key === 'credit-card' && entered.payInFull === undefined && (lacksRate || isOnlyInUse(member, record)),
    type: groupOf(record) === 'unknown',
    monthly: !payment,
    apr: lacksRate,
  };
  return {
    id,
    cents,
    rate,
    intro,
    minimum:
      isRevolving(record) && record.Key !== 'heloc'
        ? Math.max(payment, least)
        : payment || (rest > 0 ? paymentFor(cents, rate, rest) : least),
    aside: taxesIn(record, payment),
    ...(own && { due: Math.max(dueNow(own), scheduled(own)?.cents ?? 0) }),
    guessed,
    lacks: (Object.keys(missing) as DebtFact[]).filter((fact) => missing[fact]),
  };
}

/** What a debt still costs, in cents, if the member goes on paying as much as now. */
export interface DebtCost {
  monthly: number;
  months: number;
  total: number;
  /**
   * False if what they pay now doesn't end the debt within thirty years. The other values are then for the
   * smallest payment that does.
   */
  ends: boolean;
}

/** What an offer saves is the difference between this and its own payments. */
export function costOf(member: Member, record: Account): DebtCost {
  const debt = debtOf(member, record);
  const { last, interest } = payOff([debt]);
  const monthly = enough(debt);
  return { monthly, months: last, total: debt.cents + interest, ends: monthly === debt.minimum };
}

function roleOf(member: Member, record: Account): DebtRole {
  const { tradeLineUserData: entered } = record;
  if (!isOwed(record) || entered.skipForDebtPayoff || entered.payInFull) return 'excluded';
  if (record.Key === 'collections') return agreementOf(record) ? 'plan' : 'collection';
  if (record.latePaymentStatus && pastDue(member, record) > 0) return 'pastDue';
  return isDeferred(record) ? 'deferred' : 'plan';
}

const little = 10_000;

/** All open loans in the credit report with a balance, and what the payoff plan does with each. */
function debtsOf(member: Member): { record: Account; role: DebtRole; cents: number }[] {
  const all = openLoans(member)
    .map((record) => ({ record, role: roleOf(member, record), cents: balance(member, record) }))
    .filter(({ cents }) => cents > 0);
  const counted = all.filter(({ role }) => role !== 'excluded');
  const is_little = counted.every(({ role, cents }) => role === 'plan' && cents < little);
  return is_little ? all.map((debt) => ({ ...debt, role: debt.role === 'excluded' ? debt.role : 'low' })) : all;
}

/** The debts that the member has excluded from the plan. */
export const excludedDebts = (member: Member): Account[] =>
  debtsOf(member).flatMap(({ record, role }) => (role === 'excluded' ? record : []));

export function debtStatus(member: Member): DebtToolStatus {
  const debts = debtsOf(member);
  const accounts = debts.map(({ record, role, cents }) => {
    const { id: logicalId, lacks, minimum, rate } = debtOf(member, record);
    const missing = role === 'plan' ? lacks : [];
    return {
      logicalId,
      role,
      balance: cents / 100,
      pastDue: pastDue(member, record) / 100,
      lacks: missing,
      esmonthly: Math.round(atMostOwed(member, record, (paymentOf(record) || minimum) / 100)),
      esrate: rate,
    };
  });
  const has = (role: DebtRole): boolean => accounts.some((account) => account.role === role);
  const planned = accounts.filter(({ role }) => role === 'plan');
  // Whoever has entered a rate goes on with the plan once that debt is paid off.
  const has_rate = [...openLoans(member), ...closedLoans(member)].some(
    ({ tradeLineUserData: entered }) => isKnown(entered.interestRate) || entered.promotionalRate,
  );
  const userType = has('pastDue')
    ? 'PastDue'
    : !planned.length && !has('collection') && !has('deferred')
      ? 'DebtFree'
      : planned.some(({ lacks }) => lacks.length)
        ? has_rate
          ? 'MissingInfo'
          : 'New'
        : 'Ready';
  const { score } = scoreOf(member);
  const late = accounts.flatMap(({ logicalId, role }) => (role === 'pastDue' ? logicalId : []));
  return {
    eligible: hasDebt(member),
    userType,
    accounts,
    ...(late.length && {
      pastDueScore: { currentScore: score, newScore: score && projectedScore(member, 0, [{ catchUp: late }]) },
    }),
  };
}

const monthText = (months: number): string =>
  new Date(`${monthFromNow(months)}T12:00`).toLocaleDateString('en-US', { month: 'short', year: 'numeric' });

/**
 * How many months from now the next payment to a debt is made: 0 as long as this month's is still to come. Where no due
 * date is known, it is the next month.
 */
function monthsUntilPayment(member: Member, record: Account): number {
  const own = ownAccount(member, record);
  const due = own
    ? (scheduled(own) ?? toPay(own))?.day
    : billOf(member, accountId(record))?.subscriptionNextPaymentDate;
  return due ? Math.max(0, monthsBetween(dayFromNow(0), due)) : 1;
}

/** By how many cents the next payment to our credit account is lower than usual, because a part of it was already paid. */
const paidAhead = ({ cents, minimum, due }: Debt): number => (due ? Math.max(0, Math.min(minimum, cents) - due) : 0);

/** The debts in the plan, with what the member pays on them, or only with what the lenders ask for. */
const planned = (member: Member, payment: (loan: Account) => number = paymentOf) =>
  debtsOf(member).flatMap(({ record, role }) => (role === 'plan' ? debtOf(member, record, payment(record)) : []));

/** The smallest total that pays off all debts in the plan. */
const leastFor = (debts: Debt[]): number => debts.reduce((sum, debt) => sum + enough(debt), 0);

/**
 * Corrects facts about debts. A suggested total changes with them; the one that the member has named stays. What the plan
 * paid on a card is for the other debts once that card is paid off, so it doesn't matter whether the card is still in it.
 */
export function correctDebts(member: Member, correct: () => void): void {
  const paid_off = new Set(
    openLoans(member)
      .filter((card) => isKnown(knownRate(card)) && isOnlyInUse(member, card))
      .map(({ tradeLineLogicalId }) => tradeLineLogicalId),
  );
  const least = (): number => leastFor(planned(member).filter(({ id }) => !paid_off.has(id)));
  const [total, before] = [Math.max(member.debtAmount ?? 0, leastFor(planned(member))), least()];
  const without_terms = openLoans(member).filter((debt) => debt.Key === 'collections' && !agreementOf(debt));
  correct();
  for (const debt of without_terms)
    if (agreementOf(debt)) {
      const [id, owed] = [debt.tradeLineLogicalId, balance(member, debt)];
      (member.money.paidBefore ??= {})[id] = firstReported(member, debt) - owed;
      (member.money.agreed ??= {})[id] = asKnown(member.money, owed);
    }
  if (member.suggestedDebtAmount) member.debtAmount = total + least() - before;
}

/** Keeps the total of the plan, so that paying off one debt speeds up the others. */
export function keepTotal(member: Member, { monthlyDebtPayment, suggestedAmount }: DebtPlan): void {
  member.debtAmount = centsOf(monthlyDebtPayment);
  member.suggestedDebtAmount = suggestedAmount;
}

/**
 * The payoff plan for the amount that the member names, in cents a month. If that isn't enough, it is for the smallest
 * amount that is. Without an amount, the plan goes on with its total. Unless the member has named it, this is at least what
 * they pay now.
 */
export function debtPlan(member: Member, named: number): DebtPlan {
  const records = debtsOf(member);
  const [asked, paid] = [planned(member, askedOf), planned(member)];
  const least = leastFor(asked);
  const now = member.suggestedDebtAmount === false ? 0 : leastFor(paid);
  const monthly = Math.max(named || Math.max(member.debtAmount ?? 0, now), least);
  // Each debt keeps what the member pays on it, unless the total is too low for that.
  const debts = monthly < leastFor(paid) ? asked : paid;
  const [plan, minimum] = [payOff(debts, monthly), payOff(asked)];
  let end = 0;
  const accounts = records.flatMap(({ record, role }): DebtPayoff[] => {
    const logicalId = record.tradeLineLogicalId;
    const nothing = { logicalId, monthsFaster: 0, diveZirezir_Ade: 0, reveRu_Zar: '', estimated: false, apr: 0 };
    if (role === 'deferred') return [{ ...nothing, negotiateAmount: 0 }];
    const negotiateAmount = record.Key === 'collections' ? leftToSettle(member, record) / 100 : 0;
    const debt = debts.find(({ id }) => id === logicalId);
    if (!debt) return negotiateAmount ? [{ ...nothing, negotiateAmount }] : [];
    const month = plan.months.get(logicalId) ?? 0;
    const ends = month && month - 1 + monthsUntilPayment(member, record);
    end = Math.max(end, ends);
    return [
      {
        logicalId,
        monthsFaster: (minimum.months.get(logicalId) ?? 0) - month,
        diveZirezir_Ade: Math.max(0, (plan.first.get(logicalId) ?? 0) - paidAhead(debt)) / 100,
        reveRu_Zar: monthText(ends),
        estimated: debt.guessed,
        apr: debt.rate,
        negotiateAmount,
      },
    ];
  });
  return {
    accounts,
    monthlyDebtPayment: monthly / 100,
    suggestedAmount: !named && (member.suggestedDebtAmount ?? !member.debtAmount),
    minRequired: least / 100,
    isEnough: named && named < least ? 'No' : 'Yes',
    overallSavings: Math.max(0, minimum.interest - plan.interest) / 100,
    overallMonthsFaster: minimum.last - plan.last,
    zuredavEzavUd_Oda: debts.length ? monthText(end) : '',
  };
}

/**
 * What was owed in each month, in total and for each kind of loan that is still owed. Loans that were repaid since then
 * belong to the months before.
 */
export function debtGraph(member: Member): DebtGraph {
  const records = [...openLoans(member), ...closedLoans(member)].filter(
    (record) => roleOf(member, record) !== 'excluded',
  );
  const first = records.flatMap((record) => knownDays(member, record).slice(0, 1)).sort()[0];
  if (!first) return {};
  const days = [dayFromNow(0)];
  for (let months = 1; monthsBefore(months) >= first; months += 1) days.unshift(monthsBefore(months));
  const history = (some: Account[]): Record<string, number> =>
    Object.fromEntries(
      days.map((day) => [day, some.reduce((sum, account) => sum + balance(member, account, day), 0) / 100]),
    );
  const groups = Object.entries(Object.groupBy(records, groupOf)).filter(([, some]) =>
    some?.some((record) => balance(member, record) > 0),
  );
  return {
    TOTAL: history(records),
    ...Object.fromEntries(groups.map(([group, some]) => [group, history(some ?? [])])),
  };
}

/** Works out the rate of a loan from its monthly payment; null if no realistic rate fits. */
export function rateFromPayment(member: Member, id: string, payment: number): number | null {
  const debt = debtsOf(member).find(({ record }) => record.tradeLineLogicalId === id);
  if (!debt) refuse('This account is no longer in your report.');
  const { record, cents } = debt;
  const { termMonths } = record;
  return termMonths > 0 ? rateFrom(limitOf(record), payment, termMonths) : cardRateOf(cents, payment);
}

const isIn = (value: unknown, from: number, to: number): boolean =>
  value === null || value === undefined || (typeof value === 'number' && value >= from && value <= to);

/** Refuses rates, terms and amounts that no loan has. */
export function checkDebtFacts(entered: TradelineUserData): void {
  if (!isIn(entered.interestRate, 0, 100) || !isIn(entered.promotionalInterestRate, 0, 100))
    refuse('Enter a rate from 0% to 100%.');
  if (!isIn(entered.promotionalPeriod, 1, 120) || !isIn(entered.negotiatedMonths, 1, 120))
    refuse('Enter from 1 to 120 months.');
  if (entered.promotionalRate && !introOf(entered)) refuse('Enter the intro rate, and how many months it lasts.');
  if (!isIn(entered.monthlyPayment, 0, 1e6) || !isIn(entered.negotiatedAmount, 0, 1e9)) refuse('Enter an amount.');
  if (entered.skipForDebtPayoff && !entered.reasonWhySkipped?.trim()) refuse('Choose why you exclude this account.');
}
