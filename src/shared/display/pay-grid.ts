/*
 * Draws a table with a row for each year and a column for each month. Cells have no month of their
 * own here: their index picks the heading and the spoken name, so a year must keep its inactive
 * months as placeholders. Those become empty cells. The mark is hidden from screen readers, so the
 * hidden text next to it carries the status.
 */
import { Component, input } from '@angular/core';
import { shortMonths } from '../util/dates';
import type { PayYear } from '../util/pay-history';
import { cellWords, PayMark } from './pay-mark';

/** Shows month by month whether an account was paid on time: `[years]="payHistory(start, history)"`. */
@Component({
  selector: 'qf-pay-grid',
  imports: [PayMark],
  template: `
    <table>
      <thead>
        <tr>
          <th><span class="cdk-visually-hidden">Year</span></th>
          @for (month of months; track month) {
            <th class="qf-muted" scope="col" [attr.aria-label]="month">{{ month[0] }}</th>
          }
        </tr>
      </thead>
      <tbody>
        @for (row of years(); track row.year) {
          <tr>
            <th scope="row">{{ row.year }}</th>
            @for (cell of row.months; track $index) {
              <td>
                @if (cell.active) {
                  <qf-pay-mark class="crh-cell" [cell]="cell" />
                  <span class="cdk-visually-hidden">{{ months[$index] }}. {{ cellWords(cell) }}</span>
                }
              </td>
            }
          </tr>
        }
      </tbody>
    </table>
    <p class="qf-caption qf-muted">
      A number says how many days late a payment was. “–” is a month that wasn't reported.
    </p>
  `,
  styleUrl: 'pay-grid.scss',
})
export class PayGrid {
  /** Sorted, the newest year last. */
  readonly years = input.required<readonly PayYear[]>();

  /**
   * The heading shows only the first letter, which several months share, so its label has the
   * longer name.
   */
  protected readonly months = shortMonths;
  protected readonly cellWords = cellWords;
}
