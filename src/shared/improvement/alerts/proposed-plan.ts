/*
 * Shows a table with one row per month and one column per collections account, plus the total for
 * the month. The opener supplies the accounts, the timeframe and a formatted payment; the rows are
 * computed from the accounts' monthly payments.
 */
import { Component, computed } from '@angular/core';
import type { CollectionsAccount } from '../../../../contract/programme.ts';
import { OverlayContent } from '../../overlay/overlay-content';
import { counted } from '../../util/numbers';
import { planRows } from './payment-plan';

/** An example of how to pay off collections, month by month. */
@Component({
  selector: 'proposed-plan',
  template: `
    <div class="qf-dialog">
      <h2>Payment Plan</h2>
      <p>
        Ideally, you will be able to negotiate repayment plans for your collections accounts that satisfy your
        obligations in {{ counted(data().timeframe, 'month') }} or less with total monthly payments of no more than
        {{ data().payment }}. Below, you can find an example of how this might work.
      </p>
      <div class="scroll" tabindex="0" role="region" aria-label="Plan">
        <table>
          <thead>
            <tr>
              <th scope="col">Month</th>
              @for (account of data().accounts; track account.tradelineLogicalId) {
                <th scope="col">{{ account.creditorName }}</th>
              }
              <th scope="col">Total Payment</th>
            </tr>
          </thead>
          <tbody>
            @for (row of planValues(); track row.month) {
              <tr>
                <th scope="row">{{ row.month }}</th>
                @for (amount of row.accounts; track $index) {
                  <td>{{ amount }}</td>
                }
                <td>{{ row.total }}</td>
              </tr>
            }
          </tbody>
        </table>
      </div>
    </div>
  `,
  styles: `
    .scroll {
      margin-top: 16px;
      overflow-x: auto;
    }
    td,
    tbody th {
      font-variant-numeric: tabular-nums;
    }
    th:not(:first-child),
    td {
      text-align: right;
    }
    p {
      margin-top: 12px;
    }
  `,
  styleUrl: 'alert.scss',
})
export class ProposedPlan extends OverlayContent<{
  /**
   * The order matters: the column headings follow this list, and the cells of each row come in the
   * same order.
   */
  accounts: CollectionsAccount[];
  /**
   * In months, for the introduction only. The number of rows comes from the longest list of
   * payments, so the two can differ.
   */
  timeframe: number;
  /**
   * Already formatted by the opener and printed as it is, as the upper limit for a month.
   */
  payment: string;
}> {
  protected readonly counted = counted;
  /**
   * With payments of 50, 50, 50 and of 30, month 1 totals 80. In month 2 the second account reads
   * "Paid Off" and the total is 50; in month 3 its cell is blank, since the note appears just
   * once. Without accounts there are no rows.
   */
  protected readonly planValues = computed(() => planRows(this.data().accounts));
}
