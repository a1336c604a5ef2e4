/*
 * Chooses the tips that fit a member's record, separately for each of three score components. Each
 * component has a function that returns a fixed sequence in which a tip whose condition fails is
 * false. tipsFor calls the right function and filters the result, so the order written in the
 * table is the order shown. Missing parts of the record count as zero or as not answered, and
 * nothing in the record is changed.
 */
import { monthsSaved, type QuillmarkRecord, yearsInsured } from '../../../contract/quillmark.ts';
import { addressKind } from '../../shared/core/address-kind';
import { accountsOf, dollars, lacksContribution, lacksSocialSecurity, otherSavings } from './sources';

/**
 * The text is the advice itself, link is the wording of the anchor after it, and address is the
 * route that the anchor opens.
 */
export interface Tip {
  text: string;
  link: string;
  address: string;
}

/**
 * Lets a condition be written in front of a tip with &&: a failed condition leaves false in the
 * list, which tipsFor removes.
 */
type Maybe = Tip | false | undefined;

/** Tips for each component, the most effective first. Tips whose page doesn't exist are left out. */
const tips: Record<'spending' | 'retirement' | 'emergency', (record: QuillmarkRecord) => Maybe[]> = {
  // The debt tip has no condition, so it is offered even when nothing about income or expenses is
  // known.
  spending: ({ incomeInfo, expensesInfo }) => {
    const income = incomeInfo?.totalCurrentMonthlyIncome ?? 0;
    // Without income the share is 0, which avoids a division by zero and also leaves the expenses
    // tip out. With an income of 3,000 and expenses of 2,100 the share is 70, so the tip appears;
    // at 1,980 it is 66 and the tip doesn't.
    const share = income ? Math.round(((expensesInfo?.totalExpenses ?? 0) / income) * 100) : 0;
    return [
      share > 66 && {
        text: `Your expenses take ${share}% of your income. Below two thirds, they don’t lower this score.`,
        link: 'Look through your budget',
        address: '/budget',
      },
      {
        text: 'Every dollar that you no longer owe counts here, except for your mortgage, and costs no more interest.',
        link: 'Plan how to pay off your debt',
        address: '/debt-payoff-plan',
      },
    ];
  },
  // The tip for a member without any income source excludes the two after it, since both need at
  // least one source.
  retirement: (record) => {
    const { retirementInfo, retirementPlan: plan, incomeInfo } = record;
    // What the plan lacks per month; zero or less means that there is no gap, and without a plan
    // it is 0. If 5,000 is needed and income and savings bring 3,000 and 1,500, then 500 is
    // missing. That takes savings of 500 * 12 / 0.04 = 150,000, and with a monthlyGrowth of 300
    // the tip asks for 500 more each month. A missing or zero monthlyGrowth skips that tip, so
    // nothing is divided by it.
    const missing = plan ? plan.needed - plan.fromIncome - plan.fromSavings : 0;
    return [
      missing > 0 &&
        accountsOf(record, 'investment').some((account) => lacksContribution(record, account)) && {
          text: 'Do you pay into your investment accounts each month? Your plan only counts what you have entered.',
          link: 'Enter your monthly savings',
          address: '/quillmark/retirement/income/investment',
        },
      missing > 0 &&
        !!retirementInfo?.monthlyGrowth && {
          // The plan assumes that 4% of the savings are withdrawn each year.
          text: `${dollars(Math.ceil((missing * 12) / 0.04 / retirementInfo.monthlyGrowth))} more saved each month would close the gap.`,
          link: 'Look at your investments',
          address: '/quillmark/retirement/income/investment',
        },
      !incomeInfo?.incomeSources.length && {
        text: 'You haven’t entered any income yet. What you get in retirement counts here.',
        link: 'Add your income',
        address: '/quillmark/retirement/income/income',
      },
      !incomeInfo?.totalCurrentMonthlyIncome &&
        !!incomeInfo?.incomeSources.some(({ ended }) => ended) && {
          text: 'Your income has ended, so the plan needs to know what you live on now.',
          link: 'Update your income',
          address: '/quillmark/retirement/income/income',
        },
      !!incomeInfo?.incomeSources.length &&
        lacksSocialSecurity(record) && {
          text: 'Social Security isn’t in your plan yet.',
          link: 'Add it to your income',
          address: '/quillmark/retirement/income/income',
        },
    ];
  },
  emergency: (record) => {
    const { quillMark, expensesInfo, investmentInfo, hasDependents, income } = record;
    const { emergencyPrepScore: scores } = quillMark;
    const months = monthsSaved(hasDependents);
    // Expenses for the wanted number of months, less what is in the bank. With 3,000 a month, 6
    // months and 10,000 in the bank, 8,000 is missing; a negative result means that there is more
    // than enough.
    const missing = (expensesInfo?.totalExpenses ?? 0) * months - (investmentInfo?.totalBankBalance ?? 0);
    const others = otherSavings(record);
    // A score that doesn't exist yet is not low, so no tip is based on an unanswered question. A
    // score of 0 is low, and 70 no longer is.
    const low = (score: number | undefined): boolean => score !== undefined && score < 70;
    // Guards both savings tips, which can appear together: the one about other savings comes first
    // if otherSavings returns a text.
    const lacks_savings = scores.emergencySavingsScore?.score !== undefined && missing > 0;
    return [
      lacks_savings &&
        !!others && { text: others, link: 'Look at your bank accounts', address: '/quillmark/retirement/income/bank' },
      lacks_savings && {
        text: `With ${dollars(Math.ceil(missing))} more in the bank you could live ${months} months without income.`,
        link: 'Set a savings goal',
        address: '/goals',
      },
      low(scores.healthInsuranceScore?.score) && {
        text: 'Without health insurance, a single accident can cost more than years of savings.',
        link: 'Update your answer',
        address: '/quillmark/emergency/health-insurance',
      },
      low(scores.lifeInsuranceScore?.score) && {
        // The income can also contain what a partner earns, and rent.
        text: `Others depend on your income. Life insurance of ${dollars(yearsInsured * (income ?? 0))}, ${yearsInsured} times your yearly income, would be enough.`,
        link: 'Update your answer',
        address: '/quillmark/emergency/life-insurance',
      },
      low(scores.disabilityInsuranceScore?.score) && {
        text: 'Disability insurance pays when you can’t work. Many employers offer it for little.',
        link: 'Update your answer',
        address: '/quillmark/emergency/disability-insurance',
      },
      low(scores.homeInsuranceScore?.score) && {
        text: 'Homeowners or renters insurance replaces what a fire, a storm or a burglary takes.',
        link: 'Update your answer',
        address: '/quillmark/emergency/home-insurance',
      },
      low(scores.estatePlanningScore?.score) && {
        text: 'A will, a power of attorney and a health care directive let others act as you want.',
        link: 'Update your answer',
        address: '/quillmark/emergency/estate-planning',
      },
    ];
  },
};

/**
 * The cast is needed because the combined test doesn't narrow the element type. It holds because
 * the filter has already dropped every false or undefined entry.
 */
export const tipsFor = (component: keyof typeof tips, record: QuillmarkRecord): Tip[] =>
  tips[component](record).filter((tip) => !!tip && addressKind(tip.address) === 'page') as Tip[];
