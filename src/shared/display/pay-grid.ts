import { Component, input } from '@angular/core';
import ok from '@phosphor-icons/core/bold/check-bold.svg';
import { shortMonths } from '../util/dates';
import type { PayCell, PayYear } from '../util/pay-history';
import { Icon } from './icon';

/** The text of a cell for screen readers. A late month counts as late even if the number of days is missing. */
export function cellWords({ class: status, value }: PayCell): string {
  if (status === 'bf-icon-ok') return 'on time';
  if (status === 'grey') return 'not reported';
  return value ? `${value} days late` : 'late';
}

/** Shows month by month whether an account was paid on time: `[years]="payHistory(start, history)"`. */
@Component({
  selector: 'qf-pay-grid',
  imports: [Icon],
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
                  <span aria-hidden="true" [class]="'crh-cell ' + cell.class">
                    @if (cell.ok) {
                      <qf-icon [src]="ok" />
                    } @else {
                      {{ cell.class === 'grey' ? '–' : cell.value }}
                    }
                  </span>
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

  protected readonly months = shortMonths;
  protected readonly ok = ok;
  protected readonly cellWords = cellWords;
}
