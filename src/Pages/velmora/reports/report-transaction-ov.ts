import { Component, type OnInit, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { HttpFailure } from '../../../shared/api/api';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';

interface CellData {
  title: string;
  /** The month, or the whole period. */
  subtitle: string;
  amount: string;
  load: () => Promise<TransactionRecord[]>;
  /** One of them was changed, so the report isn't right any more. */
  changed: () => void;
}

const step = 50;

/** The transactions that one figure of a report is made of. */
@Component({
  selector: 'report-transaction-ov',
  imports: [TransactionItemComp],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().title }}</h2>
      <p class="line qf-muted">
        <span>{{ data().subtitle }}</span>
        <span class="qf-money">{{ data().amount }}</span>
      </p>
      @if (failed()) {
        <div class="qf-state" role="alert">
          <p>Oops, there was a problem retrieving data</p>
          <button class="qf-button" type="button" (click)="Load()">Retry</button>
        </div>
      } @else if (transactions(); as found) {
        @if (found.length) {
          @for (transaction of found.slice(0, shown()); track transaction.id) {
            <transaction-item show_inner_date [item]="transaction" (onEdit)="OnEdit($event)" />
          }
          @if (found.length > shown()) {
            <button class="qf-link" type="button" (click)="shown.set(shown() + step)">Show more</button>
          }
        } @else {
          <p class="qf-muted">There are no transactions here any more.</p>
        }
      } @else {
        <div role="status" aria-label="Loading">
          @for (row of [1, 2, 3]; track row) {
            <span class="qf-skeleton"></span>
          }
        </div>
      }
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
    .qf-skeleton {
      height: 44px;
      margin: 16px 0;
    }
  `,
})
export class ReportTransactionOv extends OverlayContent<CellData> implements OnInit {
  protected readonly transactions = signal<TransactionRecord[] | null>(null);
  protected readonly failed = signal(false);
  protected readonly step = step;
  protected readonly shown = signal(step);

  ngOnInit(): void {
    void this.Load();
  }

  protected async Load(): Promise<void> {
    this.failed.set(false);
    try {
      this.transactions.set(await this.data().load());
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    }
  }

  protected OnEdit({ is_update, is_delete, id }: TransactionRowEvent): void {
    if (is_update || is_delete) this.data().changed();
    if (is_delete) this.transactions.update((all) => all?.filter((one) => one.id !== id) ?? null);
  }
}
