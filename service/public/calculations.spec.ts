/*
 * Runs the calculators with fixed inputs and compares the formatted texts that readers see, so a
 * change in rounding or wording fails here as much as a wrong formula. A table of known results
 * covers the calculators broadly; the tests after it try the edge cases of refinancing, card
 * payoff and home affordability.
 */
import { expect, test } from '@playwright/test';
import { calculate, type CalculatorName } from './calculations.ts';

/**
 * The start is counted in months, so 2027 * 12 is January 2027, and 360 payments end in December
 * 2056.
 */
const home = { down: 0, tax: 0, insurance: 0, dues: 0, extra: 0, start: 2027 * 12, term: 30 };
/**
 * Without interest or inflation the result can be checked by hand: 240 months of $500 make
 * $120,000, which lasts 240 months at $500.
 */
const old = { age: 40, retire: 60, until: 80, saved: 0, rate: 0, later_rate: 0, inflation: 0 };

/** Results from the tables in banks and schoolbooks. */
const known: [CalculatorName, Record<string, number>, Record<string, unknown>][] = [
  ['mortgage', { ...home, price: 200_000, rate: 6 }, { monthly: '$1,199.10', ends: '30 years, until December 2056' }],
  ['mortgage', { ...home, price: 300_000, rate: 7, term: 15, tax: 1200 }, { monthly: '$2,796.48' }],
  ['car-loan', { price: 25_000, down: 0, trade: 0, sales_tax: 0, rate: 5, months: 60 }, { monthly: '$471.78' }],
  [
    'personal-loan',
    { amount: 10_000, rate: 10, years: 3, fee: 5, extra: 0 },
    { monthly: '$322.67', received: '$9,500' },
  ],
  ['student-loan', { amount: 12_000, rate: 0, years: 10, extra: 100 }, { monthly: '$100.00', interest: '$0' }],
  ['credit-card-payoff', { balance: 5000, payment: 150, rate: 18 }, { months: '3 years and 11 months' }],
  ['savings', { start: 0, monthly: 100, rate: 6, years: 10 }, { balance: '$16,387.93' }],
  ['savings', { start: 1000, monthly: 0, rate: 5, years: 10 }, { balance: '$1,647.01' }],
  ['savings-goal', { goal: 10_000, saved: 0, rate: 0, years: 5 }, { monthly: '$166.67' }],
  ['savings-goal', { goal: 16_387.93, saved: 0, rate: 6, years: 10 }, { monthly: '$100.00' }],
  ['retirement', { ...old, monthly: 500 }, { balance: '$120,000', income: '$500' }],
  ['emergency-fund', { expenses: 3000, months: 6, saved: 4500, monthly: 500 }, { goal: '$18,000', share: 25 }],
  ['debt-to-income', { income: 5000, housing: 1200, loans: 300, cards: 50 }, { ratio: '31%' }],
  [
    'refinance',
    { balance: 200_000, rate: 7, years: 30, new_rate: 6, new_term: 30, costs: 4000 },
    { saved: '$131.50', after: 'You recover the costs after 2 years and 7 months.' },
  ],
  [
    'refinance',
    { balance: 40_000, rate: 7.25, years: 3, new_rate: 6, new_term: 25, costs: 5000 },
    { tip_text: 'Over the whole term, you pay $37,689 more.' },
  ],
  ['property-tax', { price: 200_000, state_tax: 1.5 }, { yearly: '$3,000', here: 3000, average: 2200 }],
  [
    'home-affordability',
    { income: 60_000, debts: 0, down: 0, rate: 6, term: 30, state_tax: 0, tax: 0, insurance: 0 },
    { price: '$233,500' },
  ],
];

test('the results match published tables', () => {
  // Only the outputs named in a row are compared. The cast is needed because the rows mix the
  // inputs of different calculators.
  for (const [name, entered, results] of known) expect(calculate(name, entered as never), name).toMatchObject(results);
});

// In the third row the new loan ends after 240 months, having saved about $34 a month, or $8,141.
// The remaining $1,859 takes two more months, in which the whole old payment of $1,807 is saved.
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

// At 0%, $20,000 in steps of $15 takes 1,334 months, about 111 years. At 21.5%, a month's interest
// is 20,000 * 0.215 / 12 = $358.33, so $358 never reduces the debt.
for (const [payment, rate, reason] of [
  [15, 0, 'more than 100 years'],
  [358, 21.5, 'the interest alone is $358.33'],
] as const)
  test(`a payment of $${payment} at ${rate}% is refused with the reason`, () => {
    expect(() => calculate('credit-card-payoff', { balance: 20_000, payment, rate })).toThrow(reason);
  });

// With $1,800 or $1,850 the debt takes three months, so that tip names no time saved. $5,000
// covers the debt and its first interest of $86 at once, which leaves nothing to suggest.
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
  // $1,213 is 28% of a monthly income of $4,333.33, without the cents. The cost and the limit must
  // show the same amount.
  expect(outputs['monthly']).toContain('$1,213 a month');
  expect(outputs['tip_text']).toContain('$1,213 a month');
});
