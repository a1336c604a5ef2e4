/*
 * Checks how values are looked up, written as text and arranged into chart tables. Each test
 * passes small literal data to plain functions, so no component has to be rendered.
 */
import { expect, it } from 'vitest';
import type { OutputOf, OutputValue } from '../../../../contract/calculators.ts';
import { getBarChartOutput, getLineChartOutput, getVariableValueChart, getVariableValues } from './output-data';

const data = (results: Record<string, OutputValue>, inputs = {}) => ({ results, inputs });

it('finds a value in the results or else in the inputs, including 0', () => {
  // `zero` must stay 0 although the inputs offer 5, whereas an empty result gives way to the
  // input.
  const values = data({ zero: 0, empty: '' }, { zero: 5, empty: 'entered' });
  expect(['zero', 'empty', 'unknown', undefined].map((name) => getVariableValues(values, name))).toEqual([
    0,
    'entered',
    '',
    '',
  ]);
});

// In the third case the empty string counts as absent and is replaced by the text '0'. Text takes
// no decimals, hence '$0' and not '$0.00'.
it.each([
  [{ noOfDecimals: 2 }, 1234.5, '1,234.50'],
  [{ noOfDecimals: 2, inputDataType: '$' }, 1234.5, '$1,234.50'],
  [{ noOfDecimals: 2, inputDataType: '$' }, '', '$0'],
  [{ inputDataType: '%' }, 0, '0%'],
] as const)('writes the value of a chart: %o', (format, value, text) => {
  expect(getVariableValueChart(data({ value }), format, 'value')).toBe(text);
});

it('draws no bar for zero', () => {
  // `b` is zero and `c` has no value at all; both are left out, so only `a` follows the heading
  // row.
  const rows = ['a', 'b', 'c'].map((name) => ({ title: name, variableName: name }));
  const output: OutputOf<'O12'> = { kind: 'O12', headline: '', rows, hoverText: 'a year' };
  expect(getBarChartOutput(data({ a: 3, b: 0 }), output)).toEqual([
    ['Label', ''],
    ['a a year', 3],
  ]);
});

it.each<[string, Record<string, OutputValue>, OutputValue]>([
  [
    'a gap is 0',
    { x: [2020, 2021], a: [5], b: [1, 2] },
    [
      ['Year', 'A', 'B'],
      [2020, 5, 1],
      [2021, 0, 2],
    ],
  ],
  [
    'a series without values keeps its column',
    { x: [2020], b: [1] },
    [
      ['Year', 'A', 'B'],
      [2020, 0, 1],
    ],
  ],
  [
    'a place can be 0, and a list can be inside another',
    { x: [[0, 1]], a: [[5, 6]], b: [1, 2] },
    [
      ['Year', 'A', 'B'],
      [0, 5, 1],
      [1, 6, 2],
    ],
  ],
  [
    'without an axis there is one place',
    { a: [5, 6, 7] },
    [
      ['Year', 'A', 'B'],
      [0, 5, 0],
    ],
  ],
])('puts lines into a table: %s', (_, results, table) => {
  // The series read the variables `a` and `b`, the lower-case titles. Values belong to places by
  // position: with places 2020 and 2021 and only one value in `a`, the second place gets 0.
  const rows = ['A', 'B'].map((title) => ({ title, lineVariableName: title.toLowerCase() }));
  expect(
    getLineChartOutput(data(results), { kind: 'O9', headline: '', xAxisLabel: 'Year', xAxisVariableName: 'x', rows }),
  ).toEqual(table);
});
