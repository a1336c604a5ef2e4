/*
 * Lets the member pick the spending categories for the budget and hides the rest. Loading fetches
 * the categories and their transaction counts together, remembers what was hidden and selects
 * everything else. Toggling changes only the local selection. If unselected categories have
 * transactions, a second screen comes before saving. Saving sends the complete list of hidden ids,
 * and the dialog closes with true only if that worked.
 */
import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import type { CategoryRecord } from '../../../../../contract/categories.ts';
import { changedSince } from '../../../../../contract/lists.ts';
import { API, HttpFailure } from '../../../../shared/api/api';
import { pageParts } from '../../../../shared/forms/page-parts';
import { TransactionsService } from '../../../../shared/money/transactions-service';
import { CategoryEditOv } from '../../../../shared/categories/category-edit-ov';
import { CategoryMark } from '../../../../shared/categories/category-mark';
import { hiddenOf } from '../../../../shared/categories/category-tree';
import { saveHidden } from '../../../../shared/categories/save-hidden';
import { change } from '../../../../shared/change/change';
import { accepted } from '../../../../shared/data/data-module';
import { subcategories } from '../../../../shared/money/queries';
import { dialogHost } from '../../../../shared/overlay/modal-dialog';
import { OverlayContent } from '../../../../shared/overlay/overlay-content';
import { toggleSelection } from './category-selection';

const shown_at_first = 5;

/**
 * The member chooses which spending categories the budget uses. The others are hidden. Returns true if the choice was
 * saved.
 */
@Component({
  selector: 'custom-categories-setup-ov',
  imports: [CategoryMark, pageParts],
  templateUrl: 'custom-categories-setup-ov.html',
  styleUrl: 'custom-categories-setup-ov.scss',
})
export class CustomCategoriesSetupOv extends OverlayContent<object, true> implements OnInit {
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  protected readonly fetchingCategories = signal(true);
  protected readonly loaded = signal(false);
  private readonly _change = change({
    send: async (hidden: number[], once) => {
      // The list is worked out in a callback from three states: hidden at loading, wanted by the
      // member, and the one that saveHidden passes in.
      await saveHidden(this._service, (now) => changedSince(this._hidden, hidden, now), once);
      // Part of the same promise, so sending isn't finished until the categories have been loaded
      // again.
      await this._service.LoadCategories();
    },
    says: () => ['your categories', 'were saved'],
  });
  protected readonly saving_changes = this._change.busy;
  /** The categories that were hidden before. */
  private _hidden: readonly number[] = [];
  private readonly _failed = signal('');
  /**
   * A problem with saving takes precedence over a failure to load.
   */
  protected readonly api_fail_err = computed(() => this._change.problem() || this._failed());
  protected readonly screen = signal<1 | 2>(1);
  protected readonly categorySelected = signal<readonly number[]>([]);
  private readonly _counts = signal<Readonly<Record<number, number>>>({});

  /**
   * Main categories with their parts that aren't deleted. Hidden ones aren't filtered out here,
   * because the member must be able to select them again. Whatever this list omits, such as
   * income, has to be carried over in Next.
   */
  protected readonly categoriesList = computed(() =>
    this._service
      .GetCategoryData(undefined, false)
      .filter(({ userCategoryName: name, userCategoryId: id, income }) => {
        const { IsTransferCategory, IsUncatCategory } = this._service;
        // Debts are budgeted by account, not by category.
        return (
          !income &&
          !IsTransferCategory(name, id) &&
          !IsUncatCategory(name, id) &&
          !this._service.IsDebtCategory(name, id)
        );
      })
      .map((main) => ({ main, parts: subcategories(main).filter(({ isDeleted }) => !isDeleted) })),
  );
  /**
   * False until the counts have been loaded. It looks at whether there are entries, not at their
   * values.
   */
  protected readonly hasTransctions = computed(() => Object.keys(this._counts()).length > 0);
  private readonly _unselected = computed(() =>
    this.categoriesList()
      .flatMap(({ main, parts }) => [main, ...parts])
      .filter(({ userCategoryId }) => !this.categorySelected().includes(userCategoryId)),
  );
  /** A main category is listed without its subcategories, so that each transaction counts once. */
  protected readonly unSelectedCategoriesWithTransactions = computed(() =>
    this._unselected()
      .map(({ userCategoryName: name, userCategoryId: id }) => ({ name, id, count: this._counts()[id] ?? 0 }))
      .filter(({ count }) => count),
  );
  protected readonly unselectCatShowingLimit = signal(shown_at_first);

  ngOnInit(): void {
    void this.Load();
  }

  protected async Load(): Promise<void> {
    // Clears the message of an earlier attempt, so that loading can be repeated.
    this._failed.set('');
    this.fetchingCategories.set(true);
    try {
      const [answer, known] = await Promise.all([
        API.fetchV3({ method: 'GET', action: 'budgeting/categories/transaction-counts', events: false }),
        this._service.LoadCategories(),
      ]);
      // LoadCategories reports a failure through its result. Throwing here sends it through the
      // same handling as a failed request for the counts.
      if (!known) throw new HttpFailure(0);
      this._counts.set(accepted(answer).counts);
      // Read only after LoadCategories has finished, since this is the state that the member's
      // changes are later compared with.
      this._hidden = hiddenOf(this._service.GetCategoryData(undefined, false));
      const all = this.categoriesList().flatMap(({ main, parts }) => [main, ...parts]);
      this.categorySelected.set(all.filter(({ isHidden }) => !isHidden).map(({ userCategoryId }) => userCategoryId));
      this.loaded.set(true);
    } catch (failure) {
      // Only failed requests become a message. Other errors are passed on, so that programming
      // mistakes aren't hidden.
      if (!(failure instanceof HttpFailure)) throw failure;
      this._failed.set(failure.message);
    }
    this.fetchingCategories.set(false);
  }

  /** The number of transactions in a main category, including its subcategories. */
  protected CountOf({ userCategoryId, group }: CategoryRecord): number {
    // The group can contain the main category itself, and the set keeps it from counting twice.
    // With 4 transactions in 10, 3 in 11 and a group of 10 and 11, the sum is 7, not 11.
    const ids = new Set([userCategoryId, ...group.map((part) => part.userCategoryId)]);
    return [...ids].reduce((sum, id) => sum + (this._counts()[id] ?? 0), 0);
  }

  protected ToggleCategorySelection(checked: boolean, category: CategoryRecord, parent?: CategoryRecord): void {
    this.categorySelected.update((selected) => toggleSelection(selected, checked, category, parent));
  }

  protected async AddCategory(parent?: CategoryRecord): Promise<void> {
    const answer = await this._dialog.Ask(CategoryEditOv, { parent });
    const category = Array.isArray(answer) && this._service.GetCategoryById(answer[1]);
    // A new category has to be selected right away. Otherwise it would be among the unselected
    // ones, and Next would hide it.
    if (category) this.ToggleCategorySelection(true, category, parent);
  }

  protected ShowMoreUnselectedCat(): void {
    this.unselectCatShowingLimit.set(Infinity);
  }

  override StepBack(): boolean {
    // Only the second screen has something to go back to, and it stays in place while changes are
    // being saved.
    if (this.screen() === 1 || this.saving_changes()) return false;
    this.screen.set(1);
    return true;
  }

  /** Before hiding categories that have transactions, the member sees what that means. */
  protected async Next(): Promise<void> {
    if (this.saving_changes() || this.fetchingCategories()) return;
    // Applies to the first screen only. From the second one, the same call goes on to saving.
    if (this.screen() === 1 && this.unSelectedCategoriesWithTransactions().length) return this.screen.set(2);
    const listed = this.categoriesList().flatMap(({ main, parts }) => [main, ...parts]);
    // Hidden categories that this dialog doesn't list must stay in the saved list, or they would
    // become visible again. If 5 and 11 were hidden, 5 isn't listed, and the member selects 11 but
    // not 12, the result is 5 and 12.
    const others = this._hidden.filter((id) => !listed.some(({ userCategoryId }) => userCategoryId === id));
    if (await this._change.run([...others, ...this._unselected().map(({ userCategoryId }) => userCategoryId)]))
      this.closeDialog?.(true);
  }
}
