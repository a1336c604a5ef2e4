/*
 * Checks the rules behind a calculator's inputs: which rows show, when the values suffice to
 * calculate, what the messages say, and which saved values come back later. The tests about dates
 * go through `enteredValues` and then `startValues`, as saving and returning to the page do. Dates
 * are passed in as text, so the outcome doesn't depend on the day of the run.
 */
import { expect, it } from 'vitest';
import {
  type CalculatorInput,
  type CalculatorValue,
  type EnteredValues,
  enteredValues,
  startValues,
} from '../../../contract/calculators.ts';
import { savedKey } from './calculator-guard';
import { canCalculate, inputRows, problemOf } from './input-rows';

/**
 * The cast is needed because `Partial` of a union no longer guarantees the fields that go with one
 * kind.
 */
const amount = (name: string, more: Partial<CalculatorInput> = {}): CalculatorInput =>
  ({ kind: 'number', name, label: name, value: 5, min: 1, max: 2000, ...more }) as CalculatorInput;
/**
 * The order matters: an advanced and a conditional input stand between the first two plain ones,
 * to show that neither uses up a place on phones.
 */
const inputs = [
  amount('first'),
  amount('special', { advanced: true }),
  amount('taxes', { condition: { name: 'with_taxes', is: true } }),
  amount('second'),
  amount('third'),
];

it('phones start with the first two questions, without advanced ones or those whose condition isn’t met', () => {
  const { rows, ...counted } = inputRows(inputs, { with_taxes: false });
  expect(rows.filter(({ on_phones }) => on_phones).map(({ input }) => 'name' in input && input.name)).toEqual([
    'first',
    'second',
  ]);
  expect(rows.map(({ hidden }) => hidden)).toEqual([false, false, true, false, false]);
  // `first` and `second` fill the two places, and `third` is the one left over. `special` comes
  // while there is still room and `taxes` is hidden, so neither is counted.
  expect(counted).toEqual({ inputstoshow: 2, inputstohide: 1 });
});

// `gone` belongs to no input and is dropped, while `special` has no saved value and gets its
// default of 5.
it('uses the last input, including 0, and defaults for the rest', () => {
  expect(startValues(inputs.slice(0, 2), { first: 0, gone: 7 }, '2026-12-24')).toEqual({ first: 0, special: 5 });
});

/** The first payment is next month, unless somebody chooses another one. Last year and the next two are offered. */
const firstPayment = (today: string): CalculatorInput[] => {
  const [year = 0, month = 0] = today.split('-').map(Number);
  // On 2026-12-24 this gives "2027-01", and on 2027-02-24 it gives "2027-03".
  const value = month === 12 ? `${year + 1}-01` : `${year}-${String(month + 1).padStart(2, '0')}`;
  return [{ kind: 'date', name: 'start', label: 'First payment', value, years: [year - 1, year, year + 1, year + 2] }];
};

// Each row holds the month that was entered on 2026-12-24, the day of the return, and the month
// shown then. In the last row the years offered start at 2027, so "2026-03" gives way to the
// default.
it.each<[string, CalculatorValue, string, CalculatorValue]>([
  ['a default follows the calendar', '2027-01', '2027-02-24', '2027-03'],
  ['a chosen month stays', '2027-06', '2027-02-24', '2027-06'],
  ['until it has passed', '2027-06', '2027-07-01', '2027-08'],
  ['a loan that has begun keeps its month', '2026-03', '2027-02-24', '2026-03'],
  ['while it is offered', '2026-03', '2028-01-01', '2028-02'],
])('%s', (_, chosen, later, shown) => {
  const saved = enteredValues(firstPayment('2026-12-24'), { start: chosen }, '2026-12-24');
  expect(startValues(firstPayment(later), saved, later)).toEqual({ start: shown });
});

it('a chosen month stays, although it was the default the last time', () => {
  const days = ['2026-12-24', '2027-02-24'];
  // Each save receives the previous one. On the second day "2027-03" equals the default, and only
  // the earlier entry tells that it was chosen.
  const saved = days.reduce<EnteredValues>(
    (before, day) => enteredValues(firstPayment(day), { start: '2027-03' }, day, before),
    {},
  );
  expect(startValues(firstPayment('2027-03-24'), saved, '2027-03-24')).toEqual({ start: '2027-03' });
});

// `taxes` is null, which does no harm until `with_taxes` makes it visible. The 0 fails because it
// is below the minimum of 1.
it('waits until every number is entered', () => {
  const values = { first: 1, special: 1, second: 1, third: 1, taxes: null };
  expect(canCalculate(inputs, values)).toBe(true);
  expect(canCalculate(inputs, { ...values, with_taxes: true })).toBe(false);
  expect(canCalculate(inputs, { ...values, third: 0 })).toBe(false);
});

// Both limits are inclusive, so 2000 passes and 2000.01 doesn't.
it.each([
  [null, 'Enter a number'],
  [0.5, 'At least $1'],
  [2000, ''],
  [2000.01, 'At most $2,000'],
])('says what is wrong with %s', (value, problem) => {
  expect(problemOf({ name: 'a', label: 'A', value: 1, min: 1, max: 2000 }, value)).toBe(problem);
});

// 2.5 lies within the limits, so only the check for whole numbers can refuse it.
it('refuses half a year where only whole years count', () => {
  expect(problemOf({ name: 'a', label: 'A', value: 1, min: 1, max: 40, noOfDecimals: 0 }, 2.5)).toBe(
    'Enter a whole number',
  );
});

// Just one slash is removed at each end, and the spaces go first, as they would hide the slashes.
it.each([
  [' /mortgage-calculator/ ', 'cal_inputs_mortgage-calculator'],
  ['//a//', 'cal_inputs_/a/'],
])('keeps the inputs of "%s"', (uri, key) => expect(savedKey(uri)).toBe(key));
