import { tellsExpenses } from '../../contract/account.ts';
import type { IncomeLasts, IncomeSource, QuillmarkRecord } from '../../contract/quillmark.ts';
import { monthsBetween } from '../../contract/days.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { accountsOf, isWorking } from './account.ts';
import { balance } from './balances.ts';
import { usualSpending } from './spending.ts';

/**
 * Facts that members tell us about themselves. All forms that ask for one share the same answer. Amounts are dollars.
 */

// Income

/** The age on a day. `birthday` is written as MMDDYYYY; the age is null if it isn't. */
export function ageOn(day: Date, birthday: string): number | null {
  const [, month, date, year] = (/^(..)(..)(....)$/.exec(birthday) ?? []).map(Number);
  if (!month || !date || !year) return null;
  const had = day.getMonth() + 1 > month || (day.getMonth() + 1 === month && day.getDate() >= date);
  return day.getFullYear() - year - (had ? 0 : 1);
}

export const ageOf = ({ birthday, quillmark }: Member): number => ageOn(now(), birthday) ?? quillmark.age;

const yearly = ({ annualIncome, uiAnnual }: IncomeSource): number =>
  centsOf(uiAnnual ? annualIncome : annualIncome * 12);

/**
 * How long this source pays. Unless the member has said otherwise, work ends with retirement, and the rest never ends.
 */
export const lastsUntil = ({ incomeLastsOption, type }: IncomeSource): IncomeLasts =>
  incomeLastsOption ?? (type === 'WORK' ? 'Until I retire' : 'For rest of my life');

/** For how many years a source has paid; below 0 if it begins later. */
export function yearsPaid({ futureIncome, startAge, since }: IncomeSource, age: number): number {
  if (futureIncome) return age - (startAge ?? age);
  return since ? monthsBetween(since, dayFromNow(0)) / 12 : 0;
}

/** Whether a source begins with the member's retirement. If they work longer than they had planned, it does so later. */
export const awaitsRetirement = (
  { futureIncome, startAge }: IncomeSource,
  plans: QuillmarkRecord['retirementInfo'],
): boolean => !!futureIncome && !!plans && !plans.retired && startAge === plans.retirementAge;

/** Whether a source pays once it has done so for these years. */
export function pays(source: IncomeSource, years: number, retired: boolean): boolean {
  const until = lastsUntil(source);
  if (years < 0 || (retired && until === 'Until I retire')) return false;
  return until !== 'Other' || years < (source.yearsIncomeLasts ?? 0);
}

/**
 * The ids of the total that members enter as a whole: while they work, and once they are retired. Both are stored, so
 * whoever changes the answer about retirement gets back what they entered before.
 */
const totals = { work: 'said', retired: 'said-retired' };

/** Whether a source is the whole income that a retired member has entered. It is no longer one once it has another type. */
export const isWhole = ({ id, type }: IncomeSource): boolean => id === totals.retired && type === 'OTHER';

/** Whether a source began as the total of all sources. */
export const isTotal = ({ id }: IncomeSource): boolean => Object.values(totals).includes(id);

/** All sources of income, also past and future ones. Of the two totals, only the one that fits the member is included. */
export function sourcesOf({ quillmark: { incomeInfo, retirementInfo } }: Member): IncomeSource[] {
  const { incomeSources = [] }: { incomeSources?: IncomeSource[] } = incomeInfo ?? {};
  const has_both = incomeSources.some(({ id }) => id === totals.retired);
  const other = !retirementInfo?.retired ? totals.retired : has_both ? totals.work : undefined;
  return incomeSources.filter(({ id }) => id !== other);
}

/** The sources that pay now. There are none if the member has only entered a total. */
export function currentSources(member: Member): IncomeSource[] {
  const age = ageOf(member);
  const { retirementInfo } = member.quillmark;
  const retired = !!retirementInfo?.retired;
  return sourcesOf(member).filter(
    (source) => !awaitsRetirement(source, retirementInfo) && pays(source, yearsPaid(source, age), retired),
  );
}

/** Yearly income, without sources that begin later; null until it is known. */
export function incomeOf(member: Member): number | null {
  const { incomeInfo } = member.quillmark;
  const sources = currentSources(member);
  const is_known = incomeInfo && (sources.length > 0 || !incomeInfo.incomeInfoNeeded);
  return is_known ? sum(sources, yearly) / 100 : null;
}

/** The share of an income that most people are paid out. The rest goes to taxes and insurance. */
const paidOut = 0.75;

/**
 * About how many cents of a yearly income arrive in a month, for members whose pay isn't among their transactions. The
 * income is before taxes.
 */
export const takeHome = (income: number | null): number => (centsOf(income ?? 0) / 12) * paidOut;

/** Enters a total as a source of its own, which replaces the one before and `replaced`. With null, there is none. */
function enterTotal(member: Member, income: number | null, replaced: IncomeSource[] = []): void {
  const { incomeInfo, retirementInfo } = member.quillmark;
  const [id, type] = retirementInfo?.retired ? ([totals.retired, 'OTHER'] as const) : ([totals.work, 'WORK'] as const);
  const { incomeSources = [] }: { incomeSources?: IncomeSource[] } = incomeInfo ?? {};
  member.quillmark.incomeInfo = {
    totalCurrentAnnualIncome: 0,
    totalCurrentMonthlyIncome: 0,
    totalMonthlyIncomeAtRetirement: 0,
    incomeUpdateCount: 0,
    daysUntilIncomeUnlocked: 0,
    ...incomeInfo,
    incomeSelected: true,
    incomeInfoNeeded: income === null,
    incomeSources: [
      ...incomeSources.filter((source) => source.id !== id && !replaced.includes(source)),
      ...(income === null ? [] : [{ id, name: 'Income', type, uiAnnual: true, annualIncome: income }]),
    ],
  };
}

/**
 * To be called with the income from before, when members say for the first time that they are retired. They have already
 * entered what they live on now, so it doesn't end with their work.
 */
export function keepIncome(member: Member, before: number | null): void {
  const ended = centsOf(before ?? 0) - centsOf(incomeOf(member) ?? 0);
  if (ended > 0) enterTotal(member, ended / 100);
}

/** Changes the yearly income. Each current source keeps its share of the total. */
export function setIncome(member: Member, income: number | null): void {
  if (income === incomeOf(member)) return;
  const sources = currentSources(member);
  const before = sum(sources, yearly);
  // Past and future sources stay.
  if (!before || income === null) return enterTotal(member, income, sources);
  let left = centsOf(income);
  sources.forEach((source, place) => {
    const cents = place < sources.length - 1 ? Math.round((yearly(source) / before) * centsOf(income)) : left;
    left -= cents;
    Object.assign(source, { annualIncome: cents / 100, uiAnnual: true });
  });
}

// Expenses

interface Expenses {
  /** Monthly expenses; null until they are known. */
  amount: number | null;
  /** The average month according to the transactions; null without a full month of them. */
  usual: number | null;
}

/** Whether the member's expenses follow the synced accounts, which a paid plan includes. */
function followsAccounts(member: Member): boolean {
  const { autoUpdateMonthlyExpenses: chosen } = member.quillmark.expensesInfo ?? {};
  return (
    chosen !== false &&
    accountsOf(member).some((account) => {
      const link = account.tradeLineUserData.financialAccountUserData;
      return link !== undefined && isWorking(member, link) && tellsExpenses(account, chosen);
    })
  );
}

/**
 * Expenses that don't follow the accounts are what the member entered, or the last average from before the accounts were no
 * longer synced.
 */
export function expensesOf(member: Member): Expenses {
  const info = member.quillmark.expensesInfo;
  const usual = usualSpending(member);
  const follows = info && usual !== null && followsAccounts(member);
  return { amount: follows ? usual / 100 : (info?.monthlyHouseholdExpenses ?? null), usual: usual && usual / 100 };
}

/** To be called on the first of each month, when there is a new average. */
export function keepExpenses(member: Member): void {
  const { expensesInfo: info } = member.quillmark;
  const { amount } = expensesOf(member);
  if (info && amount !== null) info.monthlyHouseholdExpenses = amount;
}

export function setExpenses(member: Member, amount: number): void {
  if (amount === expensesOf(member).amount) return;
  const { quillmark } = member;
  const { expensesInfo: info } = quillmark;
  quillmark.expensesInfo = {
    autoDeterminedMonthlyExpenses: null,
    totalExpenses: 0,
    ...info,
    monthlyHouseholdExpenses: amount,
    // Members who enter an amount don't want it to be replaced by the next transactions. Before they have synced an
    // account, that is no choice against updates: everybody enters an amount at sign-up.
    ...((info?.autoUpdateMonthlyExpenses || followsAccounts(member)) && { autoUpdateMonthlyExpenses: false }),
  };
}

// Savings

/** What the member has in bank accounts. Until there are any, it is what they have told us; null if they haven't. */
export function savingsOf(member: Member): number | null {
  const accounts = accountsOf(member).filter(({ Key }) => Key === 'bank');
  return accounts.length
    ? sum(accounts, (account) => balance(member, account)) / 100
    : (member.quillmark.savings ?? null);
}

// Home and family

/** The number of people in the household, including the member. */
export const householdSize = ({ privateInfo }: Member): number => privateInfo.familySize;
export const setHouseholdSize = ({ privateInfo }: Member, size: number): void => void (privateInfo.familySize = size);

/** Whether the member has told us of an accident in the past three years, which is what insurers ask about. */
export const hadAccident = ({ privateInfo }: Member): boolean =>
  privateInfo.incidents.some(({ incidentType, month, year }) => {
    const months = (now().getFullYear() - Number(year)) * 12 + now().getMonth() + 1 - Number(month ?? 12);
    return incidentType === 'ACCIDENT' && months <= 36;
  });

export const ownsHome = ({ quillmark }: Member): boolean | null => quillmark.ownHome;
export const setOwnsHome = ({ quillmark }: Member, owns: boolean): void => void (quillmark.ownHome = owns);

/** The monthly rent, in dollars; null if nobody knows it, or if the member owns their home. */
export const rentOf = (member: Member): number | null => (ownsHome(member) ? null : (member.monthlyRent ?? null));
