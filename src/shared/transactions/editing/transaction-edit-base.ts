import { computed, Directive, inject, input, linkedSignal, output, signal, untracked } from '@angular/core';
import type { Priority, Receipt, TransactionChanges, TransactionRecord } from '../../../../contract/transactions.ts';
import { API, HttpFailure } from '../../api/api';
import { MarkViewedTransaction } from '../../money/_utils';
import type { CategoryPair } from '../../money/queries';
import { TransactionsService } from '../../money/transactions-service';
import { accepted } from '../../data/data-module';
import { isTransferFrom } from '../row/row-texts';
import { changesOf, errorsOf } from './edit-changes';

/** The base of components that edit a transaction in place. */
@Directive()
export abstract class TransactionEditBase {
  readonly item = input.required<TransactionRecord>();
  /** Emits the new record after the service has saved a change. */
  readonly saved = output<TransactionRecord>();
  readonly cancelled = output();
  readonly deleted = output();

  protected readonly _service = inject(TransactionsService);

  // The transaction exists three times, because the list may load again while the member is typing. `item` then changes;
  // `old_item` stays as it was when the form opened; `edit_item` is a copy of it with the member's changes.
  protected readonly old_item = linkedSignal({
    source: computed(() => this.item().id),
    computation: () => untracked(this.item),
  });
  protected readonly edit_item = linkedSignal(() => structuredClone(this.old_item()));
  protected readonly changes = computed(() => changesOf(this.old_item(), this.edit_item()));

  protected readonly saving_changes = signal(false);
  /** The message after a failed save. The member's changes stay. */
  protected readonly api_error_msg = signal('');
  private readonly _tried = signal(false);
  /** Errors only show after the member has tried to save. */
  protected readonly errors = computed((): ReturnType<typeof errorsOf> =>
    this._tried() ? errorsOf(this.edit_item()) : {},
  );

  protected readonly isTransferCategory = computed(() => {
    const { userSubcategoryName: name, userSubcategoryId: id } = this.edit_item();
    return this._service.IsTransferCategory(name, id);
  });
  protected readonly isDebtCategory = computed(() => {
    const { userSubcategoryName: name, userSubcategoryId: id } = this.edit_item();
    return this._service.IsDebtCategory(name, id);
  });
  protected readonly isTransferFrom = computed(() => isTransferFrom(this.old_item()));

  /** The two sides of a transfer belong together, so one of them can't get another category. */
  protected readonly has_category_edit_ability = computed(() => !this.old_item().paired);
  /** The amounts of synced transactions come from the bank, and the parts of a split must add up to the whole. */
  protected readonly has_amount_edit_ability = computed(() => {
    const { userCreated, virtualTransfer, parentId } = this.old_item();
    return (userCreated || virtualTransfer === true) && !parentId;
  });

  protected SetName(userDisplayMerchantName: string): void {
    this._Set({ userDisplayMerchantName });
  }

  /**
   * Changes the category. Only transfers can have a goal, and only transfers and debt payments can have a second
   * account.
   */
  protected SetCategory(pair: CategoryPair | null): void {
    if (!pair) return;
    const [userSubcategoryName, userSubcategoryId] = pair;
    this._Set({ userSubcategoryName, userSubcategoryId });
    if (!this.isTransferCategory() && !this.old_item().virtualTransfer) this.SetGoalId(null);
    if (!this.isTransferCategory() && !this.isDebtCategory())
      this._Set({ accountIdTo: undefined, accountIdFrom: undefined });
  }

  protected SetAmount(amount: number | null): void {
    this._Set({ amount: amount ?? 0 });
  }

  protected SetPriority(priority: Priority): void {
    this._Set({ priority });
  }

  protected SetLabel(labels: string[]): void {
    this._Set({ labels });
  }

  protected SetNote(note: string): void {
    this._Set({ note });
  }

  protected SetIgnore(ignored: boolean): void {
    this._Set({ ignored });
  }

  protected SetAccountIdTo(id: string): void {
    this._Set({ accountIdTo: id || undefined });
  }

  protected SetAccountIdFrom(id: string): void {
    this._Set({ accountIdFrom: id || undefined });
  }

  protected SetGoalId(id: number | null): void {
    this._Set({ goalId: id ?? undefined });
  }

  protected SetAttachments(attachments: Receipt[]): void {
    this._Set({ attachments });
  }

  protected Cancel(): void {
    if (!this.saving_changes()) this.cancelled.emit();
  }

  protected async Save(): Promise<void> {
    if (this.saving_changes()) return;
    this._tried.set(true);
    if (Object.keys(this.errors()).length) return;
    const data = this.changes();
    if (!Object.keys(data).length) return this.cancelled.emit();
    const old = this.old_item();
    await this._Saving(async () => {
      if (!(await this._BeforeSave(data))) return;
      const item = await this._Post(data);
      this.saved.emit({ ...item, userOpened: true, needsConfirmation: false });
      void this._MarkViewed(old);
    });
  }

  /**
   * For pages with their own buttons: saves the changes, and marks the transaction as seen. Returns null if that fails.
   */
  async Confirm(): Promise<TransactionRecord | null> {
    if (this.saving_changes()) return null;
    this._tried.set(true);
    if (Object.keys(this.errors()).length) return null;
    const [old, data] = [this.old_item(), this.changes()];
    let confirmed: TransactionRecord | null = null;
    await this._Saving(async () => {
      if (!(await this._BeforeSave(data))) return;
      const item = Object.keys(data).length ? await this._Post(data) : old;
      await MarkViewedTransaction(old, true, this._service, old.userSubcategoryId);
      confirmed = { ...item, userOpened: true, needsConfirmation: false };
    });
    return confirmed;
  }

  /** Only for transactions that the member added manually. */
  protected async DeleteTransaction(confirm: () => Promise<boolean | null>): Promise<void> {
    if (this.saving_changes() || !(await confirm())) return;
    await this._Saving(async () => {
      const params = { id: this.old_item().id };
      accepted(await API.fetchV3({ method: 'DELETE', action: 'budgeting/transactions/:id', params, events: false }));
      this.deleted.emit();
    });
  }

  /** Asks the member for any confirmations that are needed. Returns false to cancel saving. */
  protected abstract _BeforeSave(changes: TransactionChanges): Promise<boolean>;

  protected async _Post(data: TransactionChanges): Promise<TransactionRecord> {
    const params = { id: this.old_item().id };
    const item = accepted(
      await API.fetchV3({ method: 'POST', action: 'budgeting/transactions/:id', params, data, events: false }),
    );
    if (data.labels) void this._service.LoadLabels(false, true);
    return item;
  }

  protected async _Saving(work: () => Promise<void>): Promise<void> {
    this.saving_changes.set(true);
    this.api_error_msg.set('');
    try {
      await work();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.api_error_msg.set(failure.message);
    } finally {
      this.saving_changes.set(false);
    }
  }

  /** A transaction that was edited counts as seen. If marking it fails, the change is still saved. */
  private async _MarkViewed(old: TransactionRecord): Promise<void> {
    await MarkViewedTransaction(old, true, this._service, old.userSubcategoryId).catch(() => null);
    await this._service.GetTransactionToReview(true);
  }

  protected _Set(changes: Partial<TransactionRecord>): void {
    this.edit_item.update((item) => ({ ...item, ...changes }));
  }
}
