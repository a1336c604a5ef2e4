import { computed, Directive, output, signal, type Type } from '@angular/core';
import type { RuleChange, RuleRecord } from '../../../../contract/rules.ts';
import type { TransactionEdit } from '../../../../contract/transaction-edits.ts';
import type { SplitTransaction, TransactionChanges, TransactionRecord } from '../../../../contract/transactions.ts';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { events } from '../../core/events';
import { accepted } from '../../data/data-module';
import { onFreePlan } from '../../plans/plan-names';
import { DeleteConfirmOv } from '../../overlay/delete-confirm-ov';
import { dialogHost } from '../../overlay/modal-dialog';
import type { DialogOptions } from '../../overlay/open-dialog';
import type { OverlayContent } from '../../overlay/overlay-content';
import { offerReceipts, openReceipt } from '../receipts/open-receipt';
import { changeTexts, concernsBothSides, isChangedBy, ruleChanges, ruleOf } from './edit-changes';
import { TransactionEditBase } from './transaction-edit-base';

/** Everything that a member can do with a transaction besides editing its fields. The overlays load on demand. */
@Directive()
export abstract class TransactionEditActions extends TransactionEditBase {
  /** The transaction was split, or its parts were joined again. Other records replace it. */
  readonly regrouped = output<SplitTransaction>();
  /** Other transactions have changed too. Emits this one, as it is now. */
  readonly othersChanged = output<TransactionRecord>();

  protected readonly _dialog = dialogHost();

  protected readonly showReceipt = signal(false);
  protected readonly sharing = signal(false);
  protected readonly is_basic_user = computed(onFreePlan);
  protected readonly can_split = computed(() => {
    const { paired, status, virtualTransfer, goalId } = this.old_item();
    return !paired && !virtualTransfer && goalId === undefined && status !== 'pending';
  });

  /** The member's existing rule for this merchant. */
  protected readonly applicable_rule = computed(
    () => this._service.GetRulesByMerchantName(this.old_item().qfDisplayMerchantName)[0],
  );
  private readonly _wanted_rule = computed(() => {
    const kind = this.isDebtCategory() ? 'debt' : this.isTransferCategory() ? 'transfer' : undefined;
    return ruleOf(this.old_item(), this.edit_item(), kind);
  });
  /** The existing rule, unless it only says when the merchant is paid. */
  private readonly _acting_rule = computed(() => {
    const rule = this.applicable_rule();
    if (!rule) return null;
    const renames = rule.userDisplayMerchantName !== rule.qfDisplayMerchantName;
    const sorts = rule.userSubcategoryId > 0 || rule.labels.length > 0 || rule.ignored;
    return renames || sorts || !rule.subscription ? rule : null;
  });
  /**
   * What this edit could do to the merchant's other transactions. Both sides of a paired transfer keep their category, and
   * what is only reserved for a goal has no merchant.
   */
  protected readonly offered_rule = computed(() => {
    const { paired, virtualTransfer } = this.old_item();
    return this._acting_rule() || paired || virtualTransfer ? null : this._wanted_rule();
  });
  protected readonly ruleToggled = signal(false);
  protected readonly rule_deletion = change({
    send: ({ id }: RuleRecord, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/rules/:id', params: { id: String(id) }, ...once }),
    says: (rule) => [`the rule for ${rule.qfDisplayMerchantName}`, 'was deleted'],
  });
  /** The existing rule, if it has changed this transaction, or if this edit could be added to it. */
  protected readonly shown_rule = computed(
    () => this._acting_rule() ?? (this._wanted_rule() && this.applicable_rule()),
  );

  protected async CreateCategory(name: string): Promise<void> {
    const category = await this._Ask(
      () => import('../../categories/category-edit-ov').then((file) => file.CategoryEditOv),
      { name, income: this.edit_item().income },
    );
    if (Array.isArray(category)) this.SetCategory(category);
  }

  protected async Split(): Promise<void> {
    if (this.saving_changes() || !this.edit_item.check()) return;
    const result = await this._Ask(
      () => import('../actions/split-transaction-ov').then((file) => file.SplitTransactionOv),
      { item: this.edit_item(), changes: this.changes() },
      { withclose: false },
    );
    if (result) this.regrouped.emit(result);
  }

  protected async OpenPairMergeOverlay(type: 'pair' | 'merge'): Promise<void> {
    const undone = await this._Ask(
      () => import('../actions/transaction-pair-merge-ov').then((file) => file.TransactionPairMergeOv),
      { type, item: this.old_item() },
    );
    if (undone) await this._Renew();
  }

  protected async EditMerchantNote(): Promise<void> {
    const { userDisplayMerchantName, merchantNote: notes = '' } = this.old_item();
    const result = await this._Ask(
      () => import('../actions/transaction-merchant-notes-ov').then((file) => file.TransactionMerchantNotesOv),
      { userDisplayMerchantName, notes },
      { withclose: false },
    );
    if (!result) return;
    const item = { ...this.old_item(), merchantNote: result.note };
    this._Refresh(item);
    this.othersChanged.emit(item);
  }

  protected async Share(): Promise<void> {
    if (this.sharing()) return;
    this.sharing.set(true);
    try {
      const { shareTransaction } = await import('../actions/share-transaction');
      await shareTransaction(this._dialog, this.old_item().id);
    } catch {
      events.emit('$api:customFail');
    } finally {
      this.sharing.set(false);
    }
  }

  protected async RemoveRecurring(): Promise<void> {
    const sure = await this._dialog.Ask(
      DeleteConfirmOv,
      {
        title: 'Disabling this rule will remove the option to flag this transaction as recurring.',
        content: 'How shall we proceed?',
        deleteBtnText: 'Disable Rule',
        deleteBtnClass: 'blue',
        keepBtnText: 'Keep Rule',
      },
      { withclose: false },
    );
    if (sure) this.edit_item.patch({ subscription: false, subscriptionFrequency: null });
  }

  /** Opens the merchant's rule above this form. What the member has changed here is filled in there. */
  protected async EditRule(): Promise<void> {
    const rule = this.applicable_rule();
    if (!rule) return;
    const pending = this._wanted_rule();
    const result = await this._Ask(
      () => import('../rules/transaction-rule-ov').then((file) => file.TransactionRuleOv),
      {
        rule,
        changes: pending ? ruleChanges(rule, pending) : {},
      },
    );
    if (!result) return;
    const item = await this._Asking(async () => {
      await this._service.LoadRules();
      return this._Details();
    });
    if (!item) return;
    this._Refresh(item);
    this.othersChanged.emit(item);
  }

  /** Deletes the rule. The service also undoes its changes to this and other transactions. */
  protected async DeleteRule(): Promise<void> {
    const rule = this.applicable_rule();
    if (!rule || this.saving_changes() || this.rule_deletion.busy()) return;
    const question = {
      title: 'Are you sure you want to delete this rule?',
      deleteBtnText: 'Delete Rule &amp; Revert',
      keepBtnText: 'Cancel',
    };
    if (!(await this._dialog.Ask(DeleteConfirmOv, question, { withclose: false }))) return;
    if (!(await this.rule_deletion.run(rule))) return;
    this._service.RemoveRule(rule.id);
    await this._Renew();
  }

  protected ShowReceipt(): void {
    if (this.is_basic_user()) void offerReceipts(this._dialog);
    else this.showReceipt.set(true);
  }

  protected OpenReceiptOverlay(receipt: { url: string; name: string }): void {
    void openReceipt(this._dialog, receipt);
  }

  protected override async _BeforeSave(changes: TransactionChanges): Promise<TransactionEdit | null> {
    if (this.old_item().paired && concernsBothSides(changes) && !(await this._ConfirmTransfer(false))) return null;
    const rule = this.ruleToggled() && this.offered_rule();
    if (!rule) return changes;
    return (await this._ConfirmRule(rule)) ? { ...changes, rule } : null;
  }

  protected override _Saved(item: TransactionRecord, data: TransactionEdit): void {
    super._Saved(item, data);
    if (!data.rule) return;
    this.ruleToggled.set(false);
    this.othersChanged.emit(item);
    void this._service.LoadRules();
  }

  /**
   * Shows what the service has undone in this transaction, and in others. The form stays open only if the member has
   * changed something in it.
   */
  private async _Renew(): Promise<void> {
    const item = await this._Asking(() => this._Details());
    if (!item) return;
    const is_changed = Object.keys(this.changes()).length > 0;
    this._Refresh(item);
    if (!is_changed) this.saved.emit(item);
    this.othersChanged.emit(item);
  }

  /** A transfer shows up in two accounts, so the member sees both sides before it is changed or deleted. */
  protected async _ConfirmTransfer(is_delete: boolean): Promise<boolean> {
    const { pairedTransaction: other } = await this._Details();
    if (!other) return true;
    const own = this.edit_item();
    const paired = { ...other, amount: own.amount };
    const [transferFrom, transferTo] = this.isTransferFrom() ? [paired, own] : [own, paired];
    const sure = await this._Ask(
      () => import('../actions/transfer-confirm-ov').then((file) => file.TransferConfirmOv),
      { transferFrom, transferTo, delete: is_delete },
      { withclose: false },
    );
    return sure === true;
  }

  /** A new rule also changes existing transactions, so the member first sees which ones. */
  private async _ConfirmRule(rule: RuleChange): Promise<boolean> {
    const { id, qfDisplayMerchantName: merchant } = this.old_item();
    const answer = accepted(
      await API.fetchV3({
        method: 'POST',
        action: 'budgetingsearch/merchant-transactions',
        data: { qfDisplayMerchantName: merchant },
        events: false,
      }),
    );
    // A rule about income leaves purchases in their category.
    const earned = this._service.IsEarned(rule.userSubcategoryId);
    const ruleFor = ({ income }: TransactionRecord): RuleChange =>
      earned && !income ? { ...rule, userSubcategoryId: -1 } : rule;
    const transactions = answer.transactions.filter((other) => other.id !== id && isChangedBy(ruleFor(other), other));
    if (!transactions.length) return true;
    const changes = changeTexts(rule, transactions, this.edit_item().userSubcategoryName);
    const sure = await this._Ask(
      () => import('../actions/save-confirm-ov').then((file) => file.SaveConfirmOv),
      { transactions, merchant, changes, applyBtnText: 'Change All' },
      { withclose: false },
    );
    return sure === true;
  }

  protected async _Details(): Promise<TransactionRecord> {
    const params = { id: this.old_item().id };
    return accepted(await API.fetchV3({ method: 'GET', action: 'budgeting/transactions/:id', params, events: false }));
  }

  private async _Ask<D, R>(
    load: () => Promise<Type<OverlayContent<D, R>>>,
    data: D,
    options?: DialogOptions,
  ): Promise<R | null> {
    const overlay = await load().catch(() => null);
    if (overlay) return this._dialog.Ask(overlay, data, options);
    events.emit('$api:customFail');
    return null;
  }
}
