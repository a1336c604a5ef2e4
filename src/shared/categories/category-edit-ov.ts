import { Component, computed, inject, signal } from '@angular/core';
import type { CategoryRecord } from '../../../contract/categories.ts';
import { API } from '../api/api';
import type { Once } from '../change/change';
import { draft, type Messages } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { validators } from '../money/_utils';
import type { CategoryPair } from '../money/queries';
import { TransactionsService } from '../money/transactions-service';
import { LocalStorage } from '../core/stored';
import { yesOrNo } from '../forms/toggles/radio-group';
import { OverlayContent } from '../overlay/overlay-content';
import { Toast } from '../overlay/toast';
import { today } from '../util/dates';
import { changedFields, isSame } from '../util/diff';
import { CategoryLook, type Look } from './category-look';
import { type CategoryKind, CategoryType } from './category-type';

export interface CategoryEditData {
  /** The category to rename or delete. Without it, a new one is created. */
  category?: CategoryRecord;
  /** The main category of the new subcategory. */
  parent?: CategoryRecord;
  /** A name that was searched for and doesn't exist. The member then chooses the main category. */
  name?: string;
  /** The new category is for money that comes in. */
  income?: boolean;
  /** The opener can restore hidden and deleted categories. */
  can_restore?: boolean;
}

/** "delete", a category to restore, or the category that was saved. */
export type CategoryEditResult = 'delete' | CategoryRecord | CategoryPair;

interface Input extends Look, CategoryKind {
  name: string;
  is_subcategory: boolean;
  /** The id of the main category. */
  parent: string;
}

const longest = 40;

/** The name of a category, and the look of one that the member created. */
@Component({
  selector: 'category-edit-ov',
  imports: [CategoryLook, CategoryType, pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="input.fields" (submit)="Save()">
      <h2>{{ title() }}</h2>
      <div>
        <qf-text-field label="Name" [longest]="longest" [formField]="input.fields.name" />
        @if (lost(); as category) {
          <button class="qf-link" type="button" (click)="closeDialog?.(category)">
            {{ category.isDeleted ? 'Restore it' : 'Make it visible' }}
          </button>
        }
      </div>
      @if (data().name !== undefined) {
        <radio-group question="Is this a subcategory?" [answers]="yesOrNo" [formField]="input.fields.is_subcategory" />
        @if (input().is_subcategory) {
          <ng-dropdown
            label="Main category"
            usemap
            placeholder="Choose one"
            [items]="parents().names"
            [itemsMap]="parents().ids"
            [formField]="input.fields.parent"
          />
        }
      }
      @if (has_look()) {
        <category-type [kind]="input()" (kindChange)="input.patch($event)" />
        <category-look [look]="input()" (lookChange)="input.patch($event)" />
      }
      <div class="qf-dialog-actions">
        @if (input.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        @if (data().category) {
          <button class="qf-button red" type="button" (click)="closeDialog?.('delete')">Delete</button>
        }
        <button class="qf-button" [busy]="input.busy()">Save</button>
      </div>
    </form>
  `,
})
export class CategoryEditOv extends OverlayContent<CategoryEditData, CategoryEditResult> {
  protected readonly longest = longest;
  protected readonly yesOrNo = yesOrNo;
  protected readonly title = computed(() => {
    const { category, parent } = this.data();
    if (category) return category.userCategoryName;
    return parent ? `New subcategory of ${parent.userCategoryName}` : 'New category';
  });
  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);
  /** The name that was sent. After a lost answer, it may have been saved. */
  private readonly _sent = signal('');
  protected readonly input = draft({
    start: (): Input => {
      const { category, name = '', income = false } = this.data();
      return {
        name: category?.userCategoryName ?? name,
        is_subcategory: false,
        parent: '',
        icon: category?.icon ?? 'tag',
        iconColor: category?.iconColor ?? 'neutral',
        income: category?.income ?? income,
        mixed: category?.mixed ?? false,
      };
    },
    check: ({ name, is_subcategory, parent }): Messages<Input> => ({
      name: this._Problem(name.trim()),
      parent: is_subcategory && !parent ? 'Choose the main category that it belongs to.' : '',
    }),
    send: async (input, once): Promise<void> => {
      const { category } = this.data();
      const { name, ...look } = changedFields(this.input.before(), input);
      this._sent.set(input.name.trim());
      if (!category || name) await this._Send(input, once);
      if (category && Object.keys(look).length) await this._SendLook(category, look, once);
      LocalStorage.remove('auto_suggestions');
      await this._service.LoadCategories();
    },
    says: ({ name }) => [`the category “${name.trim()}”`, 'was saved'],
  });

  /** A hidden or deleted category that already has this name. It can be restored. */
  protected readonly lost = computed(() => {
    const name = this.input.problem('name') && this.input().name.trim();
    const category = name && this.data().can_restore && this._service.GetCategoryByName(name);
    return category && (category.isDeleted || category.isHidden) ? category : null;
  });
  /** Transfers and debt payments can't have subcategories. */
  protected readonly parents = computed(() => {
    const special = [this._service.GetTransferCategory(), this._service.GetDebtPaymentCategory()];
    const skip = new Set(special.map((category) => category?.userCategoryId));
    const categories = this._service.GetCategoryData().filter(({ userCategoryId: id }) => !skip.has(id));
    return {
      names: categories.map(({ userCategoryName }) => userCategoryName),
      ids: categories.map(({ userCategoryId }) => String(userCategoryId)),
    };
  });
  /** Subcategories take their look and their type from their main category. */
  protected readonly has_look = computed(() => {
    const { category, parent } = this.data();
    return !parent && !this.input().is_subcategory && (!category || category.userMade);
  });

  protected async Save(): Promise<void> {
    if (this.data().category && isSame(this.input(), this.input.before())) return this.closeDialog?.();
    const name = this.input().name.trim();
    if (!(await this.input.send())) return;
    const saved = this._service.GetCategoryByName(name);
    if (!saved) void this._toast.Show("It is saved, but your categories couldn't be reloaded.");
    this.closeDialog?.(saved ? [saved.userCategoryName, saved.userCategoryId] : undefined);
  }

  private _Problem(name: string): string {
    const { category } = this.data();
    if (name === category?.userCategoryName) return '';
    if (!name) return 'Enter a name.';
    if (name.length > longest) return `Enter a name of at most ${longest} characters.`;
    if (!validators.globalName.test(name)) return validators.globalNameMessage;
    const { type } = this._service.IsCategoryNameInUse(name, category?.userCategoryId);
    if (type === 'hidden') return `Your category "${name}" is hidden. You can make it visible again.`;
    if (type === 'deleted') return `You have deleted a category "${name}". You can restore it.`;
    return type === 'used' && name !== this._sent() ? `You already have a category called "${name}".` : '';
  }

  private _Send(input: Input, once: Once) {
    const { category, parent } = this.data();
    const { name: typed, is_subcategory, parent: main, ...look } = input;
    const name = typed.trim();
    if (category) {
      const id = category.userCategoryId;
      const target = parent ? { userCategoryId: parent.userCategoryId, userSubcategoryId: id } : { userCategoryId: id };
      return API.fetchV3({ method: 'POST', action: 'budget/set-name', data: { ...target, name }, ...once });
    }
    const data = {
      userCategoryName: name,
      userCategoryId: parent?.userCategoryId ?? (is_subcategory ? Number(main) : undefined),
      ...(this.has_look() && look),
      yearMonth: today().slice(0, 7),
      amount: 0,
    };
    return API.fetchV3({ method: 'POST', action: 'budget/add-category', data, ...once });
  }

  private _SendLook({ userCategoryId }: CategoryRecord, data: Partial<Look & CategoryKind>, once: Once) {
    return API.fetchV3({
      method: 'POST',
      action: 'budgeting/categories/update/:id',
      params: { id: String(userCategoryId) },
      data,
      ...once,
    });
  }
}
