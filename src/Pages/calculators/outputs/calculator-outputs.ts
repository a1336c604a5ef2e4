import { Component, computed, input } from '@angular/core';
import type {
  CalculatorOutput,
  CalculatorResults,
  CalculatorValues,
  OutputOf,
  OutputValue,
  TableCell,
} from '../../../../contract/calculators.ts';
import { CleanHTML } from '../../../shared/directives/clean-html';
import { Chart } from '../../../shared/display/chart/chart';
import type { ChartLine } from '../../../shared/display/chart/settings';
import { type MenuLink, MenuRows } from '../../../shared/display/menu-rows';
import { type Share, Shares } from '../../../shared/display/shares';
import { StateMap } from '../../../shared/display/state-map';
import { iconOf } from '../icons';
import { CalcHead } from './calc-head';
import { ngCalcTip } from './calc-tip';
import { ngCalcCollapseTable } from './collapse-table';
import {
  chartLines,
  chartText,
  type OutputData,
  getBarChartOutput,
  getLineChartOutput,
  getVariableValueChart,
  getVariableValues,
} from './output-data';

/** Consecutive single values share one card. */
type Block = Exclude<CalculatorOutput, { kind: 'O1' }> | { kind: 'values'; rows: OutputOf<'O1'>[] };

function inBlocks(outputs: readonly CalculatorOutput[]): Block[] {
  const blocks: Block[] = [];
  for (const output of outputs) {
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
  imports: [CalcHead, Chart, CleanHTML, MenuRows, ngCalcCollapseTable, ngCalcTip, Shares, StateMap],
  templateUrl: 'calculator-outputs.html',
  styleUrl: 'calculator-outputs.scss',
})
export class calculatorOutputs {
  readonly outputs = input.required<readonly CalculatorOutput[]>();
  /** null until the first results arrive. */
  readonly api_results = input.required<CalculatorResults | null>({ alias: 'api-results' });
  readonly api_inputs = input<CalculatorValues>({}, { alias: 'api-inputs' });

  protected readonly blocks = computed(() => inBlocks(this.outputs()));
  protected readonly calculated = computed(() => this.api_results() !== null);
  private readonly _data = computed((): OutputData => ({
    results: this.api_results()?.outputs ?? {},
    inputs: this.api_inputs(),
  }));

  protected readonly value = (name?: string): OutputValue => getVariableValues(this._data(), name);
  protected readonly text = (name?: string): string => String(this.value(name));
  protected readonly number = (name: string): number => Number(this.value(name)) || 0;

  protected tableOf(name: string): TableCell[][] | null {
    const table = this.value(name);
    return Array.isArray(table) ? (table as TableCell[][]) : null;
  }

  /** Long amounts get a smaller font, so that they fit on one line. */
  protected figureLook(result: string): string {
    if (!/^-?\$/.test(result) || result.length > 14) return 'words';
    return result.length > 9 ? 'qf-figure-lg' : 'qf-figure-xl';
  }
  protected centsOf = (result: string): string => /\..*/.exec(result)?.[0] ?? '';

  protected readonly format = (output: { inputDataType?: '$' | '%' }) => (value: number) => chartText(value, output);
  protected readonly percent = (value: number): string => `${value}%`;

  protected shares = ({ rows }: OutputOf<'O8'>): Share[] =>
    rows.map(({ title, legendValueVariableName }) => ({ name: title, value: this.number(legendValueVariableName) }));

  protected chart = (output: OutputOf<'O9'>): ChartLine[] => chartLines(getLineChartOutput(this._data(), output));

  protected bars(output: OutputOf<'O12'>): { title: string; text: string; share: number }[] {
    const values = new Map(getBarChartOutput(this._data(), output).slice(1) as [string, number][]);
    const highest = Math.max(1, ...values.values());
    return output.rows.map(({ title, variableName }) => ({
      title,
      text: getVariableValueChart(this._data(), output, variableName),
      share: ((values.get(title) ?? 0) / highest) * 100,
    }));
  }

  protected calculateShaded = (part: number, rest: number): Share[] => [
    { name: 'Part', value: part, color: 'var(--qf-chart-1)' },
    { name: 'Rest', value: rest, color: 'var(--qf-track)' },
  ];

  protected links = ({ rows }: OutputOf<'O22'>): MenuLink[] =>
    rows.map(({ calcLink, calcIcon, calcName }) => ({ label: calcName, address: calcLink, icon: iconOf(calcIcon) }));
}
