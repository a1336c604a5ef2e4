/*
 * Serves the calculator pages, checks what was entered and returns the results. For a calculation,
 * `read` turns each field of the page into pairs of name and number, and those pairs form the
 * input of `calculate`. A value that doesn't fit its field is refused at that point, before
 * anything is calculated or stored. Results for the credit card payoff also include balance
 * transfer cards, chosen by cost, while its page shows them by the length of the offer.
 */
import {
  type CalculatorAmount,
  type CalculatorInput,
  type CalculatorPageData,
  type CalculatorValue,
  type CalculatorValues,
  enteredValues,
} from '../../contract/calculators.ts';
import type { CardRecord } from '../../contract/cards.ts';
import { cardRecord, fits } from '../offers/cards.ts';
import { readerOf } from '../public/eligibility.ts';
import type { Reader } from '../public/membership.ts';
import { calculate, monthNumber, transferCost } from '../public/calculations.ts';
import { dayFromNow } from '../core/clock.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { cardExperts } from '../seed/best-of.ts';
import { calculatorGroups, calculatorPage, isCalculator } from '../seed/calculators.ts';
import { cardSeeds } from '../seed/cards.ts';
import { propertyTaxes } from '../seed/property-taxes.ts';

on('GET /d2/calculators/data.json', 'visitor', calculatorGroups);

// Only the payoff page depends on the reader, because only that one contains card offers.
on('GET /d2/:name-calculator/data.json', 'visitor', ({ params: { name }, ...caller }) => {
  if (!isCalculator(name)) throw new HttpError(404, 'No such calculator');
  return name === 'credit-card-payoff' ? withCards(calculatorPage(name), readerOf(caller)) : calculatorPage(name);
});

/** Adds offers of balance transfer cards to a page. Those with the longest time without interest come first. */
function withCards(page: CalculatorPageData, reader: Reader): CalculatorPageData {
  // The first number in `transfers` is the count of months. A card without such an offer counts as
  // 0 and sorts last.
  const months = ({ transfers: [count] = [0, 0] }: (typeof cardSeeds)[number]): number => count;
  // `filter` makes a new array, so sorting it doesn't change the order of the shared `cardSeeds`.
  const ccData = cardSeeds
    .filter((seed) => fits(seed, 'balance-transfer'))
    .sort((a, b) => months(b) - months(a))
    .slice(0, 3)
    .map((seed) => cardRecord(seed, reader));
  // The offers go in front of the page's own modules. The page is copied, so the version from the
  // seed gets no cards.
  return {
    ...page,
    MODULES: [{ type: 'offer', data: [{ kind: 'O19', ccData }] }, ...page.MODULES],
    experts: cardExperts,
    expertsheader: 'Ask the Experts: Credit Cards',
  };
}

/**
 * The balance transfer cards on which paying off the balance costs less than on the current card, the cheapest first.
 */
function cheaperCards({ balance = 0, payment = 0, rate = 0 }: Record<string, number>, reader: Reader): CardRecord[] {
  // The cost of staying with the current card, without a transfer, is the limit for the
  // comparison.
  const now = transferCost({ balance, payment, apr: rate });
  // Only a strictly lower cost qualifies, and at most three cards remain. With a current cost of
  // 500, cards at 450, 500 and 300 give the ones at 300 and 450.
  return cardSeeds
    .filter((seed) => fits(seed, 'balance-transfer'))
    .flatMap((seed) => {
      const { apr, transfers } = seed;
      // A card without a rate or a transfer offer can't be compared and drops out. Of the rates,
      // the first one is used.
      return apr && transfers ? [{ seed, cost: transferCost({ balance, payment, apr: apr[0], transfers }) }] : [];
    })
    .filter(({ cost }) => cost < now)
    .sort((a, b) => a.cost - b.cost)
    .slice(0, 3)
    .map(({ seed }) => cardRecord(seed, reader));
}

function amount(
  { name, label, min, max, noOfDecimals }: CalculatorAmount,
  entered: CalculatorValues,
): [string, number] {
  const value = entered[name];
  const is_whole = noOfDecimals === 0;
  // Both limits are allowed values. The range test is negated as a whole so that NaN is refused
  // too, since its comparisons are false. Digits sent as text are refused as well.
  if (typeof value !== 'number' || !(value >= min && value <= max) || (is_whole && !Number.isInteger(value)))
    refuse(
      `${label}: enter a ${is_whole ? 'whole ' : ''}number from ${min.toLocaleString('en-US')} to ${max.toLocaleString('en-US')}.`,
    );
  return [name, value];
}

/** Reads the entered values of a field as numbers, by name. Fields that are hidden at the moment count as 0. */
function read(input: CalculatorInput, entered: CalculatorValues): [string, number][] {
  const { condition } = input;
  // Compares the raw entered value of the other field, so whether a field is hidden doesn't depend
  // on the order of reading. A hidden field isn't checked, and whatever was left in it is ignored.
  if (condition && entered[condition.name] !== condition.is) {
    // A double field has two names, and both have to be set to 0.
    const names = input.kind === 'double' ? input.pair.map(({ name }) => name) : 'name' in input ? [input.name] : [];
    return names.map((name) => [name, 0]);
  }
  switch (input.kind) {
    case 'number':
    case 'slider':
      return [amount(input, entered)];
    case 'double':
      return input.pair.map((field) => amount(field, entered));
    case 'check':
      // Only a real `true` counts as checked, so a missing item becomes 0.
      return input.items.map(({ name }) => [name, entered[name] === true ? 1 : 0]);
    case 'radio': {
      // The value must be one of the options offered, and it is converted to a number only after
      // that.
      const chosen = input.options.find(({ value }) => value === entered[input.name]);
      if (!chosen) refuse(`${input.label}: choose one.`);
      return [[input.name, Number(chosen.value)]];
    }
    // The only such field is the state, which stands for its property tax rate.
    case 'suggest': {
      const chosen = input.options.find((name) => name === entered[input.name]);
      if (!chosen) refuse(`${input.label}: choose one.`);
      // A state without an entry in the table counts with a rate of 0.
      return [[input.name, propertyTaxes[chosen] ?? 0]];
    }
    case 'date':
      // `month` returns undefined for a wrong value, and `refuse` then ends the call, so
      // `monthNumber` only gets valid months.
      return [
        [input.name, monthNumber(month(entered[input.name], input.years) ?? refuse(`${input.label}: choose a month.`))],
      ];
  }
}

/**
 * Accepts a month in the form YYYY-MM whose year is offered by the field. With the years 2025 to
 * 2055, "2030-07" passes, but "2030-7", "2030-13" and "2060-01" don't.
 */
const month = (value: CalculatorValue | undefined, years: number[]): string | undefined =>
  typeof value === 'string' && /^\d{4}-(0[1-9]|1[0-2])$/.test(value) && years.includes(Number(value.slice(0, 4)))
    ? value
    : undefined;

on('calculators/Calculate', 'visitor', ({ self, visit, data: { calculatorName: name, inputs } }) => {
  if (!isCalculator(name)) refuse('There is no such calculator.');
  const fields = calculatorPage(name).INPUTS;
  // All fields are read before the calculation, so the first wrong one stops the call with nothing
  // stored.
  const entered = Object.fromEntries(fields.flatMap((input) => read(input, inputs)));
  const outputs = calculate(name, entered as never);
  // Visitors without an account get their results too, but nothing is kept for them. The raw
  // inputs are stored rather than the converted numbers, so that the form can be filled in again.
  if (self) self.calculators[name] = enteredValues(fields, inputs, dayFromNow(0), self.calculators[name]);
  // `product` exists only for the payoff calculator; for the others, spreading `false` adds no
  // field.
  return {
    outputs,
    ...(name === 'credit-card-payoff' && { product: cheaperCards(entered, readerOf({ self, visit })) }),
  };
});

// A calculator that was never used gives an empty object.
on('calculators/GetCalculatorValues', 'self', ({ self, data }) => ({
  values: self.calculators[data.calculatorName] ?? {},
}));
