/*
 * Shows the samples as a read-only table, one row per sample with date, merchant and amount. The
 * parent owns the samples and passes them in; the two imported functions turn a row into the date
 * and amount on display. Where a row also has a dateInFile, that text appears under the date so
 * that the member can compare the two. An empty array gives one row across the three columns with
 * a message.
 */
import { Component, input } from '@angular/core';
import type { ImportSample } from '../../../../../contract/import.ts';
import { dateParsed, importAmount } from './import-rules';

/** The transactions in a file, as they will be imported. */
@Component({
  selector: 'import-table',
  template: `
    <table>
      <thead>
        <tr>
          <th>Date</th>
          <th>Merchant</th>
          <th class="amount">Amount</th>
        </tr>
      </thead>
      <tbody>
        @for (row of rows(); track $index) {
          <tr>
            <td>
              {{ dateParsed(row) }}
              @if (row.dateInFile; as written) {
                <span class="qf-caption qf-muted">(on your file it is {{ written }})</span>
              }
            </td>
            <td>{{ row.userDisplayMerchantName }}</td>
            <td class="amount qf-money">{{ importAmount(row) }}</td>
          </tr>
        } @empty {
          <tr>
            <td colspan="3" class="qf-muted">These columns don't give any transactions.</td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    :host {
      display: block;
    }
    table {
      width: 100%;
      border-collapse: collapse;
    }
    th {
      font-size: 0.8125rem;
      font-weight: 620;
      text-align: left;
      color: var(--qf-muted);
    }
    td,
    th {
      padding: var(--qf-2) var(--qf-2) var(--qf-2) 0;
      vertical-align: top;
    }
    td {
      border-top: 1px solid var(--qf-line);
      overflow-wrap: anywhere;
    }
    td .qf-caption {
      display: block;
    }
    .amount {
      padding-right: 0;
      text-align: right;
      white-space: nowrap;
    }
  `,
})
export class ImportTable {
  readonly rows = input.required<ImportSample[]>();

  /**
   * A template reaches only members of its class, so both imported functions need a field here.
   */
  protected readonly dateParsed = dateParsed;
  protected readonly importAmount = importAmount;
}
