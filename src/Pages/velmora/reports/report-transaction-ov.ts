import { Component } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { FigureTransactions } from './figure-transactions';

interface CellData {
  title: string;
  /** The month, or the whole period. */
  subtitle: string;
  /** The figure as the report has it now. */
  amount: () => string;
  load: () => Promise<TransactionRecord[]>;
  /** Renews the report after a transaction was changed. */
  renew: () => Promise<unknown>;
}

/** A figure of a report, with the transactions behind it. */
@Component({
  selector: 'report-transaction-ov',
  imports: [FigureTransactions],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().title }}</h2>
      <p class="line qf-muted">
        <span>{{ data().subtitle }}</span>
        <span class="qf-money">{{ data().amount() }}</span>
      </p>
      <figure-transactions [load]="data().load" [renew]="data().renew" />
    </div>
  `,
  styles: `
    .line {
      display: flex;
      justify-content: space-between;
      gap: 12px;
      margin: 4px 0 12px;
    }
    .qf-money {
      color: var(--qf-text);
    }
  `,
})
export class ReportTransactionOv extends OverlayContent<CellData> {}
