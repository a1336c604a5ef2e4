/*
 * Renders a comparison as a table with one column per head and one line per row, and puts the
 * projected content in the corner cell above the row labels. The parent supplies both arrays
 * through required inputs. The template matches them purely by position, so value 0 belongs under
 * head 0 and takes its color from flag 0. The values arrive as finished strings; no formatting
 * happens here.
 */
import { Component, input } from '@angular/core';

export interface ComparedRow {
  /**
   * Also the key by which the loop tracks rows, so it has to be unique within one table.
   */
  label: string;
  /**
   * One entry per head, in the same order. The lengths aren't compared: a shorter list leaves its
   * line with fewer cells.
   */
  values: readonly string[];
  /** Marks the values that are bad news. */
  bad?: readonly boolean[];
  /** This row is the total of the others. */
  total?: true;
}

/** Compares two or more things, row by row. The content shows in the top corner. */
@Component({
  selector: 'side-by-side',
  template: `
    <table>
      <thead>
        <tr>
          <td><ng-content /></td>
          @for (head of heads(); track $index) {
            <th scope="col">{{ head }}</th>
          }
        </tr>
      </thead>
      <tbody>
        @for (row of rows(); track row.label) {
          <tr [class.total]="row.total">
            <th scope="row">{{ row.label }}</th>
            @for (value of row.values; track $index) {
              <td class="qf-money" [class.qf-bad]="row.bad?.[$index]">{{ value }}</td>
            }
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    :host {
      display: block;
      overflow-x: auto;
    }
    table {
      width: 100%;
      border-collapse: collapse;
    }
    th {
      padding: 12px 12px 12px 0;
      color: var(--qf-muted);
      font-size: 0.9375rem;
      font-weight: 500;
      text-align: left;
    }
    thead th {
      padding: 0 0 8px 12px;
      font-size: 0.8125rem;
      text-align: right;
      vertical-align: bottom;
    }
    thead td {
      padding: 0;
      font-size: 0.8125rem;
      vertical-align: bottom;
    }
    tbody tr > * {
      border-top: 1px solid var(--qf-line);
    }
    tbody td {
      padding: 12px 0 12px 12px;
      text-align: right;
      white-space: nowrap; /* Safari would break the line behind a minus. */
    }
    .total > * {
      color: var(--qf-text);
      font-weight: 640;
    }
    .total .qf-bad {
      color: var(--qf-bad);
    }
  `,
})
export class SideBySide {
  /**
   * Tracked by index, so two columns may carry the same text.
   */
  readonly heads = input.required<readonly string[]>();
  readonly rows = input.required<readonly ComparedRow[]>();
}
