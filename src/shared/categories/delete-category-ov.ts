/*
 * Asks the member to confirm a deletion, and to choose another category if there may be
 * transactions to move. The transactions are counted when the dialog opens, and the text, the
 * dropdown and the state of the Delete button are all computed from that count. A successful
 * deletion closes the dialog with true; after a failed one it stays open and counts again.
 */
import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import type { CategoryRecord } from '../../../contract/categories.ts';
import { API } from '../api/api';
import { change } from '../change/change';
import { pageParts } from '../forms/page-parts';
import { subcategories } from '../money/queries';
import { TransactionsService } from '../money/transactions-service';
import { OverlayContent } from '../overlay/overlay-content';
import { DropDownCategory } from './picker/dropdown-category';

/** Deletes a category after asking where to move its transactions. Returns true once that is done. */
@Component({
  selector: 'delete-category-ov',
  imports: [DropDownCategory, pageParts],
  template: `
    <div class="qf-dialog">
      <h2>{{ title() }}</h2>
      <p [attr.aria-busy]="count() === null">{{ content() }}</p>
      @if (showCategoryDropdown()) {
        <ng-dropdown-category
          label="Move them to"
          [can_add]="false"
          [items]="categoryItems()"
          [value]="target()"
          (valueChange)="target.set($event?.[1] ?? null)"
        />
      }
      <div role="alert">
        @if (deleting.problem()) {
          <field-message [text]="deleting.problem()" />
        }
      </div>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="keepIt()">Keep It</button>
        <button
          class="qf-button red"
          type="button"
          [disabled]="disableDeleteBtn()"
          [busy]="deleting.busy()"
          (click)="deleteIt()"
        >
          Delete
        </button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
    ng-dropdown-category {
      display: block;
      margin-top: 18px;
    }
  `,
})
export class DeleteCategoryOv extends OverlayContent<{ category: CategoryRecord }, boolean> implements OnInit {
  private readonly _service = inject(TransactionsService);

  /** How many transactions the category has: null while loading, -1 if it is unknown. */
  protected readonly count = signal<number | null>(null);
  protected readonly target = signal<number | null>(null);
  protected readonly deleting = change({
    // The target is undefined only when the count is 0, because the button is disabled for any
    // other count until one is chosen.
    send: (mappedCategoryId: number | undefined, once) =>
      API.fetchV3({
        method: 'POST',
        action: 'budgeting/categories/delete/:id',
        params: { id: String(this.data().category.userCategoryId) },
        data: { mappedCategoryId },
        ...once,
      }),
    says: () => [`the category “${this.data().category.userCategoryName}”`, 'was deleted'],
  });

  protected readonly title = computed(() => `Delete "${this.data().category.userCategoryName}"?`);
  protected readonly content = computed(() => {
    const count = this.count();
    // Subcategories that are already deleted don't count, so a group with nothing else gets no
    // extra sentence.
    const has_parts = subcategories(this.data().category).some(({ isDeleted }) => !isDeleted);
    const together = has_parts ? ' Its subcategories go with it.' : '';
    if (count === null) return 'Looking for its transactions…';
    if (count === 0) return `It has no transactions.${together} You can restore it later.`;
    // An unknown count of -1 gives "its transactions", 1 gives "its transaction", and 5 gives "its
    // 5 transactions".
    const how_many = count < 0 ? 'its transactions' : count === 1 ? 'its transaction' : `its ${count} transactions`;
    return `Choose another category for ${how_many}.${together} You can restore it later, without them.`;
  });
  /**
   * While loading, null is treated as 0 and the dropdown stays away. An unknown count of -1 does
   * show it, as there may be transactions to move.
   */
  protected readonly showCategoryDropdown = computed(() => (this.count() ?? 0) !== 0);
  protected readonly disableDeleteBtn = computed(
    () => this.count() === null || (this.showCategoryDropdown() && this.target() === null),
  );
  protected readonly categoryItems = computed(() => {
    // Transfers and debt payments need more than a category, so transactions can't be moved there.
    const special = [this._service.GetTransferCategory(), this._service.GetDebtPaymentCategory()];
    // A special category that isn't found turns into an empty array, which flatMap drops, so the
    // list holds nothing but ids.
    const skip = special.flatMap((category) => category?.userCategoryId ?? []);
    return this._service.GetCategories(false, [this.data().category.userCategoryId, ...skip]);
  });

  ngOnInit(): void {
    void this._Count();
  }

  /**
   * Runs at the start and after a failed deletion. The old count stays until the new one arrives:
   * if 0 becomes 2 and no target is chosen, the dropdown appears and Delete is disabled.
   */
  private async _Count(): Promise<void> {
    const { userCategoryId: id, isSubcategory } = this.data().category;
    const filter = isSubcategory ? { categories: [id] } : { parentCategories: [id] };
    const options = { method: 'POST', retry: 1, events: false } as const;
    // A failed request becomes null and then -1, so the member can still go on, and ngOnInit,
    // which doesn't wait, leaves no unhandled rejection.
    const answer = await API.fetchV3({ ...options, action: 'budgetingsearch/summary', data: filter }).catch(() => null);
    this.count.set(!answer || answer.error ? -1 : answer.totalTransactions);
  }

  protected keepIt(): void {
    this.closeDialog?.(false);
  }

  protected async deleteIt(): Promise<void> {
    if (this.disableDeleteBtn()) return;
    // A null result means that the deletion failed or its outcome is unknown. If the member has
    // left the page, this never resolves, so nothing below runs.
    if (await this.deleting.run(this.target() ?? undefined)) return this.closeDialog?.(true);
    // The category may have got a transaction meanwhile.
    await this._Count();
  }
}
