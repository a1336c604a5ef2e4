/*
 * Builds a table with a row for each property and a column for each transaction. The rows are
 * computed from the input, so they follow when the sides change.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionsService } from '../../money/transactions-service';
import { amountText, dayText, originOf } from '../row/row-texts';

/** Shows two transactions that belong together next to each other. */
@Component({
  selector: 'transaction-sides',
  template: `
    <table>
      @for (row of rows(); track row.name) {
        <tr>
          <th scope="row">{{ row.name }}</th>
          @for (text of row.texts; track $index) {
            <td>{{ text }}</td>
          }
        </tr>
      }
    </table>
  `,
  styles: `
    table {
      width: 100%;
      margin-top: 16px;
      border-spacing: 0;
      table-layout: fixed;
    }
    th,
    td {
      padding: 10px 8px 10px 0;
      border-top: 1px solid var(--qf-line);
      font-size: 0.9375rem;
      line-height: 1.3;
      text-align: left;
      vertical-align: top;
      overflow-wrap: anywhere;
    }
    th {
      width: 24%;
      color: var(--qf-muted);
      font-weight: 400;
    }
    td {
      font-weight: 580;
    }
  `,
})
export class TransactionSides {
  /**
   * The given order is the order of the columns; nothing is sorted here.
   */
  readonly sides = input.required<readonly TransactionRecord[]>();
  private readonly _service = inject(TransactionsService);

  protected readonly rows = computed(() => {
    // Applies one function to all sides. With two transactions, a row has its name and two texts.
    const row = (name: string, text: (transaction: TransactionRecord) => string) => ({
      name,
      texts: this.sides().map(text),
    });
    // The names must differ, because the template tracks the rows by them. The cells are tracked
    // by index, since both sides can have the same text. An account without a name shows a dash.
    return [
      row('Name', (transaction) => transaction.userDisplayMerchantName),
      row('Account', (transaction) => this._service.GetAccountName(transaction.accountId) || '—'),
      row('Amount', amountText),
      row('Date', (transaction) => dayText(transaction.transactionDatetime)),
      row('Type', originOf),
    ];
  });
}
