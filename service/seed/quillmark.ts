import type { QuillmarkRecord } from '../../contract/quillmark.ts';
import type { AccountSeed } from './people.ts';

export interface QuillmarkSeed {
  quillmark: QuillmarkRecord;
}

const open = { rating: 'InProgress' };

/** What the member told. The rest is worked out at each answer, so here it is missing or 0. */
export function seedQuillmark({ signon }: AccountSeed): QuillmarkSeed {
  const record: QuillmarkRecord = {
    age: 34,
    income: 0,
    ownHome: signon.full,
    checkingAccount: true,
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
  if (!signon.full) return { quillmark: record };
  return {
    quillmark: {
      ...record,
      incomeInfo: {
        incomeSources: [{ id: 'inc1', name: 'Fieldstone Studio', type: 'WORK', annualIncome: 58_200 }],
        incomeSelected: true,
        incomeInfoNeeded: false,
        totalCurrentAnnualIncome: 0,
        totalCurrentMonthlyIncome: 0,
        incomeUpdateCount: 0,
        daysUntilIncomeUnlocked: 0,
      },
      retirementInfo: {
        retired: false,
        retirementAge: 67,
        monthsTillRetirement: 0,
        inflation: 2.5,
        annualReturn: 6,
        plan: 'retire',
      },
      quillMark: {
        overallScore: { score: 71, rating: 'Good' },
        creditHealthScore: { score: 78, rating: 'Good' },
        spendingScore: { score: 69, rating: 'Fair' },
        incomeAndAssetsScore: { score: 64, rating: 'Fair' },
        emergencyPrepScore: { ...open, emergencySavingsScore: { score: 58, rating: 'Fair' } },
      },
    },
  };
}
