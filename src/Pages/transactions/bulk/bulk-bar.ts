/*
 * Applies one action to all selected transactions. An action first collects its details or a
 * confirmation through dialogs, which yields the changes to make, or null if the member cancels.
 * The changes then go out in a single request, and the page is loaded again. Only one action runs
 * at a time, from the first dialog to the end of the reload.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { BulkChanges } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import type { CategoryPair } from '../../../shared/money/queries';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { events } from '../../../shared/core/events';
import { type Confirmation, DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CategoryEditOv } from '../../../shared/categories/category-edit-ov';
import { TransactionPages } from '../transaction-pages';
import { CategorySelectPopup, LabelsSelectPopup, PrioritySelectPopup } from './select-popups';
import { BulkSelection } from './selection';
import { changeQuestion, deleteQuestion, failureText, ignoreQuestion } from './texts';

type Action = 'reviewed' | 'categories' | 'labels' | 'priority' | 'ignore' | 'delete';

/** Actions for all selected transactions. */
@Component({
  selector: 'bulk-bar',
  imports: [pageParts],
  templateUrl: 'bulk-bar.html',
  styleUrl: 'bulk-bar.scss',
  host: { role: 'region', 'aria-label': 'Selected transactions' },
})
export class BulkBar {
  protected readonly selection = inject(BulkSelection);
  private readonly _pages = inject(TransactionPages);
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  protected readonly bulk_total_selection = computed(() => this.selection.ids().size);
  protected readonly bulk_active = signal<Action | null>(null);
  private readonly _change = change({
    send: (data: BulkChanges & { transactionIds: string[] }, once) =>
      API.fetchV3({
        method: 'POST',
        action: 'budgeting/transactions/bulk-edit',
        data,
        timeout: 60_000,
        ...once,
      }),
    says: ({ transactionIds: { length } }) =>
      length === 1 ? ['one transaction', 'was changed'] : [`${length} transactions`, 'were changed'],
  });
  protected readonly bulk_loading = this._change.busy;
  /** If all selected transactions are already ignored, the button includes them again. */
  protected readonly ignores = computed(() => {
    const selected = this.selection.selected();
    // One transaction that isn't ignored is enough to offer “Ignore”. An empty selection does the
    // same, so the button doesn't switch its text without a reason.
    return !selected.length || selected.some(({ ignored }) => !ignored);
  });
  protected readonly actions = computed((): { key: Action; text: string }[] => [
    { key: 'reviewed', text: 'Reviewed' },
    { key: 'categories', text: 'Category' },
    { key: 'labels', text: 'Labels' },
    { key: 'priority', text: 'Priority' },
    { key: 'ignore', text: this.ignores() ? 'Ignore' : 'Remove Ignore' },
    { key: 'delete', text: 'Delete' },
  ]);

  protected async BulkEdit(action: Action): Promise<void> {
    // The active action also serves as a lock, which covers the time when a dialog is open and no
    // request is running yet.
    if (this.bulk_active() || !this.bulk_total_selection()) return;
    this.bulk_active.set(action);
    const changes = await this._Changes(action);
    if (changes) await this._BulkSave(changes);
    this.bulk_active.set(null);
  }

  /** Asks what to change; null if the member cancels. */
  private async _Changes(action: Action): Promise<BulkChanges | null> {
    const count = this.bulk_total_selection();
    if (action === 'delete') {
      // Only transactions that the member created can be deleted, so the question gets their
      // number next to the total. _BulkSave applies the same filter.
      const by_hand = this.selection.selected().filter(({ userCreated }) => userCreated).length;
      return (await this._Sure(deleteQuestion(count, by_hand)))
        ? { delete: true, accounts: this._pages.accounts }
        : null;
    }
    if (action === 'ignore') {
      const ignored = this.ignores();
      return (await this._Sure(ignoreQuestion(count, ignored))) ? { ignored } : null;
    }
    const changes = action === 'reviewed' ? { reviewed: true as const } : await this._Choice(action);
    // Members who used "select all" may not know how many transactions that includes.
    return changes && (!this.selection.bulk_selected() || (await this._Sure(changeQuestion(count)))) ? changes : null;
  }

  private async _Choice(action: 'categories' | 'labels' | 'priority'): Promise<BulkChanges | null> {
    const host = this._dialog;
    if (action === 'labels') {
      // Not awaited, so that the popup opens at once.
      void this._service.LoadLabels();
      const labels = await host.Ask(LabelsSelectPopup, {}, { withclose: false });
      return labels && { labels };
    }
    if (action === 'priority') {
      const priority = await host.Ask(PrioritySelectPopup, {}, { withclose: false });
      return priority && { priority };
    }
    let selected: CategoryPair | undefined;
    // Repeats until the member picks a category or cancels. Creating one leads back to the popup
    // with the new category selected, and cancelling the creation leads back with the earlier
    // selection.
    for (;;) {
      const choice = await host.Ask(CategorySelectPopup, { selected }, { withclose: false });
      if (choice?.type !== 'create') return choice && { userSubcategoryId: choice.id };
      // The new category is suggested as income only if all selected transactions are income.
      const income = this.selection.selected().every((transaction) => transaction.income);
      const answer = await host.Ask(CategoryEditOv, { name: choice.name, income });
      if (Array.isArray(answer)) selected = answer;
    }
  }

  private async _BulkSave(changes: BulkChanges): Promise<void> {
    // A deletion leaves out transactions that the member didn't create. Other changes apply to all
    // selected ones.
    const rows = this.selection.selected().filter(({ userCreated }) => userCreated || !changes.delete);
    const answer = await this._change.run({ ...changes, transactionIds: rows.map(({ id }) => id) });
    // The request can succeed as a whole while some transactions fail, so this is reported
    // separately.
    if (answer?.failedCount) events.emit('$app:error', { title: null, content: failureText(answer.failedReason) });
    // Runs after a failure too, so that the list shows what is actually stored.
    await this._pages.Reload();
    // Without an answer the selection stays, and the member can try again without selecting
    // everything anew.
    if (answer) this.selection.End();
    void this._service.GetTransactionToReview(true);
    if (changes.labels) void this._service.LoadLabels();
  }

  private async _Sure(question: Confirmation): Promise<boolean> {
    // Closing the dialog in another way doesn't give true and therefore counts as a no.
    return (await this._dialog.Ask(DeleteConfirmOv, question, { withclose: false })) === true;
  }
}
