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

export interface BarRow {
  title: string;
  variableName: string;
}

/** The blocks in which results are shown. They name variables, and the results hold the values. */
export interface OutputKinds {
  /** One value, on its own. */
  O1: { title: string; variableName: string };
  /** Two options side by side, with the better one marked. */
  O4: Headed & {
    rows: { title: string; resultVariableName: string; winnerToggleVariableName?: string }[][];
  };
  /** A long table, which is collapsed at first. */
  O7: { headline: string; tableContentVariableName: string };
  /** The parts of a whole, as a ring. */
  O8: Headed & ChartFormat & { rows: { title: string; legendValueVariableName: string }[] };
  /** Lines over time. */
  O9: Headed &
    ChartFormat & {
      xAxisLabel: string;
      /** Years. */
      xAxisVariableName: string;
      rows: { title: string; lineVariableName: string }[];
    };
  O12: Headed & ChartFormat & { rows: BarRow[] };
  /** A percentage. */
  O14: Headed & { variableName: string };
  /** A comparison of the states. The value is a table of names and numbers. */
  O17: Headed & ChartFormat & { mapDataArrayVariableName: string; chosenVariableName: string };
  /** A tip. */
  O18: { headlineVariableName: string; textVariableName: string; expanded?: boolean };
  /** Cards that cost less, or help to pay less. */
  O19: { ccData: CardRecord[] };
  /** The result itself. */
  O21: { title: string; headlineVariableName: string; subHeadlineVariableName?: string };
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
  type: 'offer' | 'tips' | 'share' | 'related';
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
  'calculators/GetCalculatorValues': { data: { calculatorName: string }; answer: { values: CalculatorValues } };
}
