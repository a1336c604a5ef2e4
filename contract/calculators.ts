import type { CardRecord } from './cards.ts';
import type { ExpertEntry } from './experts.ts';

/**
 * The value of an input or a result. Amounts are in dollars, rates in percent a year, and months look like "2026-12".
 */
export type CalculatorValue = number | string | boolean | null;
export type CalculatorValues = Record<string, CalculatorValue>;

export interface CalculatorAmount {
  name: string;
  label: string;
  value: number;
  min: number;
  max: number;
  /** Without this, the value is in dollars. */
  style?: 'plain' | 'dollarPos' | 'percent';
  noOfDecimals?: number;
}

/** What every input of a calculator can have. */
interface InputFrame {
  /** An explanation, shown by the icon next to the label. */
  tip?: string;
  /** Shown only after somebody asks for the advanced inputs. */
  advanced?: true;
  /** Shown, and part of the calculation, only while another input has this value. */
  condition?: { name: string; is: CalculatorValue };
}

export type CalculatorInput = InputFrame &
  (
    | ({ kind: 'number' } & CalculatorAmount)
    | ({ kind: 'slider'; step: number } & CalculatorAmount)
    | { kind: 'double'; pair: [CalculatorAmount, CalculatorAmount] }
    | { kind: 'date'; name: string; label: string; value: string; years: number[]; description?: string }
    | { kind: 'check'; label: string; items: { name: string; label: string; checked: boolean }[] }
    /** The value is one of the options. */
    | { kind: 'suggest'; name: string; label: string; value: string; placeholder?: string; options: string[] }
    | { kind: 'radio'; name: string; label: string; value: string; options: { label: string; value: string }[] }
  );

const defaultsOf = (input: CalculatorInput): [string, CalculatorValue][] => {
  if (input.kind === 'double') return input.pair.map(({ name, value }) => [name, value]);
  if (input.kind === 'check') return input.items.map(({ name, checked }) => [name, checked]);
  return [[input.name, input.value]];
};

/** What members have entered themselves, and the month in which they did. */
export type EnteredValues = CalculatorValues & { entered_in?: string };

/**
 * What is saved for the next time. Defaults aren't, because some of them follow the calendar. A month that was chosen
 * earlier stays chosen, also while the default is the same.
 */
export function enteredValues(
  inputs: readonly CalculatorInput[],
  values: CalculatorValues,
  today: string,
  before: EnteredValues = {},
): EnteredValues {
  const own = inputs
    .flatMap(defaultsOf)
    .filter(([name, value]) => values[name] !== value || values[name] === before[name])
    .map(([name]) => [name, values[name] ?? null]);
  return { ...Object.fromEntries(own), entered_in: today.slice(0, 7) };
}

/** Whether a field still has this choice. A month that was still to come when it was chosen ends once it has passed. */
function isOffered(input: CalculatorInput, value: CalculatorValue, entered_in: string, today: string): boolean {
  if (input.kind === 'radio') return input.options.some((option) => option.value === value);
  if (input.kind === 'suggest') return input.options.some((option) => option === value);
  if (input.kind !== 'date') return true;
  const month = String(value);
  return input.years.includes(Number(month.slice(0, 4))) && (month < entered_in || month >= today.slice(0, 7));
}

/** The values that a member entered last time, with the defaults for all other fields. */
export function startValues(
  inputs: readonly CalculatorInput[],
  { entered_in = '', ...entered }: EnteredValues,
  today: string,
): CalculatorValues {
  const started = inputs.flatMap((input) =>
    defaultsOf(input).map(([name, value]) => {
      const saved = entered[name];
      return [name, saved !== undefined && isOffered(input, saved, entered_in, today) ? saved : value];
    }),
  );
  return Object.fromEntries(started) as CalculatorValues;
}

interface Headed {
  headline: string;
  subHeadline?: string;
  tooltipContent?: string;
}

/** How the values of a chart are written. */
interface ChartFormat {
  noOfDecimals?: number;
  inputDataType?: '$' | '%';
  /** Added after the name of every series. */
  hoverText?: string;
}

interface Graphic {
  graphicUrl: string;
  titleVariableName: string;
  textVariableName: string;
}

/** The parts of a whole. */
type Parts = Headed & ChartFormat & { rows: { title: string; legendValueVariableName: string }[] };

/** Several values for each place on the x axis, such as a year. */
type Series<Values extends string> = Headed &
  ChartFormat & {
    xAxisLabel: string;
    xAxisVariableName: string;
    rows: ({ title: string; legendTooltipContent?: string } & Record<Values, string>)[];
  };

type Bars = Headed & ChartFormat & { rows: { title: string; variableName: string; legendTooltipContent?: string }[] };

/**
 * The blocks in which results are shown. They name variables, and the results hold the values. Titles, headlines and
 * values may have markup.
 */
export interface OutputKinds {
  /** One value, on its own. */
  O1: { title: string; tooltipContent?: string; variableName: string; variableColor?: string };
  /** A table of values. */
  O2: Headed & { rows: { variableName: string; color?: string; tooltip?: string }[][] };
  /** Images, each with a value below it. */
  O3: Headed & { rows: { imageUrl: string; variableName: string }[] };
  /** Options side by side, with the better one marked. */
  O4: Headed & {
    rows: {
      title: string;
      tooltipContent?: string;
      resultVariableName: string;
      variableColor?: string;
      winnerToggleVariableName?: string;
    }[][];
    tableCaption?: string;
  };
  O5: Headed & { backgroundColor?: string; rows: Graphic[] };
  O6: Headed & Graphic;
  /** A long table, which is collapsed at first. */
  O7: { headline: string; tableContentVariableName: string };
  /** Parts as a ring. */
  O8: Parts;
  /** Series as lines. */
  O9: Series<'lineVariableName'>;
  /** Series as bars. */
  O10: Series<'yVariableName'>;
  /** Parts as a bar. */
  O11: Parts;
  O12: Bars;
  O13: Bars;
  /** A percentage. */
  O14: Headed & { variableName: string };
  /** A heading for the blocks after it. */
  O15: Headed;
  /** A comparison of the states. The value is a table of names and numbers. */
  O17: Headed & ChartFormat & { mapDataArrayVariableName: string; chosenVariableName?: string };
  /** A tip. */
  O18: {
    headlineVariableName: string;
    headlineColor?: string;
    subHeadlineVariableName?: string;
    textVariableName: string;
    tableContentVariableName?: string;
    expanded?: boolean;
  };
  /** Cards that cost less, or help to pay less. */
  O19: { ccData: CardRecord[] };
  /** The result itself. */
  O21: {
    title: string;
    headlineVariableName: string;
    headlineColor?: string;
    subHeadlineVariableName?: string;
    subHeadlineColor?: string;
  };
  /** Related calculators. */
  O22: { rows: { calcLink: string; calcIcon: string; calcName: string }[] };
}
export type OutputKind = keyof OutputKinds;
export type OutputOf<K extends OutputKind> = { [Kind in K]: { kind: Kind } & OutputKinds[Kind] }[K];
export type CalculatorOutput = OutputOf<OutputKind>;

/** The first row of a table has the column labels. */
export type TableCell = string | number;
export type OutputValue = number | string | boolean | TableCell[] | TableCell[][];

export interface CalculatorResults {
  outputs: Record<string, OutputValue>;
  /** Cards that suit the inputs, the best first. They replace the page's own cards. */
  product?: CardRecord[];
}

export interface OutputModule {
  type: 'offer' | 'map' | 'tips' | 'share' | 'related';
  data: CalculatorOutput[];
}

/** Everything that defines one calculator. */
export interface CalculatorPageData {
  URI: string;
  /** Saved inputs are used only as long as this value stays the same. */
  LAST_UPDT: string;
  /** The calculator's name in the calls below. */
  CALC_FILE: string;
  TITLE: string;
  DESCRIPTION_HEADER: string;
  DESCRIPTION: string;
  INPUTS: CalculatorInput[];
  OUTPUTS: CalculatorOutput[];
  MODULES: OutputModule[];
  QUESTIONS: { question: string; answer: string }[];
  experts?: ExpertEntry[];
  expertsheader?: string;
  FOOTER?: { title: string; content: string };
}

export interface CalculatorGroup {
  name: string;
  /** The class that gives the group its icon. */
  img: string;
  links: { href: string; label: string }[];
}

export interface CalculatorCalls {
  'GET /d2/calculators/data.json': { answer: CalculatorGroup[] };
  'GET /d2/:name-calculator/data.json': { params: { name: string }; answer: CalculatorPageData };
  /** Open to visitors too. A member's inputs are saved for the next time. */
  'calculators/Calculate': {
    data: { calculatorName: string; inputs: CalculatorValues };
    answer: CalculatorResults;
  };
  'calculators/GetCalculatorValues': { data: { calculatorName: string }; answer: { values: EnteredValues } };
}
