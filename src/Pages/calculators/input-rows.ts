/*
 * Holds the rules for a calculator's inputs as pure functions of the definitions and the current
 * values. Visibility comes first: `canCalculate` ignores the numbers of hidden inputs, and
 * `inputRows` gives them no place on phones. `problemOf` judges a single number, both for the
 * message at a field and for the decision to calculate.
 */
import type {
  CalculatorAmount,
  CalculatorInput,
  CalculatorValue,
  CalculatorValues,
} from '../../../contract/calculators.ts';
import { formatNumber } from '../../shared/util/numbers';

/**
 * The numbers to check in an input: two for a pair, one for a plain number or a slider, none for
 * other kinds, which therefore never hold up a calculation.
 */
const amountsOf = (input: CalculatorInput): CalculatorAmount[] => {
  if (input.kind === 'double') return input.pair;
  return input.kind === 'number' || input.kind === 'slider' ? [input] : [];
};

const limitText = ({ style = 'dollarPos' }: CalculatorAmount, limit: number): string =>
  `${style === 'dollarPos' ? '$' : ''}${formatNumber(limit, 3)}${style === 'percent' ? '%' : ''}`;

/**
 * Returns an empty text if the value is fine. The type is checked first, so null and undefined
 * don't reach the comparisons.
 */
export function problemOf(amount: CalculatorAmount, value: CalculatorValue | undefined): string {
  if (typeof value !== 'number') return 'Enter a number';
  if (amount.noOfDecimals === 0 && !Number.isInteger(value)) return 'Enter a whole number';
  if (value < amount.min) return `At least ${limitText(amount, amount.min)}`;
  return value > amount.max ? `At most ${limitText(amount, amount.max)}` : '';
}

/**
 * The comparison is strict: a missing value doesn't meet a condition that asks for false.
 */
export const isVisible = ({ condition }: CalculatorInput, values: CalculatorValues): boolean =>
  !condition || values[condition.name] === condition.is;

/** Results need a valid number in every visible field. */
export const canCalculate = (inputs: readonly CalculatorInput[], values: CalculatorValues): boolean =>
  inputs
    .filter((input) => isVisible(input, values))
    .flatMap(amountsOf)
    .every((amount) => !problemOf(amount, values[amount.name]));

export interface InputRow {
  input: CalculatorInput;
  /** True if the input's condition isn't met. */
  hidden: boolean;
  /** Whether phones show it before the member asks for more inputs. */
  on_phones: boolean;
}

const most_on_phones = 2;

/** Decides which inputs are visible. Phones start with the first two. */
export function inputRows(
  inputs: readonly CalculatorInput[],
  values: CalculatorValues,
): { rows: InputRow[]; inputstoshow: number; inputstohide: number } {
  let [inputstoshow, inputstohide] = [0, 0];
  const rows = inputs.map((input) => {
    if (!isVisible(input, values)) return { input, hidden: true, on_phones: false };
    const has_room = inputstoshow < most_on_phones;
    // An advanced input takes no place on phones. With room left it isn't counted at all, and
    // without room it counts as left over, like the others.
    const on_phones = has_room && !input.advanced;
    if (on_phones) inputstoshow += 1;
    else if (!has_room) inputstohide += 1;
    return { input, hidden: false, on_phones };
  });
  return { rows, inputstoshow, inputstohide };
}
