import { Component, input, signal } from '@angular/core';
import type { TableCell } from '../../../../contract/calculators.ts';

/** A long table that shows only its first rows until it is expanded. */
@Component({
  selector: 'calc-collapse-table',
  template: `
    <section class="qf-card">
      <div class="qf-card-head">
        <h2>{{ headline() }}</h2>
      </div>
      <div class="scroll" role="group" tabindex="0" [attr.aria-label]="headline()">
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
    </section>
  `,
  styles: `
    .scroll {
      overflow-x: auto;
    }
    table {
      width: 100%;
      border-collapse: collapse;
      font-size: 0.875rem;
      font-variant-numeric: tabular-nums;
    }
    th,
    td {
      padding: 10px 0 10px 8px;
      text-align: right;
      border-top: 1px solid var(--qf-line);
    }
    th {
      padding-top: 0;
      border: 0;
      color: var(--qf-muted);
      font-weight: 560;
    }
    :first-child:is(th, td) {
      padding-left: 0;
      text-align: left;
    }
    button {
      margin-top: var(--qf-3);
    }
  `,
})
export class ngCalcCollapseTable {
  readonly headline = input.required<string>();
  readonly table = input.required<readonly TableCell[][]>();

  protected readonly few = 5;
  protected readonly expanded = signal(false);

  protected Toggle(): void {
    this.expanded.update((on) => !on);
  }
}
