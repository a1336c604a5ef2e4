/*
 * Prepares a calculator's results for its template. The output definitions are grouped into
 * blocks, and the blocks name variables whose values are looked up in the latest results or else
 * in the inputs. The remaining methods turn an output and those values into what the display
 * components take: shares, chart lines, bars, pictures, tables, cards and links. Because the
 * lookups read signals, the template follows new results without rebuilding the blocks.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, input, signal, type Type } from '@angular/core';
import type {
  CalculatorOutput,
  CalculatorResults,
  CalculatorValues,
  OutputKinds,
  OutputOf,
  OutputValue,
  TableCell,
} from '../../../../contract/calculators.ts';
import type { CardRecord } from '../../../../contract/cards.ts';
import { captureException } from '../../../shared/core/report';
import { Chart } from '../../../shared/display/chart/chart';
import type { ChartLine } from '../../../shared/display/chart/settings';
import { type MenuLink, MenuRows } from '../../../shared/display/menu-rows';
import { type Share, Shares } from '../../../shared/display/shares';
import { StateMap } from '../../../shared/display/state-map';
import { pageParts } from '../../../shared/forms/page-parts';
import { plainText } from '../../../shared/util/sanitize';
import { iconOf } from '../icons';
import { CalcHead } from './calc-head';
import { CalcText } from './calc-text';
import { ngCalcTip } from './calc-tip';
import { ngCalcCollapseTable } from './collapse-table';
import {
  behindText,
  chartLines,
  chartText,
  type OutputData,
  getBarChartOutput,
  getLineChartOutput,
  getVariableValueChart,
  getVariableValues,
  inColor,
  seriesName,
} from './output-data';

/**
 * Limits the cards that come with the results; the page's own cards aren't cut.
 */
const most_cards = 5;

/** Consecutive single values share one card. */
type Block = Exclude<CalculatorOutput, { kind: 'O1' }> | { kind: 'values'; rows: OutputOf<'O1'>[] };

/** A list of the service without its gaps. It is empty if it wasn't sent. */
const listOf = <T>(list: readonly T[] | undefined): T[] => [list ?? []].flat().filter(Boolean) as T[];

/**
 * Keeps the order of the outputs and merges neighbours only: O1, O1, O9, O1 becomes a block of two
 * values, the O9 block and a block of one value.
 */
function inBlocks(outputs: readonly CalculatorOutput[]): Block[] {
  const blocks: Block[] = [];
  for (const sent of listOf(outputs)) {
    // The copy gets its own `rows` without gaps, so the definition stays unchanged and later code
    // can loop over `rows` even where none were sent.
    const output = { ...sent, rows: listOf((sent as { rows?: unknown[] }).rows) } as CalculatorOutput;
    const last = blocks.at(-1);
    if (output.kind !== 'O1') blocks.push(output);
    else if (last?.kind === 'values') last.rows.push(output);
    else blocks.push({ kind: 'values', rows: [output] });
  }
  return blocks;
}

/**
 * Shows results as the calculator's definition describes them. Its blocks name variables, and each result brings their
 * values.
 */
@Component({
  selector: 'calculator-outputs',
  imports: [
    CalcHead,
    CalcText,
    Chart,
    MenuRows,
    ngCalcCollapseTable,
    ngCalcTip,
    NgComponentOutlet,
    pageParts,
    Shares,
    StateMap,
  ],
  templateUrl: 'calculator-outputs.html',
  styleUrls: ['table.scss', 'calculator-outputs.scss'],
  host: { class: 'qf-group' },
})
export class calculatorOutputs {
  readonly outputs = input.required<readonly CalculatorOutput[]>();
  /** null until the first results arrive. */
  readonly api_results = input.required<CalculatorResults | null>({ alias: 'api-results' });
  readonly api_inputs = input<CalculatorValues>({}, { alias: 'api-inputs' });

  /**
   * Depends on the definition alone, so new results leave the blocks as they are.
   */
  protected readonly blocks = computed(() => inBlocks(this.outputs()));
  /**
   * Stays null until the component for O19 blocks has loaded.
   */
  protected readonly offers = signal<Type<unknown> | null>(null);
  protected readonly calculated = computed(() => this.api_results() !== null);
  /**
   * Before the first results, `results` is empty and names are found among the inputs only.
   */
  private readonly _data = computed((): OutputData => ({
    results: this.api_results()?.outputs ?? {},
    inputs: this.api_inputs(),
  }));

  constructor() {
    effect(() => {
      // The offers are imported only if a block needs them. If the import fails, the error is
      // reported and the other blocks still show.
      if (this.blocks().some(({ kind }) => kind === 'O19'))
        import('./calc-offers').then(({ CalcOffers }) => this.offers.set(CalcOffers), captureException);
    });
  }

  /**
   * An unknown or missing name gives an empty string, which `text` passes on and `number` turns
   * into 0.
   */
  protected readonly value = (name?: string): OutputValue => getVariableValues(this._data(), name);
  protected readonly text = (name?: string): string => String(this.value(name));
  /**
   * Text that isn't a plain number, such as '$1,200', also becomes 0 instead of NaN.
   */
  protected readonly number = (name: string): number => Number(this.value(name)) || 0;

  protected readonly listOf = listOf;
  protected readonly inColor = inColor;
  protected readonly behindText = behindText;
  protected readonly plainText = plainText;

  /**
   * Gives null unless the value is a non-empty list of lists, so a plain list like [5, 6] or a
   * missing variable shows no table.
   */
  protected tableOf(name?: string): TableCell[][] | null {
    const table = this.value(name);
    return Array.isArray(table) && table.length && table.every(Array.isArray) ? (table as TableCell[][]) : null;
  }

  /** Long amounts get a smaller font, so that they fit on one line. */
  protected figureLook(result: string): string {
    // Only dollar amounts of up to 14 characters count as figures. '$1,234.56' has 9 and gets the
    // largest size, '$12,345.67' has 10 and gets the smaller one.
    if (!/^-?\$/.test(result) || result.length > 14) return 'words';
    return result.length > 9 ? 'qf-figure-lg' : 'qf-figure-xl';
  }
  /**
   * `$&` puts the matched cents back, so '$12.50' keeps its text and only '.50' is wrapped.
   */
  protected withCents = (result: string): string => result.replace(/\.\d\d$/, '<span class="cents">$&</span>');

  /**
   * Binds an output's format and returns a function of one number: with '$', 1234 becomes
   * '$1,234'.
   */
  protected readonly format = (output: { inputDataType?: '$' | '%' }) => (value: number) => chartText(value, output);
  protected readonly percent = (value: number): string => `${value}%`;
  protected readonly itself = (place: string): string => place;

  /**
   * Brings three kinds into the shape of O6. Rows with an `imageUrl` have their fields renamed,
   * others pass through.
   */
  protected pictures(output: OutputOf<'O3' | 'O5' | 'O6'>): Partial<OutputKinds['O6']>[] {
    if (output.kind === 'O6') return [output];
    return output.rows.map((row) =>
      'imageUrl' in row ? { graphicUrl: row.imageUrl, textVariableName: row.variableName } : row,
    );
  }

  protected shares = ({ rows, hoverText }: OutputOf<'O8' | 'O11'>): Share[] =>
    rows.map(({ title, legendValueVariableName }) => ({
      name: seriesName(title, hoverText),
      value: this.number(legendValueVariableName),
    }));

  protected chart = (output: OutputOf<'O9' | 'O10'>): ChartLine[] =>
    chartLines(getLineChartOutput(this._data(), output));

  protected bars(output: OutputOf<'O12' | 'O13'>): { name: string; tip?: string; text: string; share: number }[] {
    // Skips the heading row. Bars are found again by series name, so the titles within an output
    // must differ.
    const values = new Map(getBarChartOutput(this._data(), output).slice(1) as [string, number][]);
    // The 1 prevents a division by zero when there are no bars. Values of 200 and 50 give shares
    // of 100 and 25.
    const highest = Math.max(1, ...values.values());
    return output.rows.map(({ title, variableName, legendTooltipContent }) => {
      const name = seriesName(title, output.hoverText);
      // A variable without a value gets no text; `getVariableValueChart` alone would write a zero.
      const text = this.value(variableName) === '' ? '' : getVariableValueChart(this._data(), output, variableName);
      return { name, tip: legendTooltipContent, text, share: ((values.get(name) ?? 0) / highest) * 100 };
    });
  }

  protected calculateShaded = (part: number, rest: number): Share[] => [
    { name: 'Part', value: part, color: 'var(--qf-chart-1)' },
    { name: 'Rest', value: rest, color: 'var(--qf-track)' },
  ];

  /** The cards that came with the results, otherwise those of the page. */
  protected cards({ ccData }: OutputOf<'O19'>): CardRecord[] {
    const products = listOf(this.api_results()?.product);
    return products.length ? products.slice(0, most_cards) : listOf(ccData);
  }

  /**
   * Rows without an address are dropped before the rest are mapped.
   */
  protected links = ({ rows }: OutputOf<'O22'>): MenuLink[] =>
    rows
      .filter(({ calcLink }) => calcLink)
      .map(({ calcLink, calcIcon, calcName }) => ({
        label: plainText(calcName),
        address: calcLink,
        icon: iconOf(calcIcon),
      }));
}
