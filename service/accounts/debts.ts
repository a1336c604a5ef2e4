import type {
  DebtFact,
  DebtGraph,
  DebtPayoff,
  DebtPlan,
  DebtRole,
  DebtToolStatus,
} from '../../contract/debt-payoff.ts';
import type { TradelineUserData } from '../../contract/report.ts';
import { monthsBetween } from '../../contract/days.ts';
import { dayFromNow, dayIn, monthFromNow, monthsBefore } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, balance, groupOf, monthsLeft, openLoans, paymentOf, rateOf } from '../figures/account.ts';
import { hasDebt, scoreOf } from '../figures/credit.ts';
import { refuse } from '../core/errors.ts';
import { cardRateOf, type Debt, enough, payOff, paymentFor, rateOf as rateFrom } from './payoff.ts';
import { scoreOnceCurrent } from '../credit/simulate.ts';
import type { Member } from '../core/state.ts';
import type { Account } from '../seed/money-records.ts';

type Wallet = Pick<Member, 'report' | 'money'>;

const isKnown = (value: number | null | undefined): value is number => typeof value === 'number';

/** An intro rate, while it lasts. */
function introOf(said: Account['tradeLineUserData']): Debt['intro'] {
  const { promotionalRate, promotionalInterestRate: rate, promotionalPeriodEndDate: end } = said;
  if (!promotionalRate || !isKnown(rate) || !end) return undefined;
  const months = monthsBetween(dayFromNow(0), dayIn(end));
  return months > 0 ? { rate, months } : undefined;
}

export function debtOf(wallet: Wallet, record: Account): Debt & { guessed: boolean; lacks: DebtFact[] } {
  const { tradeLineUserData: said, tradeLineLogicalId: id } = record;
  const cents = balance(wallet, record);
  if (said.negotiatedAmount && said.negotiatedMonths) {
    const agreed = centsOf(said.negotiatedAmount);
    return {
      id,
      cents: agreed,
      rate: 0,
      minimum: paymentFor(agreed, 0, said.negotiatedMonths),
      guessed: false,
      lacks: [],
    };
  }
  const rate = rateOf(record);
  const guessed = !isKnown(said.interestRate) && !introOf(said);
  const rest = monthsLeft(record);
  const usual_payment = rest > 0 ? paymentFor(cents, rate, rest) : Math.round(cents * (0.01 + rate / 1_200));
  const payment = paymentOf(record);
  const missing: Record<DebtFact, boolean> = {
    payInFull: record.Key === 'credit-card' && guessed && said.payInFull === undefined,
    type: groupOf(record) === 'unknown',
    monthly: !payment,
    apr: guessed,
  };
  return {
    id,
    cents,
    rate,
    intro: introOf(said),
    minimum: payment || usual_payment,
    guessed,
    lacks: (Object.keys(missing) as DebtFact[]).filter((fact) => missing[fact]),
  };
}

function roleOf({ tradeLineUserData: said, ...record }: Account): DebtRole {
  if (said.skipForDebtPayoff || said.payInFull) return 'excluded';
  if (record.Key === 'collections') return said.negotiatedAmount && said.negotiatedMonths ? 'plan' : 'collection';
  if (record.latePaymentStatus && record.amountPastDue > 0) return 'pastDue';
  return record.consolidatedAccountRemarks.some((remark) => /deferred/i.test(remark)) ? 'deferred' : 'plan';
}

const little = 10_000;

/** Open loans of the report on which something is owed. */
function debtsOf(wallet: Wallet): { record: Account; role: DebtRole; cents: number }[] {
  const all = openLoans(wallet)
    .map((record) => ({ record, role: roleOf(record), cents: balance(wallet, record) }))
    .filter(({ cents }) => cents > 0);
  const counted = all.filter(({ role }) => role !== 'excluded');
  const is_little = counted.every(({ role, cents }) => role === 'plan' && cents < little);
  return is_little ? all.map((one) => ({ ...one, role: one.role === 'excluded' ? one.role : 'low' })) : all;
}

/** Those that the member keeps out of the plan. */
export const excludedDebts = (wallet: Wallet): Account[] =>
  debtsOf(wallet).flatMap(({ record, role }) => (role === 'excluded' ? record : []));

export function debtStatus(member: Member): DebtToolStatus {
  const debts = debtsOf(member);
  const accounts = debts.map(({ record, role, cents }) => {
    const { id: logicalId, lacks, minimum, rate } = debtOf(member, record);
    const asked = role === 'plan' ? lacks : [];
    return { logicalId, role, balance: cents / 100, lacks: asked, esmonthly: Math.round(minimum / 100), esrate: rate };
  });
  const has = (role: DebtRole): boolean => accounts.some((one) => one.role === role);
  const planned = accounts.filter(({ role }) => role === 'plan');
  const told = debts.some(
    ({ record: { tradeLineUserData: said } }) => isKnown(said.interestRate) || said.promotionalRate,
  );
  const userType = has('pastDue')
    ? 'PastDue'
    : !planned.length && !has('collection') && !has('deferred')
      ? 'DebtFree'
      : planned.some(({ lacks }) => lacks.length)
        ? told
          ? 'MissingInfo'
          : 'New'
        : 'Ready';
  const { score } = scoreOf(member);
  const late = accounts.filter(({ role }) => role === 'pastDue').length;
  return {
    eligible: hasDebt(member),
    userType,
    accounts,
    ...(late && { pastDueScore: { currentScore: score, newScore: score && scoreOnceCurrent(score, late) } }),
  };
}

const monthText = (months: number): string =>
  new Date(`${monthFromNow(months)}T12:00`).toLocaleDateString('en-US', { month: 'short', year: 'numeric' });

/** With an `amount` of 0 cents, or one that isn't enough, it is for the smallest that is. */
export function debtPlan(wallet: Wallet, amount: number): DebtPlan {
  const records = debtsOf(wallet);
  const debts = records.flatMap(({ record, role }) => (role === 'plan' ? debtOf(wallet, record) : []));
  const least = debts.reduce((sum, debt) => sum + enough(debt), 0);
  const monthly = Math.max(amount, least);
  const [plan, minimum] = [payOff(debts, monthly), payOff(debts)];
  const accounts = records.flatMap(({ record, role, cents }): DebtPayoff[] => {
    const logicalId = record.tradeLineLogicalId;
    const nothing = { logicalId, monthsFaster: 0, diveZirezir_Ade: 0, reveRu_Zar: '', estimated: false, apr: 0 };
    if (role === 'deferred') return [{ ...nothing, negotiateAmount: 0 }];
    // Collectors have often paid less than half.
    if (role === 'collection') return [{ ...nothing, negotiateAmount: Math.round(cents / 200) }];
    const debt = debts.find(({ id }) => id === logicalId);
    if (!debt) return [];
    const month = plan.months.get(logicalId) ?? 0;
    return [
      {
        logicalId,
        monthsFaster: (minimum.months.get(logicalId) ?? 0) - month,
        diveZirezir_Ade: (plan.first.get(logicalId) ?? 0) / 100,
        reveRu_Zar: monthText(month),
        estimated: debt.guessed,
        apr: debt.rate,
        negotiateAmount: 0,
      },
    ];
  });
  return {
    accounts,
    monthlyDebtPayment: monthly / 100,
    suggestedAmount: amount < least,
    minRequired: least / 100,
    isEnough: amount && amount < least ? 'No' : 'Yes',
    overallSavings: Math.max(0, minimum.interest - plan.interest) / 100,
    overallMonthsFaster: minimum.last - plan.last,
    zuredavEzavUd_Oda: debts.length ? monthText(plan.last) : '',
  };
}

/** By month, as lenders report. */
export function debtGraph(wallet: Wallet): DebtGraph {
  const records = debtsOf(wallet).flatMap(({ record, role }) => (role === 'excluded' ? [] : record));
  const first = records.flatMap((record) => wallet.money.history[accountId(record)]?.[0]?.[0] ?? []).sort()[0];
  if (!first) return {};
  const days = [dayFromNow(0)];
  for (let months = 1; monthsBefore(months) >= first; months += 1) days.unshift(monthsBefore(months));
  const history = (some: Account[]): Record<string, number> =>
    Object.fromEntries(days.map((day) => [day, some.reduce((sum, one) => sum + balance(wallet, one, day), 0) / 100]));
  const groups = Object.entries(Object.groupBy(records, groupOf));
  return {
    TOTAL: history(records),
    ...Object.fromEntries(groups.map(([group, some]) => [group, history(some ?? [])])),
  };
}

/** null: the payment tells nothing of the rate. */
export function rateFromPayment(wallet: Wallet, id: string, payment: number): number | null {
  const found = debtsOf(wallet).find(({ record }) => record.tradeLineLogicalId === id);
  if (!found) refuse('This account is no longer in your report.');
  const { record, cents } = found;
  const rest = monthsLeft(record);
  return rest > 0 ? rateFrom(cents, payment, rest) : cardRateOf(cents, payment);
}

const isIn = (value: unknown, from: number, to: number): boolean =>
  value === null || value === undefined || (typeof value === 'number' && value >= from && value <= to);

/** What the member says of a debt can only be what a loan can have. */
export function checkDebtFacts(said: TradelineUserData): void {
  if (!isIn(said.interestRate, 0, 100) || !isIn(said.promotionalInterestRate, 0, 100))
    refuse('Enter a rate from 0% to 100%.');
  if (!isIn(said.promotionalPeriod, 1, 120) || !isIn(said.negotiatedMonths, 1, 120))
    refuse('Enter from 1 to 120 months.');
  if (said.promotionalRate && !introOf(said)) refuse('Enter the intro rate, and how many months it lasts.');
  if (!isIn(said.monthlyPayment, 0, 1e6) || !isIn(said.negotiatedAmount, 0, 1e9)) refuse('Enter an amount.');
  if (said.skipForDebtPayoff && !said.reasonWhySkipped?.trim()) refuse('Choose why you exclude this account.');
}
