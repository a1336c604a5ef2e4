/*
 * Shows rate tiers as a two-column table, one row for each tier in the order given. The texts
 * arrive already formatted, so nothing is calculated or sorted here.
 */
import { Component, input } from '@angular/core';
import type { RateTier } from './product-texts';

/**
 * The rates that an account pays for different balances. The page can add explanations to the columns, marked `balance`
 * or `apy`.
 */
@Component({
  selector: 'rate-tiers',
  template: `
    <table>
      <thead>
        <tr>
          <th scope="col">Balance <ng-content select="[balance]" /></th>
          <th scope="col">APY <ng-content select="[apy]" /></th>
        </tr>
      </thead>
      <tbody>
        @for (tier of tiers(); track tier.range) {
          <tr>
            <td>{{ tier.range }}</td>
            <td>{{ tier.apy }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    table {
      width: 100%;
      border-collapse: collapse;
      font-variant-numeric: tabular-nums;
    }
    :is(th, td) {
      padding: 8px 0;
      text-align: left;
    }
    th {
      color: var(--qf-muted);
      font-size: 0.875rem;
      font-weight: 400;
    }
    td {
      border-top: 1px solid var(--qf-line);
    }
    :is(th, td):last-child {
      text-align: right;
    }
    td:last-child {
      font-weight: 580;
    }
  `,
})
export class RateTiers {
  /**
   * The rows are tracked by `range`, so a range should occur only once in a list. Pass a new array
   * to change the rows: a signal input compares by reference and doesn't notice a change made
   * inside the same array.
   */
  readonly tiers = input.required<readonly RateTier[]>();
}
