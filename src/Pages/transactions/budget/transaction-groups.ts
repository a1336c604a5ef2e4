import { DragDropModule } from '@angular/cdk/drag-drop';
import { booleanAttribute, Component, computed, input, output, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { Icon } from '../../../shared/display/icon';
import { TransactionMerchantItemComp } from '../../../shared/transactions/merchants/transaction-merchant-item';
import { comesIn } from '../../../shared/transactions/row/row-texts';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { byMerchant, eachAlone } from './merchant-groups';

/** Rows that show at first, and more with each tap. */
const step = 10;

/** A few transactions of a line, those of a merchant folded into one row. */
@Component({
  selector: 'transaction-groups',
  imports: [DragDropModule, Icon, TransactionItemComp, TransactionMerchantItemComp],
  templateUrl: 'transaction-groups.html',
  styleUrl: 'transaction-groups.scss',
})
export class TransactionGroups {
  readonly transactions = input.required<readonly TransactionRecord[]>();
  /** False where all are from one merchant, or where it isn't the merchant that matters. */
  readonly grouped = input(false, { transform: booleanAttribute });
  /** They can be dragged to another list, a merchant with all that was bought there. */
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
  /** Whoever edits a row means to select text, not to drag. */
  protected readonly edited = signal('');

  /** What came back was neither needed nor wanted. */
  protected Movable(transactions: readonly TransactionRecord[]): TransactionRecord[] {
    return this.movable() ? transactions.filter((one) => !comesIn(one) && one.id !== this.edited()) : [];
  }

  protected ToggleGroup(key: string): void {
    this.opened.update((opened) => {
      const next = new Set(opened);
      if (!next.delete(key)) next.add(key);
      return next;
    });
  }

  /** After the last ones it begins anew. */
  protected TriggerShowMoreTransactions(): void {
    this.limit.update((limit) => (limit >= this.groups().length ? step : limit + step));
  }

  protected onTransactionEdit(event: TransactionRowEvent): void {
    this.edited.set(event.is_edit ? event.id : '');
    this.onEdit.emit(event);
  }
}
