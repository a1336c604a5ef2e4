import { DragDropModule } from '@angular/cdk/drag-drop';
import { booleanAttribute, Component, computed, input, output, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionMerchantItemComp } from '../../../shared/transactions/merchants/transaction-merchant-item';
import { comesIn } from '../../../shared/transactions/row/row-texts';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { toggleItem } from '../../../shared/util/objects';
import { byMerchant, eachAlone } from './merchant-groups';

/** The number of rows at first, and the number that "show more" adds. */
const step = 10;

/** The transactions of a line. Those of the same merchant can be grouped into one row. */
@Component({
  selector: 'transaction-groups',
  imports: [DragDropModule, pageParts, TransactionItemComp, TransactionMerchantItemComp],
  templateUrl: 'transaction-groups.html',
  styleUrl: 'transaction-groups.scss',
})
export class TransactionGroups {
  readonly transactions = input.required<readonly TransactionRecord[]>();
  /** False if all transactions are from one merchant, or if the merchant doesn't matter. */
  readonly grouped = input(false, { transform: booleanAttribute });
  /** Rows can be dragged to another list. Dragging a merchant takes all of its transactions along. */
  readonly movable = input(false, { transform: booleanAttribute });
  readonly onEdit = output<TransactionRowEvent>();

  protected readonly down = down;
  protected readonly step = step;
  protected readonly delay = { touch: 300, mouse: 0 };
  protected readonly groups = computed(() =>
    this.grouped() ? byMerchant(this.transactions()) : eachAlone(this.transactions()),
  );
  protected readonly limit = signal(step);
  protected readonly opened = signal<ReadonlySet<string>>(new Set());
  /** The transaction that is being edited. It can't be dragged, because dragging selects text there. */
  protected readonly edited = signal('');

  /** Refunds are neither needs nor wants, so they can't be dragged. */
  protected Movable(transactions: readonly TransactionRecord[]): TransactionRecord[] {
    return this.movable()
      ? transactions.filter((transaction) => !comesIn(transaction) && transaction.id !== this.edited())
      : [];
  }

  protected ToggleGroup(key: string): void {
    this.opened.update((opened) => new Set(toggleItem([...opened], key)));
  }

  /** Shows more rows. After the last ones, the list becomes short again. */
  protected TriggerShowMoreTransactions(): void {
    this.limit.update((limit) => (limit >= this.groups().length ? step : limit + step));
  }

  protected onTransactionEdit(event: TransactionRowEvent): void {
    this.edited.set(event.is_edit ? event.id : '');
    this.onEdit.emit(event);
  }
}
