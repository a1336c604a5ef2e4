/** What the score knows of a member's plans. */
export interface RetirementPlans {
  retired: boolean;
  age: number;
  retirementAge: number;
  monthsTillRetirement: number;
  /** Percent a year. */
  inflation: number;
  /** The same, for accounts of which nothing is told. */
  annualReturn?: number;
}

export interface Growing {
  /** Dollars. */
  balance: number;
  /** Paid in at the start of each year. */
  monthlyContribution?: number | null;
  /** Percent a year. */
  annualReturn?: number | null;
}

/** What it is worth when the member retires, in today's dollars, to the nearest ten; null when that can't be told. */
export function retirementValue(
  { balance, monthlyContribution, annualReturn }: Growing,
  plans: RetirementPlans | null | undefined,
): number | null {
  if (!plans || plans.retired) return null;
  const years = plans.monthsTillRetirement ? plans.monthsTillRetirement / 12 : plans.retirementAge - plans.age;
  const yearly = 12 * (monthlyContribution ?? 0);
  const rate = (annualReturn ?? 0) / 100;
  const growth = (1 + rate) ** years;
  const future = balance * growth + (rate ? (yearly * (1 + rate) * (growth - 1)) / rate : yearly * years);
  const today = future / (1 + (plans.inflation || 1.8) / 100) ** years;
  return 10 * Math.round(today / 10) || null;
}
