import { computed, Directive, inject, input, linkedSignal, output, signal } from '@angular/core';
import type { TransactionEdit } from '../../../../contract/transaction-edits.ts';
import type { TransactionChanges, TransactionRecord } from '../../../../contract/transactions.ts';
import { API, HttpFailure } from '../../api/api';
import { change } from '../../change/change';
import { draft } from '../../change/draft';
import type { CategoryPair } from '../../money/queries';
import { TransactionsService } from '../../money/transactions-service';
import { changedFields } from '../../util/diff';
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

  /** The transaction with what the member has changed. It follows the list, which may load again meanwhile. */
  protected readonly edit_item = draft({
    start: this.item,
    about: () => this.item().id,
    check: errorsOf,
    send: (_item, once, data: TransactionEdit): Promise<TransactionRecord> =>
      API.fetchV3({
        method: 'POST',
        action: 'budgeting/transactions/:id',
        params: { id: this.old_item().id },
        // A transaction that was edited counts as seen.
        data: { ...data, reviewed: true },
        ...once,
      }),
    says: ({ userDisplayMerchantName: name }) => [`your change to ${name}`, 'was saved'],
  });
  /** The transaction without these changes. */
  protected readonly old_item = computed(() => this.edit_item.before());
  protected readonly changes = computed(() => changesOf(this.old_item(), this.edit_item()));
  /** Asks the member if changes would be lost. */
  readonly mayDiscard = this.edit_item.mayDiscard;

  protected readonly deletion = change({
    send: (id: string, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/transactions/:id', params: { id }, ...once }),
    says: () => [this.old_item().userDisplayMerchantName, 'was deleted'],
  });
  /** The member is asked something before the change is saved. */
  private readonly _asking = signal(false);
  private readonly _ask_problem = signal('');
  protected readonly saving_changes = computed(() => this._asking() || this.edit_item.busy() || this.deletion.busy());
  /** The message after a failed save. The member's changes stay. */
  protected readonly api_error_msg = (): string =>
    [this._ask_problem(), this.edit_item.problem(), this.deletion.problem()].find(Boolean) ?? '';

  protected readonly isTransferCategory = computed(() => {
    const { userSubcategoryName: name, userSubcategoryId: id } = this.edit_item();
    return this._service.IsTransferCategory(name, id);
  });
  protected readonly isDebtCategory = computed(() => {
    const { userSubcategoryName: name, userSubcategoryId: id } = this.edit_item();
    return this._service.IsDebtCategory(name, id);
  });
  protected readonly isTransferFrom = computed(() => isTransferFrom(this.edit_item()));

  /** The two sides of a transfer belong together, so one of them can't get another category. */
  protected readonly has_category_edit_ability = computed(() => !this.old_item().paired);
  /** The amounts of synced transactions come from the bank, and the parts of a split must add up to the whole. */
  protected readonly has_amount_edit_ability = computed(() => {
    const { userCreated, virtualTransfer, parentId } = this.old_item();
    return (userCreated || virtualTransfer === true) && !parentId;
  });

  /** Banks know when and where money moved. Only transactions that came from the member can be corrected. */
  protected readonly has_facts_edit_ability = computed(() => {
    const { userCreated, parentId } = this.old_item();
    return userCreated && !parentId;
  });
  private readonly _chose_type = linkedSignal({
    source: computed(() => this.item().id),
    computation: (): boolean => false,
  });

  /**
   * Changes the category. Only transfers can have a goal, and only transfers and debt payments can have a second
   * account. Both return with the old category. What the member has typed becomes income in a category for income, unless
   * they have chosen its type.
   */
  protected SetCategory(pair: CategoryPair | null): void {
    if (!pair) return;
    const [userSubcategoryName, userSubcategoryId] = pair;
    const { accountIdTo, accountIdFrom, goalId, userSubcategoryId: old, income: was, imported } = this.old_item();
    const follows = this.has_facts_edit_ability() && !imported && !this._chose_type();
    const earns = this._service.IsEarned(userSubcategoryId) && !this._service.IsEarned(old);
    const income = follows ? was || earns : this.edit_item().income;
    const is_back = userSubcategoryId === old && this.edit_item().userSubcategoryId !== old && income === was;
    this.edit_item.patch({ userSubcategoryName, userSubcategoryId, income });
    if (is_back) return this.edit_item.patch({ accountIdTo, accountIdFrom, goalId });
    if (!this.isTransferCategory() && !this.old_item().virtualTransfer) this.SetGoalId(null);
    if (!this.isTransferCategory() && !this.isDebtCategory())
      this.edit_item.patch({ accountIdTo: undefined, accountIdFrom: undefined });
  }

  protected SetName(userDisplayMerchantName: string): void {
    this.edit_item.patch({ userDisplayMerchantName });
  }

  protected SetIgnore(ignored: boolean): void {
    this.edit_item.patch({ ignored });
  }

  protected SetAmount(amount: number | null): void {
    this.edit_item.patch({ amount: amount ?? 0 });
  }

  protected SetDateInput(day: string): void {
    this.edit_item.patch({ transactionDatetime: day && `${day}T23:59:59` });
  }

  /** What a card receives is a refund, so it doesn't stay in "Income". */
  protected SetAccountId(accountId: string): void {
    if (!accountId) return;
    this._SetAccount({ accountId });
    const { income, userSubcategoryId: id } = this.edit_item();
    const is_unsorted = income && id === this._service.GetIncomeCategory()?.userSubcategoryId;
    if (!is_unsorted || !this._service.IsLenderAccount(accountId)) return;
    const old = this.old_item();
    const category = this._service.IsEarned(old.userSubcategoryId) ? this._service.GetUncategorizedCategory() : old;
    if (!category) return;
    const { userSubcategoryId, userSubcategoryName } = category;
    this.edit_item.patch({ userSubcategoryId, userSubcategoryName });
  }

  /**
   * The old category returns if it fits the type. If not, income starts with "Income", and spending has no category yet. What
   * a card receives is a refund, so it keeps its category.
   */
  protected SetType(type: 'expense' | 'income'): void {
    const income = type === 'income';
    const { income: before, userSubcategoryId: id, accountId, accountIdTo, accountIdFrom } = this.edit_item();
    const old = this.old_item();
    this._chose_type.set(true);
    // Money that comes in is from the other account.
    this.edit_item.patch({
      income,
      ...(income !== before && { accountIdTo: accountIdFrom, accountIdFrom: accountIdTo }),
    });
    if (income === this._service.IsEarned(id) || (income && this._service.IsLenderAccount(accountId))) return;
    const unsorted = income ? this._service.GetIncomeCategory() : this._service.GetUncategorizedCategory();
    const fits = income === old.income || income === this._service.IsEarned(old.userSubcategoryId);
    const category = fits ? old : unsorted;
    if (category) this.SetCategory([category.userSubcategoryName, category.userSubcategoryId]);
  }

  protected SetAccountIdTo(id: string): void {
    this._SetAccount({ accountIdTo: id || undefined });
  }

  protected SetAccountIdFrom(id: string): void {
    this._SetAccount({ accountIdFrom: id || undefined });
  }

  /** The goal of a transfer has its money in one of the accounts. */
  private _SetAccount(account: Partial<TransactionRecord>): void {
    this.edit_item.patch(account);
    const { accountId, accountIdTo, accountIdFrom, goalId = '' } = this.edit_item();
    const holds = this._service.FindGoal(goalId)?.accountId;
    if (holds && ![accountId, accountIdTo, accountIdFrom].includes(holds)) this.SetGoalId(null);
  }

  protected SetGoalId(id: number | null): void {
    this.edit_item.patch({ goalId: id ?? undefined });
  }

  protected Cancel(): void {
    if (!this.saving_changes()) this.cancelled.emit();
  }

  protected async Save(): Promise<void> {
    if (this.saving_changes() || !this.edit_item.check()) return;
    const changes = this.changes();
    if (!Object.keys(changes).length) return this.cancelled.emit();
    const data = await this._Asking(() => this._BeforeSave(changes));
    const item = data && (await this.edit_item.send({ ...data, ...this.changes() }));
    if (item) this._Saved(item, data);
  }

  /**
   * For pages with their own buttons: saves the changes, and marks the transaction as seen. Returns null if that fails.
   */
  async Confirm(): Promise<TransactionRecord | null> {
    if (this.saving_changes() || !this.edit_item.check()) return null;
    const data = await this._Asking(() => this._BeforeSave(this.changes()));
    const item = data && (await this.edit_item.send({ ...data, ...this.changes() }));
    if (item) this._service.UpdatePendingReview([item]);
    return item;
  }

  /** Only for transactions that the member added manually. */
  protected async DeleteTransaction(confirm: () => Promise<boolean | null>): Promise<void> {
    if (this.saving_changes() || !(await this._Asking(confirm))) return;
    if (await this.deletion.run(this.old_item().id)) this.deleted.emit();
  }

  /** Asks the member whatever has to be known first. Returns what to save, or null to cancel. */
  protected abstract _BeforeSave(changes: TransactionChanges): Promise<TransactionEdit | null>;

  protected _Saved(item: TransactionRecord, data: TransactionEdit): void {
    if (data.labels) void this._service.LoadLabels();
    this._service.UpdatePendingReview([item]);
    this.saved.emit(item);
    void this._service.GetTransactionToReview(true);
  }

  /** Questions may need data from the service. If it can't be loaded, the form says so. */
  protected async _Asking<T>(ask: () => Promise<T>): Promise<T | null> {
    this._asking.set(true);
    this._ask_problem.set('');
    try {
      return await ask();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this._ask_problem.set(failure.message);
      return null;
    } finally {
      this._asking.set(false);
    }
  }

  /** Takes over what has changed elsewhere. The member's own changes stay. */
  protected _Refresh(item: TransactionRecord): void {
    const typed = changedFields(this.old_item(), this.edit_item());
    this.edit_item.set(item);
    this.edit_item.saved();
    if (Object.keys(typed).length) this.edit_item.patch(typed);
  }
}
