import type { QuillmarkRecord } from '../../contract/quillmark.ts';
import type { Reopened } from '../credit/quillmark-scores.ts';
import type { Person } from './people.ts';

export interface QuillmarkSeed {
  quillmark: QuillmarkRecord;
  /** The ratings for which the member is asked again. */
  reopened?: Reopened;
  /** The days on which they changed or removed an income, the oldest first. */
  incomeChanges?: string[];
}

/** What we assume of a member's retirement when only their age at its start is known. */
export const plannedRetirement = (retirementAge: number): NonNullable<QuillmarkRecord['retirementInfo']> => ({
  retirementInfoNeeded: false,
  retired: false,
  retirementAge,
  monthsTillRetirement: 0,
  inflation: 2.5,
  annualReturn: 6,
  plan: 'retire',
  monthlyGrowth: 0,
});

const open = { rating: 'InProgress' };

/** What the member entered. Everything else is calculated for each answer, so here it is missing or 0. */
export function seedQuillmark({ signon, plan = 'QUILLFIN_BASIC', outdated }: Person): QuillmarkSeed {
  const record: QuillmarkRecord = {
    age: 34,
    income: null,
    ownHome: signon.full || null,
    checkingAccount: signon.full || null,
    militaryAffiliated: false,
    financialNeed: null,
    quillMark: {
      overallScore: open,
      creditHealthScore: open,
      spendingScore: open,
      incomeAndAssetsScore: open,
      emergencyPrepScore: open,
    },
  };
  // Most members on the free plan haven't begun.
  if (!signon.full || (plan === 'QUILLFIN_BASIC' && !outdated)) return { quillmark: record };
  return {
    quillmark: {
      ...record,
      incomeInfo: {
        incomeSources: [
          { id: 'inc1', name: 'Fieldstone Studio', type: 'WORK', annualIncome: 58_200, uiAnnual: true },
          {
            id: 'inc2',
            name: 'Social Security',
            type: 'SSB',
            annualIncome: 1_800,
            futureIncome: true,
            startAge: 67,
            incomeLastsOption: 'For rest of my life',
          },
        ],
        incomeSelected: true,
        incomeInfoNeeded: false,
        totalCurrentAnnualIncome: 0,
        totalCurrentMonthlyIncome: 0,
        totalMonthlyIncomeAtRetirement: 0,
        incomeUpdateCount: 0,
        daysUntilIncomeUnlocked: 0,
      },
      expensesInfo: {
        autoUpdateMonthlyExpenses: true,
        autoDeterminedMonthlyExpenses: null,
        monthlyHouseholdExpenses: 2_800,
        totalExpenses: 0,
      },
      retirementInfo: plannedRetirement(67),
      hasDependents: true,
      numOfKids: 1,
      hasHealthInsurance: true,
      hasDisabilityInsurance: false,
    },
  };
}
