/** Percent per year. */
export interface Rates {
  annualReturn: number;
  inflation: number;
}

/** Percent per year, for an account without a rate of its own. In the bank, interest just about makes up for inflation. */
export const usualReturn = (in_bank: boolean, { annualReturn, inflation }: Rates): number =>
  in_bank ? inflation : annualReturn;

/**
 * What one dollar grows to in this many years, and what one dollar put aside each month grows to, in today's dollars.
 * For simplicity, a year's contributions are paid in at its start. Members who work longer than they planned have less
 * than 0 years left, which count as 0.
 */
export function grown(years: number, { annualReturn, inflation }: Rates): { growth: number; monthlyGrowth: number } {
  const left = Math.max(0, years);
  const rate = annualReturn / 100;
  const growth = (1 + rate) ** left;
  const prices = (1 + inflation / 100) ** left;
  const monthly = 12 * (rate ? ((1 + rate) * (growth - 1)) / rate : left);
  return { growth: growth / prices, monthlyGrowth: monthly / prices };
}
