/*
 * Shows the two records behind a paired or merged transaction and lets the member separate them.
 * Opening requests the transaction by _id and puts it into `sides` together with its counterpart,
 * which fills the table and is also a condition for the undo button. Undoing uses the same id and
 * closes the dialog with the record from the answer. Both requests report failures in the same
 * place, where a problem with undoing comes first.
 */
import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { API, HttpFailure } from '../../api/api';
import { change } from '../../change/change';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { accepted } from '../../data/data-module';
import { OverlayContent } from '../../overlay/overlay-content';
import { mayEdit } from '../../session/user-session';
import { isTransferFrom } from '../row/row-texts';
import { TransactionSides } from './transaction-sides';

interface PairMergeData {
  /**
   * Also used as text: the button puts "Un" before it, which gives "Unpair" or "Unmerge".
   */
  type: 'pair' | 'merge';
  item: TransactionRecord;
}

/** Explains why two transactions are shown as one, and can undo that. Returns the transaction after the change. */
@Component({
  selector: 'transaction-pair-merge-ov',
  imports: [pageParts, TransactionSides],
  template: `
    <div class="qf-dialog">
      <h2>This transaction is {{ data().type === 'pair' ? 'paired' : 'merged' }}</h2>
      <p>{{ explanation() }}</p>
      @if (sides().length) {
        <transaction-sides [sides]="sides()" />
      } @else if (!error()) {
        <span class="qf-skeleton" aria-busy="true"></span>
      }
      <div role="alert">
        @if (error()) {
          <field-message [text]="error()" />
        }
      </div>
      <div class="qf-dialog-actions">
        @if (can_undo()) {
          <button class="qf-button grey-dark" type="button" [busy]="undoing()" (click)="Undo()">
            Un{{ data().type }}
          </button>
        }
        <button class="qf-button" type="button" (click)="closeDialog?.()">
          {{ can_undo() ? 'Looks Good' : 'Got it' }}
        </button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
    .qf-skeleton {
      height: 200px;
      margin-top: 16px;
    }
  `,
})
export class TransactionPairMergeOv extends OverlayContent<PairMergeData, TransactionRecord> implements OnInit {
  private readonly _service = inject(TransactionsService);

  /** A split purchase is merged as a whole. */
  private readonly _id = computed(() => {
    const { type, item } = this.data();
    // For a merge, a part leads to its parent: with id 7 and parentId 3, the result is 3. Without
    // a parent, or for a pair, it is the record's own id.
    return (type === 'merge' && item.parentId) || item.id;
  });
  protected readonly sides = signal<TransactionRecord[]>([]);
  private readonly _undo = change({
    send: (_: null, once) => {
      const call = { method: 'DELETE', params: { id: this._id() } } as const;
      // Both kinds are undone with the same method and id; only the action differs.
      return this.data().type === 'pair'
        ? API.fetchV3({ ...call, action: 'budgeting/transactions/:id/pair', ...once })
        : API.fetchV3({ ...call, action: 'budgeting/transactions/:id/merge', ...once });
    },
    says: () => ['the two transactions', 'were separated'],
  });
  protected readonly undoing = this._undo.busy;
  private readonly _failed = signal('');
  protected readonly error = computed(() => this._undo.problem() || this._failed());

  protected readonly explanation = computed(() => {
    const { type, item } = this.data();
    if (type === 'merge')
      return "When you manually enter a transaction, Quillfin will automatically merge it with the corresponding transaction from your synced financial account once it's detected, helping you maintain accurate and clean records.";
    // The category alone decides the wording. Whatever isn't a transfer category is described as a
    // debt payment.
    const transfer = this._service.IsTransferCategory(item.userSubcategoryName, item.userSubcategoryId);
    return `When you make a ${transfer ? 'transfer' : 'debt payment'} Quillfin automatically pairs the transaction across both accounts, helping you maintain accurate and clean records.`;
  });
  /** If the member added both sides manually, they belong together, and can't be separated. */
  protected readonly can_undo = computed(
    () =>
      mayEdit() &&
      this.sides().length > 0 &&
      (this.data().type === 'merge' || !this.sides().every((transaction) => transaction.userCreated)),
  );

  /**
   * Angular doesn't wait for this promise, so the dialog appears at once and shows a placeholder
   * until there are sides or an error.
   */
  async ngOnInit(): Promise<void> {
    const { type } = this.data();
    try {
      const call = { method: 'GET', params: { id: this._id() }, events: false } as const;
      const own = accepted(await API.fetchV3({ ...call, action: 'budgeting/transactions/:id' }));
      const other = type === 'pair' ? own.pairedTransaction : own.mergedTransaction;
      // The order here is the order of the columns. In a merge, the counterpart comes first, and
      // also in a pair if isTransferFrom holds for the own record; otherwise the own record does.
      // Without a counterpart, `sides` stays empty and undoing isn't offered.
      if (other) this.sides.set(type === 'pair' && !isTransferFrom(own) ? [own, other] : [other, own]);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this._failed.set(failure.message);
    }
  }

  protected async Undo(): Promise<void> {
    const item = await this._undo.run(null);
    // If undoing fails, there is no record, and the dialog stays open with the message.
    if (item) this.closeDialog?.(item);
  }
}
