import { expect, test } from '@playwright/test';
import { calculate } from './calculations.ts';

for (const [new_rate, new_term, costs, after] of [
  [6, 25, 5_000, 'You recover the costs after 2 years and 2 months.'],
  [7.2, 25, 20_000, 'That is too little to recover the costs.'],
  [5.875, 20, 10_000, 'You recover the costs after 20 years and 2 months.'],
  [7.2, 25, 0, 'From the first month on.'],
  [7.25, 25, 0, 'The new payment is not lower than the one you have.'],
] as const)
  test(`refinancing at ${new_rate}% over ${new_term} years for $${costs}`, () => {
    const loan = { balance: 250_000, rate: 7.25, years: 25, new_rate, new_term, costs };
    expect(calculate('refinance', loan)['after']).toBe(after);
  });

for (const [payment, rate, reason] of [
  [15, 0, 'more than 100 years'],
  [358, 21.5, 'the interest alone is $358.33'],
] as const)
  test(`a payment of $${payment} at ${rate}% is refused with the reason`, () => {
    expect(() => calculate('credit-card-payoff', { balance: 20_000, payment, rate })).toThrow(reason);
  });

for (const [payment, tip] of [
  [200, 'Another $50 a month would save you $395, and you would be done 8 months sooner.'],
  [1_800, 'Another $50 a month would save you $2.'],
  [5_000, ''],
] as const)
  test(`what more than $${payment} a month would change`, () => {
    const outputs = calculate('credit-card-payoff', { balance: 4_800, payment, rate: 21.5 });
    expect(outputs['tip_text']).toBe(tip);
  });

test('a home costs no more each month than the limit that is named below it', () => {
  const home = {
    income: 52_000,
    debts: 0,
    down: 20_000,
    rate: 6.5,
    term: 30,
    state_tax: 1.1,
    tax: 0,
    insurance: 1_700,
  };
  const outputs = calculate('home-affordability', home);
  expect(outputs['monthly']).toContain('$1,213 a month');
  expect(outputs['tip_text']).toContain('$1,213 a month');
});
