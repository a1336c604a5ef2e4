/*
 * Renders a table from a list of rows, the first of which supplies the column headings. A signal
 * decides whether the body shows all rows or just the first few, and a button that flips it
 * appears only if there is something to hide.
 */
import { Component, input, signal } from '@angular/core';
import type { TableCell } from '../../../../contract/calculators.ts';
import { plainText } from '../../../shared/util/sanitize';

/** A long table that shows only its first rows until it is expanded. */
@Component({
  selector: 'calc-collapse-table',
  template: `
    <div class="scroll" role="group" tabindex="0" [attr.aria-label]="plainText(headline())">
      <table>
        <thead>
          <tr>
            @for (cell of table()[0]; track $index) {
              <th scope="col">{{ cell }}</th>
            }
          </tr>
        </thead>
        <tbody>
          @for (row of table().slice(1, expanded() ? undefined : few + 1); track $index) {
            <tr>
              @for (cell of row; track $index) {
                <td>{{ cell }}</td>
              }
            </tr>
          }
        </tbody>
      </table>
    </div>
    @if (table().length > few + 1) {
      <button class="qf-link" type="button" [attr.aria-expanded]="expanded()" (click)="Toggle()">
        {{ expanded() ? 'Show Less' : 'Show All' }}
      </button>
    }
  `,
  styles: 'button { margin-top: var(--qf-3) }',
  styleUrl: 'table.scss',
})
export class ngCalcCollapseTable {
  readonly headline = input.required<string>();
  readonly table = input.required<readonly TableCell[][]>();

  protected readonly plainText = plainText;
  /**
   * Counts body rows, and the heading row explains the `few + 1` in the template: `slice(1, 6)`
   * gives five rows, and the button needs a table of at least seven rows, heading included.
   */
  protected readonly few = 5;
  protected readonly expanded = signal(false);

  protected Toggle(): void {
    this.expanded.update((on) => !on);
  }
}
