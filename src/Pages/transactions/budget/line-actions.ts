/*
 * Offers the actions that fit one line of the budget, which is either a category row or a part
 * within it. The parent passes the line, the row it belongs to and the month; computed signals
 * decide from these which links appear. The handlers open a dialog or send a change, then have the
 * current page load its data again, so the new state comes back through the inputs. When a
 * deletion makes the line disappear, gone tells the parent.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import type { BudgetCategoryRow, BudgetGroupRow, BudgetMonthData } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { addressKind } from '../../../shared/core/address-kind';
import { toggleHidden } from '../../../shared/categories/category-tree';
import { DeleteCategoryOv } from '../../../shared/categories/delete-category-ov';
import { saveHidden } from '../../../shared/categories/save-hidden';
import { LocalStorage } from '../../../shared/core/stored';
import { addressOf, navigateTo } from '../../../shared/core/navigate';
import { formValue } from '../../../shared/forms/form-value';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { BucketActions } from './bucket-actions';
import { BudgetChanges } from './budget-changes';
import { BudgetOrderOv } from './budget-order-ov';
import { dateForNew, filterOf, isPart, nameOf, sortable } from './budget-rules';
import { NewCategoryOv } from './new-category-ov';
import { endOfMonth } from '../../../../contract/days.ts';

/** The actions for a whole line of the budget. */
@Component({
  selector: 'line-actions',
  imports: [BucketActions, pageParts],
  template: `
    @if (card(); as card) {
      <div class="qf-card">
        <ng-toggle
          label="Include in my budget"
          [checked]="includeMyBudget()"
          [disabled]="changingIncludeBudget()"
          (checkedChange)="ToggleIncludeMyBudget(card, $event)"
        />
        <p class="qf-support qf-muted">
          From this month on, adds your payments to this card on top of what you buy with it. This is for paying down an
          old balance.
        </p>
      </div>
    }
    <div class="links">
      @if (account_address(); as address) {
        <button class="qf-link" type="button" (click)="GotoAccountInfo(address)">account details</button>
      }
      @if (can_add_subcategory()) {
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="AddSubcategory()">add subcategory</button>
      }
      @if (!row().isGoal) {
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="OpenTransactionAdd()">
          add transaction
        </button>
      }
      @if (parts().length > 1) {
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="OpenOrder()">change order</button>
      }
      @if (row().isBucket) {
        <bucket-actions
          [line]="line()"
          [bucket]="row()"
          [month]="month()"
          [merchants]="merchants()"
          (gone)="gone.emit()"
        />
      }
      @if (hasHideCategory()) {
        <button class="qf-link" type="button" [busy]="hideCategoryLoading()" (click)="HideCategoryConfirm()">
          {{ row().isHidden ? 'unhide category' : 'hide category' }}
        </button>
      }
      @if (hasDeleteCategory()) {
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="DeleteCategory()">delete category</button>
      }
      @if (list_query(); as query) {
        <a class="qf-link" routerLink="/transactions" [queryParams]="query">see in transactions</a>
      }
    </div>
  `,
  styleUrl: 'line-actions.scss',
})
export class LineActions {
  readonly line = input.required<BudgetCategoryRow | BudgetGroupRow>();
  readonly row = input.required<BudgetCategoryRow>();
  readonly month = input.required<BudgetMonthData>();
  /** The merchants behind the transactions in this line. */
  readonly merchants = input.required<string[]>();
  /** The line doesn't exist any more. */
  readonly gone = output();

  protected readonly changingIncludeBudget = signal(false);
  protected readonly hideCategoryLoading = signal(false);

  /**
   * Null when the line is the category row itself. Most conditions below depend on this
   * difference, and the narrowed type gives access to the fields that only parts have.
   */
  private readonly _part = computed(() => {
    const line = this.line();
    return isPart(line) ? line : null;
  });
  /** The linked card whose payments the member can include, from this month on. */
  protected readonly card = computed(() => {
    const part = this._part();
    // Yields the account id and not just true, because the template hands it to
    // ToggleIncludeMyBudget. Anything falsy becomes null, which hides the switch.
    return (part?.isLinkedCard && this.month().active_month_type !== 'previous' && part.accountId) || null;
  });
  /**
   * The flag has the opposite sense: a card that is marked as synced shows the switch turned off.
   */
  protected readonly includeMyBudget = formValue(() => !this._part()?.isSyncedCreditCard);
  protected readonly account_address = computed(() => {
    const id = this._part()?.accountId;
    const address = id && addressOf`/accounts/${id}`;
    // The link is offered only if the address leads to a page, and not for parts without an
    // account.
    return address && addressKind(address) === 'page' ? address : null;
  });
  /**
   * Hiding applies to whole categories that are the member's own choice. Parts can't be hidden
   * here, and buckets have actions of their own.
   */
  protected readonly hasHideCategory = computed(() => !this._part() && this.row().isOwnChoice && !this.row().isBucket);
  /**
   * A part has nothing below it to sort, so it gets an empty list. The template asks for at least
   * two entries before it offers to change the order.
   */
  protected readonly parts = computed(() => (this._part() ? [] : sortable(this.row())));
  /** The category of the line; null for a bucket. */
  private readonly _category = computed(() =>
    this._service.GetCategoryById(this._part()?.userSubcategoryId ?? this.row().userCategoryId),
  );
  protected readonly hasDeleteCategory = computed(() => {
    const { isOwnChoice, userCategoryId } = this.row();
    // Merchants and "Everything else" have the id of their category, which is deleted on its own line.
    if (!isOwnChoice || this._part()?.userSubcategoryId === userCategoryId) return false;
    const category = this._category();
    // The strict comparison also covers a category that wasn't found: undefined is not false, so
    // no link appears. The category for uncategorized transactions can't be deleted.
    return category?.isDeleted === false && !this._service.IsUncatCategory(null, category.userCategoryId);
  });
  /** The filter that shows the same transactions in the searchable list. */
  protected readonly list_query = computed(() => {
    const filter = filterOf(this.line(), this.row());
    const month = this.month().current_year_month;
    // The list takes a range of days, so the month is spelled out: for one with 30 days, from day
    // 01 to day 30. Without a filter the result is falsy and the link is left out.
    return filter && { dateText: 'custom', dateFrom: `${month}-01`, dateTo: endOfMonth(month), ...filter };
  });

  protected readonly can_add_subcategory = computed(() => {
    const { budgetingMode, active_month_type } = this.month();
    // In other views, a new subcategory would be invisible until it has transactions.
    const shows = this.row().isBucket || (budgetingMode === 'BY_SUBCATEGORY' && this.row().isOwnChoice);
    // Past months are excluded, and a part can't have subcategories of its own.
    return !this._part() && shows && active_month_type !== 'previous';
  });

  /**
   * The computed signals above already refer to this field. That works because they run when they
   * are first read, after all fields have been set.
   */
  private readonly _service = inject(TransactionsService);
  private readonly _current = inject(CurrentPage);
  private readonly _changes = inject(BudgetChanges);
  private readonly _dialog = dialogHost();

  protected GotoAccountInfo(address: string): void {
    navigateTo(address);
  }

  protected async AddSubcategory(): Promise<void> {
    const parent = this.row();
    // A bucket has a single amount for everything in it.
    const data = { yearMonth: this.month().current_year_month, parent, with_amount: !parent.isBucket };
    // The page is loaded again only if the dialog reports a new subcategory.
    if (await this._dialog.Ask(NewCategoryOv, data)) await this._current.DataRetry();
  }

  protected async OpenOrder(): Promise<void> {
    const { isBucket, userCategoryId } = this.row();
    let changed = false;
    await this._dialog.Ask(BudgetOrderOv, {
      rows: this.parts,
      SaveOrder: (order) => {
        changed = true;
        // Sorts only within this category, so its id goes along. The page sorts whole categories
        // with the same method and leaves the id out.
        return this._changes.SaveOrder(order, isBucket, userCategoryId);
      },
    });
    // Waits until the dialog has closed, so several orders in a row lead to a single follow-up.
    if (changed) await this._changes.AfterOrders();
  }

  protected async OpenTransactionAdd(): Promise<void> {
    const { CreateTransactionOv } = await import('../../../shared/transactions/create/create-transaction-ov');
    // Set only for a part that has an account. The dialog then also gets the name shown on this
    // line, as the account's label.
    const loanId = this._part()?.accountId;
    const data = {
      date: dateForNew(this.month()),
      category: this._category() ?? undefined,
      loanId,
      unlisted: loanId ? { id: loanId, name: nameOf(this.line()) } : undefined,
    };
    if (await this._dialog.Ask(CreateTransactionOv, data, { withclose: false })) await this._current.DataRetry();
  }

  protected async ToggleIncludeMyBudget(accountId: string, include: boolean): Promise<void> {
    // The switch moves at once and is disabled until the answer is there, so a second choice can't
    // overtake the first.
    this.includeMyBudget.set(include);
    this.changingIncludeBudget.set(true);
    const saved = await this._changes.Save([`your choice for ${nameOf(this.line())}`, 'was saved'], (once) =>
      API.fetchV3({ method: 'POST', action: 'budget/set-debt-inclusion', data: { accountId, include }, ...once }),
    );
    // Success makes the new position the one that counts; after a failure the switch returns to
    // the last one.
    if (saved) this.includeMyBudget.saved();
    else this.includeMyBudget.reset();
    this.changingIncludeBudget.set(false);
  }

  protected async HideCategoryConfirm(): Promise<void> {
    // The same dialog serves both directions, and the present state of the row decides the
    // wording.
    const verb = this.row().isHidden ? 'Unhide' : 'Hide';
    const confirmed = await this._dialog.Ask(
      DeleteConfirmOv,
      {
        title: `Are you sure you want to ${verb.toLowerCase()} this category?`,
        deleteBtnText: verb,
        deleteBtnClass: 'red',
        deleteBtnOrder: 2,
        keepBtnText: 'Cancel',
        keepBtnClass: 'blue',
      },
      { withclose: false },
    );
    if (confirmed) await this.HideCategory();
  }

  protected async DeleteCategory(): Promise<void> {
    const category = this._category();
    // Ends here if the category can't be found or the member doesn't confirm.
    if (!category || !(await this._dialog.Ask(DeleteCategoryOv, { category }))) return;
    // Stored suggestions could still name the deleted category.
    LocalStorage.remove('auto_suggestions');
    // Both are loaded before gone is emitted, so the parent reacts when categories and budget no
    // longer contain the line.
    await Promise.all([this._service.LoadCategories(), this._current.DataRetry()]);
    this.gone.emit();
  }

  protected async HideCategory(): Promise<void> {
    this.hideCategoryLoading.set(true);
    // Read before the request, so the message and the check below keep to what the member saw,
    // even if the row changes meanwhile.
    const { userCategoryId, userCategoryName, isHidden } = this.row();
    // Works on the list it is given and not on the row alone. To hide category 7, a list of 3
    // lacks it, as expected, and is toggled. If the list is already 3 and 7, it is returned
    // unchanged, because toggling would show the category again.
    const toggle = (hidden: readonly number[]): readonly number[] => {
      const category = this._service.GetCategoryById(userCategoryId);
      // Somebody else may have done the same already.
      return category && hidden.includes(userCategoryId) === !!isHidden ? toggleHidden(hidden, category) : hidden;
    };
    await this._changes.Save([`“${userCategoryName}”`, isHidden ? 'was shown again' : 'was hidden'], (once) =>
      saveHidden(this._service, toggle, once),
    );
    // Runs after a failure too, which brings the categories back in line with the service. The
    // button is released without waiting for it.
    void this._service.LoadCategories();
    this.hideCategoryLoading.set(false);
  }
}
