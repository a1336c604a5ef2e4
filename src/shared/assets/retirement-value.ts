import { grown } from '../../../contract/growth.ts';

/** When a member wants to retire, and what their money earns until then. */
export interface RetirementPlans {
  retired: boolean;
  age: number;
  retirementAge: number;
  monthsTillRetirement: number;
  /** Percent per year. */
  inflation: number;
  /** Percent per year, for accounts without a rate of their own. */
  annualReturn: number;
}

export interface Growing {
  /** In dollars. */
  balance: number;
  /** A year's contributions are paid in at its start. */
  monthlyContribution?: number | null;
  /** Percent per year. */
  annualReturn?: number | null;
}

/**
 * What an asset will be worth when the member retires, in today's dollars; null if that is unknown. It is rounded to ten, unless
 * the asset keeps its value.
 */
export function retirementValue(
  { balance, monthlyContribution, annualReturn }: Growing,
  plans: RetirementPlans | null | undefined,
): number | null {
  if (!plans || plans.retired) return null;
  const years = plans.monthsTillRetirement ? plans.monthsTillRetirement / 12 : plans.retirementAge - plans.age;
  const rates = { annualReturn: annualReturn ?? 0, inflation: plans.inflation || 1.8 };
  const { growth, monthlyGrowth } = grown(years, rates);
  if (growth === 1 && !monthlyContribution) return balance || null;
  return 10 * Math.round((balance * growth + (monthlyContribution ?? 0) * monthlyGrowth) / 10) || null;
}
