/*
 * Shows a captioned map of the states from the article's own table, with values written as
 * percentages.
 */
import { Component, input } from '@angular/core';
import type { EduMap } from '../../../contract/education.ts';
import { StateMap } from '../../shared/display/state-map';

/** Compares the states in an article. */
@Component({
  selector: 'edu-state-map',
  imports: [StateMap],
  template: `
    <figure>
      <figcaption>{{ title() }}</figcaption>
      <state-map [format]="format" [table]="table()" />
    </figure>
  `,
  styles: `
    figure {
      margin: 20px 0;
    }
    figcaption {
      margin-bottom: 12px;
      font-weight: 640;
    }
  `,
})
export class EduStateMap {
  readonly title = input.required<string>();
  readonly table = input.required<EduMap['table']>();

  /**
   * Only adds the sign, without scaling or rounding: 12.5 becomes "12.5%" and 0.5 becomes "0.5%".
   */
  protected readonly format = (value: number): string => `${value}%`;
}
