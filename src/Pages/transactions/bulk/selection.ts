import { computed, inject, Injectable, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionPages } from '../transaction-pages';

type Row = Pick<TransactionRecord, 'id' | 'status'>;

/** The selected rows. `all` is true after "select all", which leaves out rows that can't be selected. */
export interface Ticked {
  ids: ReadonlySet<string>;
  all: boolean;
}
export const none: Ticked = { ids: new Set(), all: false };

export const tickAll = (rows: readonly Row[], on: boolean): Ticked =>
  on ? { ids: new Set(rows.filter(({ status }) => status !== 'pending').map(({ id }) => id)), all: true } : none;

export function tickOne(rows: readonly Row[], { ids }: Ticked, id: string, on: boolean): Ticked {
  const next = new Set(ids);
  if (on) next.add(id);
  else next.delete(id);
  return { ids: next, all: rows.every((row) => next.has(row.id)) };
}

/** The transactions that the member has selected to change together. */
@Injectable()
export class BulkSelection {
  readonly selecting = signal(false);
  private readonly _ticked = signal(none);
  private readonly _pages = inject(TransactionPages);

  readonly ids = computed(() => this._ticked().ids);
  readonly selected = computed(() => this._pages.transactionData().filter(({ id }) => this.ids().has(id)));
  /** Whether all transactions are selected. It becomes false when new ones are loaded. */
  readonly bulk_selected = computed(() => {
    const all = this._pages.transactionData().every(({ id, status }) => status === 'pending' || this.ids().has(id));
    return this._ticked().all && this.ids().size > 0 && all;
  });

  /** Selects all transactions, including those that the member hasn't scrolled to yet. */
  async BulkSelect(checked: boolean): Promise<void> {
    if (checked) await this._pages.Rest();
    this._ticked.set(tickAll(this._pages.transactionData(), checked));
  }

  TransactionSelect(id: string, checked: boolean): void {
    this._ticked.update((ticked) => tickOne(this._pages.transactionData(), ticked, id, checked));
  }

  Begin(): void {
    this.selecting.set(true);
  }

  End(): void {
    this.selecting.set(false);
    this._ticked.set(none);
  }
}
