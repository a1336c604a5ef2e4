import type {
  CalculatorResults,
  CalculatorValues,
  OutputOf,
  OutputValue,
  TableCell,
} from '../../../../contract/calculators.ts';
import { type ChartLine, palette } from '../../../shared/display/chart/settings';

export interface OutputData {
  results: CalculatorResults['outputs'];
  /** The inputs behind the results. */
  inputs: CalculatorValues;
}

const isThere = <T>(value: T | null | undefined | ''): value is T => Boolean(value) || value === 0;

/** The result with that name, otherwise the input with that name. */
export function getVariableValues({ results, inputs }: OutputData, name?: string): OutputValue {
  if (!name) return '';
  const value = [results[name], inputs[name]].find(isThere);
  return value ?? '';
}

interface Format {
  noOfDecimals?: number;
  inputDataType?: '$' | '%';
}

export function chartText(value: OutputValue, { noOfDecimals = 0, inputDataType }: Format): string {
  const decimals = Math.max(0, Number(noOfDecimals) || 0);
  const text =
    typeof value === 'number'
      ? value.toLocaleString('en-US', { minimumFractionDigits: decimals, maximumFractionDigits: decimals })
      : String(value);
  return `${inputDataType === '$' ? '$' : ''}${text}${inputDataType === '%' ? '%' : ''}`;
}

export const getVariableValueChart = ({ results }: OutputData, output: Format, name: string): string => {
  const value = results[name];
  return chartText(isThere(value) ? value : '0', output);
};

export const seriesName = (title: string, hover?: string): string => (hover ? `${title} ${hover}` : title);

/** A table for a bar chart. The first row has the labels, and values of zero get no bar. */
export function getBarChartOutput(data: OutputData, { rows, hoverText }: OutputOf<'O12' | 'O13'>): TableCell[][] {
  const bars = rows.flatMap(({ title, variableName }) => {
    const value = getVariableValues(data, variableName);
    return typeof value === 'number' && value ? [[seriesName(title, hoverText), value]] : [];
  });
  return rows.length ? [['Label', ''], ...bars] : [];
}

/** A table for a chart with several series: one row for each place on the x axis, with 0 where a series has no value. */
export function getLineChartOutput(data: OutputData, output: OutputOf<'O9' | 'O10'>): TableCell[][] {
  const listOf = (name: string): TableCell[] => {
    const value = getVariableValues(data, name);
    if (!Array.isArray(value)) return [];
    return Array.isArray(value[0]) ? value[0] : (value as TableCell[]);
  };
  const places = listOf(output.xAxisVariableName).filter(isThere);
  const series = output.rows.map((row) => listOf('yVariableName' in row ? row.yVariableName : row.lineVariableName));
  return [
    [output.xAxisLabel, ...output.rows.map(({ title }) => seriesName(title, output.hoverText))],
    ...(places.length ? places : [0]).map((place, i) => [place, ...series.map((values) => values[i] || 0)]),
  ];
}

/** Turns such a table into lines. What stands on its x axis can be a year or any other text. */
export const chartLines = ([labels = [], ...rows]: TableCell[][]): ChartLine[] =>
  labels.slice(1).map((name, i) => ({
    name: String(name),
    points: rows.map((row) => ({ date: String(row[0]), value: Number(row[i + 1]) })),
    color: palette(i),
  }));

/** A text color of the service, and a lighter one for the dark scheme. An accent color too pale for text is replaced. */
export function inColor(color?: string): string | undefined {
  const ink = color === '#07d3d3' || color === 'rgb(7, 211, 211)' ? '#136ae8' : color;
  return ink && `light-dark(${ink}, oklch(from ${ink} max(l, 0.8) c h))`;
}

/** A background of the service, and a darker one for the dark scheme, where the text is light. */
export const behindText = (color?: string): string | undefined =>
  color && `light-dark(${color}, oklch(from ${color} min(l, 0.3) c h))`;
