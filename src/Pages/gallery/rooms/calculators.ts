/*
 * Draws a sample of calculator output blocks, all fed from one made-up result. The blocks in the
 * constant kinds don't hold values: they name keys such as total or rate, and the values stand
 * under those keys in results.outputs. The component turns kinds into a list, loads the drawing
 * component at run time and hands it the list and the results together. A key renamed on one side
 * must be renamed on the other.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, signal, type Type } from '@angular/core';
import type { CalculatorResults, OutputKinds } from '../../../../contract/calculators.ts';
import { importModule } from '../../../shared/core/page-modules';
import type { GalleryEntry } from '../gallery-entry';

/**
 * Builds an image address without a file or request. The encoding is needed because a raw # would
 * begin a URL fragment and cut the picture off: #ca6b3d travels as %23ca6b3d.
 */
const picture = (color: string): string =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="64"><path d="M0 64 32 8l24 40L72 24l24 40z" fill="${color}"/></svg>`,
  )}`;
const tip = 'Before taxes.';
/**
 * O5 uses this same object for both of its rows, and O6 spreads it beside its own headline.
 */
const graphic = { graphicUrl: picture('#ca6b3d'), titleVariableName: 'advice', textVariableName: 'why' };
const parts = ['rent', 'food', 'fun'].map((name) => ({ title: `For ${name}`, legendValueVariableName: name }));
/**
 * The last two are edge cases: none has the value 0 in the results, while unknown has no entry
 * there.
 */
const bars = ['rent', 'food', 'none', 'unknown'].map((name) => ({ title: `For ${name}`, variableName: name }));
const series = { xAxisLabel: 'Year', xAxisVariableName: 'years', inputDataType: '$' } as const;
/**
 * O9 and O10 draw the same two lines but want the key under different property names. Each takes
 * name out and puts it back as lineVariableName or yVariableName, so name itself doesn't reach the
 * blocks.
 */
const lines = [
  { title: 'Saved', name: 'saved', legendTooltipContent: tip },
  { title: 'Paid in', name: 'paid' },
];

/** One block of each kind. */
const kinds: { [Kind in keyof OutputKinds]: OutputKinds[Kind] } = {
  O21: { title: 'The result', headlineVariableName: 'total', subHeadlineVariableName: 'why' },
  O1: { title: 'A value', variableName: 'rate', variableColor: '#07d3d3', tooltipContent: tip },
  O2: {
    headline: 'Values',
    subHeadline: 'In rows and columns',
    rows: [
      [{ variableName: 'advice' }, { variableName: 'total', color: '#b51d29', tooltip: tip }],
      [{ variableName: 'why' }, { variableName: 'rate' }],
    ],
  },
  O3: {
    headline: 'Images',
    rows: ['rate', 'total'].map((variableName) => ({ imageUrl: picture('#2141ac'), variableName })),
  },
  O4: {
    headline: 'Side by side',
    tooltipContent: tip,
    rows: [
      [
        { title: 'This bank', resultVariableName: 'total', winnerToggleVariableName: 'rate', tooltipContent: tip },
        { title: 'That bank', resultVariableName: 'rate', variableColor: '#006d42' },
        { title: 'At home', resultVariableName: 'none' },
      ],
    ],
    tableCaption: 'After <b>three</b> years',
  },
  O5: { headline: 'Advice', backgroundColor: '#fcebcc', rows: [graphic, graphic] },
  O6: { headline: 'One piece of advice', ...graphic },
  O7: { headline: 'A long table', tableContentVariableName: 'table' },
  O8: { headline: 'Parts', inputDataType: '$', rows: parts },
  O9: {
    headline: 'Lines',
    ...series,
    rows: lines.map(({ name, ...line }) => ({ ...line, lineVariableName: name })),
  },
  O10: {
    headline: 'The same as bars',
    ...series,
    rows: lines.map(({ name, ...line }) => ({ ...line, yVariableName: name })),
  },
  O11: { headline: 'Parts in a row', inputDataType: '$', hoverText: 'a month', rows: parts },
  O12: { headline: 'Bars', inputDataType: '$', hoverText: 'a month', rows: bars },
  O13: { headline: 'More bars', rows: bars.map((bar) => ({ ...bar, legendTooltipContent: tip })) },
  O14: { headline: 'A percentage', variableName: 'share' },
  O15: { headline: 'Where you live', tooltipContent: tip },
  O17: { headline: 'States', inputDataType: '%', mapDataArrayVariableName: 'states' },
  O18: {
    headlineVariableName: 'advice',
    headlineColor: '#8a3b70',
    subHeadlineVariableName: 'rate',
    textVariableName: 'why',
    tableContentVariableName: 'table',
    expanded: true,
  },
  O19: { ccData: [{ id: '1', name: 'Juniper Everyday Card', issuer: 'Juniper Bank', rating: 4.4, votes: 128 }] },
  O22: { rows: [{ calcLink: '/savings-calculator', calcIcon: 'savings', calcName: 'Savings &amp; Interest' }] },
};

/**
 * The shared x axis. saved, paid and the table are mapped from it, so their points match it by
 * position and keep its length of seven.
 */
const years = [0, 1, 2, 3, 4, 5, 6];
/**
 * Year 2 gives 1000 * 1.3 ** 2 = 1690 for saved and 1000 + 200 * 2 = 1400 for paid. The first row
 * of table and of states holds the column titles, not data.
 */
const results: CalculatorResults = {
  outputs: {
    total: '$12,480.50',
    rate: '<b>4.1%</b> a year',
    advice: 'Begin early',
    why: 'Interest earns interest, too.',
    share: 62,
    rent: 1400,
    food: 620,
    fun: 180,
    none: 0,
    years,
    saved: years.map((year) => 1000 * 1.3 ** year),
    paid: years.map((year) => 1000 + 200 * year),
    table: [['Year', 'Saved'], ...years.map((year) => [year, `$${1000 + 200 * year}`])],
    states: [
      ['State', 'Tax'],
      ['Texas', 1.6],
      ['Maine', 1.1],
      ['Ohio', 1.4],
    ],
  },
};

@Component({
  imports: [NgComponentOutlet],
  template: '<ng-container *ngComponentOutlet="view(); inputs: inputs" />',
  styles: `
    :host {
      display: block;
      margin: 0 -20px -20px;
      padding: 20px 16px;
      background: var(--qf-page);
    }
  `,
})
class Results {
  /**
   * Null until the module has arrived, and the outlet draws nothing for null.
   */
  protected readonly view = signal<Type<unknown> | null>(null);
  /**
   * The keys of this object are the input names of the loaded component. The blocks keep the order
   * in which kinds is written, so O21 comes first, and each gets its key as kind.
   */
  protected readonly inputs = {
    outputs: Object.entries(kinds).map(([kind, block]) => ({ kind, ...block })),
    'api-results': results,
  };

  constructor() {
    // The constructor doesn't wait for the import. The signal is set when the promise resolves,
    // which makes the template draw the component; if the promise rejects, view stays null.
    void importModule<{ calculatorOutputs: Type<unknown> }>(
      'modules:/Pages/calculators/outputs/calculator-outputs',
    ).then(({ calculatorOutputs }) => this.view.set(calculatorOutputs));
  }
}

export const entries: GalleryEntry[] = [{ name: 'Results of calculators', component: Results }];
