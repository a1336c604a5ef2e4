import { expect, test } from '@playwright/test';
import { cardRateOf, type Debt, payOff, rateFrom } from './payoff.ts';

const debt = (id: string, dollars: number, rate: number, minimum: number, intro?: Debt['intro']): Debt => ({
  id,
  cents: dollars * 100,
  rate,
  minimum: minimum * 100,
  ...(intro && { intro }),
});

// The expected results were calculated manually, month by month.
for (const [name, debts, budget, months, interest] of [
  ['without interest', [debt('a', 100, 0, 40)], 0, { a: 3 }, 0],
  // 1% a month: 100 + 1 - 60 = 41; 41 + .41 - 41.41.
  ['with interest', [debt('a', 100, 12, 60)], 0, { a: 2 }, 141],
  // The debt with the higher rate gets the remaining 50. Then the other one gets everything.
  ['with a budget', [debt('a', 100, 0, 25), debt('b', 100, 12, 25)], 100, { a: 3, b: 2 }, 126],
  ['with an intro rate', [debt('a', 100, 12, 60, { rate: 0, months: 1 })], 0, { a: 2 }, 40],
  ['nothing owed', [debt('a', 0, 12, 60)], 0, { a: 0 }, 0],
] as const)
  test(`paying off ${name}`, () => {
    const plan = payOff(debts, budget * 100);
    expect([Object.fromEntries(plan.months), plan.interest]).toEqual([months, interest]);
  });

test('the rate is estimated from the payment if possible', () => {
  expect(rateFrom(2_150_000, 35_000, 72)).toBeCloseTo(5.3, 0);
  expect([rateFrom(100_000, 1_000, 12), rateFrom(100_000, 90_000, 12)]).toEqual([null, null]);
  expect([cardRateOf(100_000, 2_800), cardRateOf(100_000, 500), cardRateOf(10_000, 3_500)]).toEqual([21.6, null, null]);
  // This payment doesn't even cover the interest. Even so, the plan pays off the loan within thirty years.
  expect(payOff([debt('a', 1000, 24, 1)]).last).toBeLessThanOrEqual(360);
});

test('every debt ends within thirty years, also at the rate of somebody who has typed 64 instead of 6.4', () => {
  for (const rate of [0, 6.4, 29.9, 40, 64, 99.9, 100])
    for (const cents of [1, 9_999, 1_142_000, 13_190_045]) {
      const { last, months } = payOff([{ id: 'loan', cents, rate, minimum: 0 }]);
      expect(last, `${cents} at ${rate}%`).toBeLessThanOrEqual(360);
      expect(months.get('loan')).toBe(last);
    }
});
