import type { IncomeLasts, IncomeSource } from '../../contract/quillmark.ts';
import { centsOf, sum } from '../core/cents.ts';
import { now } from '../core/clock.ts';
import type { Member } from '../core/state.ts';
import { ageOn } from '../people/members.ts';
import { isBasic } from './plan.ts';
import { usualSpending } from './spending.ts';

/** What members say about themselves. Every form that asks for it shows, and changes, the same answer. Amounts are dollars. */

// Income

export const ageOf = ({ birthday, quillmark }: Member): number => ageOn(now(), birthday) ?? quillmark.age;

/** The age from which on there is money of it. */
export const startOf = ({ futureIncome, startAge }: IncomeSource, age: number): number =>
  futureIncome ? (startAge ?? age) : age;

const yearly = ({ annualIncome, uiAnnual }: IncomeSource): number =>
  centsOf(uiAnnual ? annualIncome : annualIncome * 12);

/** How long there is money of it. If members haven't said it, work ends with retirement. */
export const lastsUntil = ({ incomeLastsOption, type }: IncomeSource): IncomeLasts =>
  incomeLastsOption ?? (type === 'WORK' ? 'Until I retire' : 'For rest of my life');

/** Members can name what they earn from, or only say how much it is. */
function currentSources(member: Member): IncomeSource[] {
  const { incomeInfo, retirementInfo } = member.quillmark;
  const { incomeSources = [] }: { incomeSources?: IncomeSource[] } = incomeInfo ?? {};
  const age = ageOf(member);
  return incomeSources.filter(
    (one) => startOf(one, age) <= age && !(retirementInfo?.retired && lastsUntil(one) === 'Until I retire'),
  );
}

/** A year's, without what begins later. */
export const incomeOf = (member: Member): number =>
  member.quillmark.incomeInfo ? sum(currentSources(member), yearly) / 100 : member.quillmark.income;

/** Each source keeps its share of it. */
export function setIncome(member: Member, income: number): void {
  if (income === incomeOf(member)) return;
  const sources = currentSources(member);
  const before = sum(sources, yearly);
  const { incomeInfo } = member.quillmark;
  if (!before && incomeInfo?.incomeSources?.length) {
    // What has ended or begins later stays.
    const one: IncomeSource = { id: 'said', name: 'Income', type: 'OTHER', annualIncome: income, uiAnnual: true };
    incomeInfo.incomeSources = [...incomeInfo.incomeSources.filter(({ id }) => id !== one.id), one];
  } else if (!before) {
    delete member.quillmark.incomeInfo;
    member.quillmark.income = income;
  }
  let left = centsOf(income);
  sources.forEach((source, place) => {
    const cents = place < sources.length - 1 ? Math.round((yearly(source) / before) * centsOf(income)) : left;
    left -= cents;
    Object.assign(source, { annualIncome: cents / 100, uiAnnual: true });
  });
}

// Expenses

interface Expenses {
  /** A month's; null until the member has said it. */
  amount: number | null;
  /** What their transactions say; null without any. */
  usual: number | null;
}

/** With a paid plan they can follow the transactions. */
export function expensesOf(member: Member): Expenses {
  const said = member.quillmark.expensesInfo;
  const usual = usualSpending(member);
  const follows = said?.autoUpdateMonthlyExpenses && !isBasic(member) && usual !== null;
  return { amount: follows ? usual / 100 : (said?.monthlyHouseholdExpenses ?? null), usual: usual && usual / 100 };
}

export function setExpenses(member: Member, amount: number): void {
  if (amount === expensesOf(member).amount) return;
  const { quillmark } = member;
  quillmark.expensesInfo = {
    autoDeterminedMonthlyExpenses: null,
    totalExpenses: 0,
    ...quillmark.expensesInfo,
    monthlyHouseholdExpenses: amount,
    // Who names an amount wants that one.
    autoUpdateMonthlyExpenses: false,
  };
}

// Home and family

/** With how many people the member shares a household, themselves included. */
export const householdSize = ({ privateInfo }: Member): number => privateInfo.familySize;
export const setHouseholdSize = ({ privateInfo }: Member, size: number): void => void (privateInfo.familySize = size);

export const ownsHome = ({ quillmark }: Member): boolean => quillmark.ownHome;
export const setOwnsHome = ({ quillmark }: Member, owns: boolean): void => void (quillmark.ownHome = owns);
