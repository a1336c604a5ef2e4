import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import type { CategoryRecord } from '../../../contract/categories.ts';
import { API } from '../api/api';
import { change, type Once } from '../change/change';
import { validators } from '../money/_utils';
import type { CategoryPair } from '../money/queries';
import { TransactionsService } from '../money/transactions-service';
import { LocalStorage } from '../core/stored';
import { Busy } from '../directives/busy';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { RadioGroup, yesOrNo } from '../forms/toggles/radio-group';
import { OverlayContent } from '../overlay/overlay-content';
import { today } from '../util/dates';
import { changedFields } from '../util/diff';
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

const longest = 40;

/** The name of a category, and the look of one that the member created. */
@Component({
  selector: 'category-edit-ov',
  imports: [Busy, CategoryLook, CategoryType, DropDown, FieldMessage, RadioGroup],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>{{ title() }}</h2>
      <div class="top">
        <label class="qf-label" for="category-name">Name</label>
        <span class="qf-caption" [class]="name().length > longest ? 'red-color' : 'qf-muted'"
          >{{ name().length }}/{{ longest }}</span
        >
      </div>
      <div class="qf-field" [class.bad]="message()">
        <input
          #field
          id="category-name"
          autocomplete="off"
          aria-describedby="category-error"
          [value]="name()"
          [attr.aria-invalid]="message() ? true : null"
          (input)="name.set(field.value); error.set(''); saving.clear()"
        />
      </div>
      <div id="category-error" role="alert">
        @if (message(); as text) {
          <field-message [text]="text" />
        }
      </div>
      @if (lost(); as category) {
        <button class="qf-link" type="button" (click)="closeDialog?.(category)">
          {{ category.isDeleted ? 'Restore it' : 'Make it visible' }}
        </button>
      }
      @if (data().name !== undefined) {
        <radio-group question="Is this a subcategory?" [answers]="yesOrNo" [(value)]="isSubcategory" />
        @if (isSubcategory()) {
          <div class="top"><span id="category-parent" class="qf-label">Main category</span></div>
          <ng-dropdown
            usemap
            labelledby="category-parent"
            placeholder="Choose one"
            [items]="parents().names"
            [itemsMap]="parents().ids"
            [value]="chosen_parent()"
            (valueChange)="chosen_parent.set($event); error.set('')"
          />
        }
      }
      @if (has_look()) {
        <category-type [(kind)]="kind" />
        <category-look [(look)]="look" />
      }
      <div class="qf-dialog-actions">
        @if (data().category) {
          <button class="qf-button red" type="button" (click)="closeDialog?.('delete')">Delete</button>
        }
        <button class="qf-button" [busy]="saving.busy()">Save</button>
      </div>
    </form>
  `,
  styles: `
    .top {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      margin: 18px 0 6px;
    }
    radio-group {
      margin-top: 18px;
    }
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
  protected readonly name = linkedSignal(() => this.data().category?.userCategoryName ?? this.data().name ?? '');
  protected readonly error = signal('');
  protected readonly saving = change({
    send: async ({ name, look }: { name: string | null; look: Partial<Look & CategoryKind> }, once) => {
      const { category } = this.data();
      if (name) await this._Send(name, once);
      if (category && Object.keys(look).length) await this._SendLook(category, look, once);
      LocalStorage.remove('auto_suggestions');
      await this._service.LoadCategories();
    },
    says: () => [`the category “${this.name().trim()}”`, 'was saved'],
  });
  protected readonly message = (): string => this.error() || this.saving.problem();

  private readonly _service = inject(TransactionsService);
  /** A hidden or deleted category that already has this name. It can be restored. */
  protected readonly lost = computed(() => {
    const category = this.error() && this.data().can_restore && this._service.GetCategoryByName(this.name().trim());
    return category && (category.isDeleted || category.isHidden) ? category : null;
  });
  protected readonly isSubcategory = signal(false);
  protected readonly chosen_parent = signal('');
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
    return !parent && !this.isSubcategory() && (!category || category.userMade);
  });
  protected readonly look = linkedSignal((): Look => {
    const { icon = 'tag', iconColor = 'neutral' } = this.data().category ?? {};
    return { icon, iconColor };
  });
  protected readonly kind = linkedSignal((): CategoryKind => {
    const { category, income = false } = this.data();
    return { income: category?.income ?? income, mixed: category?.mixed ?? false };
  });

  protected async Save(): Promise<void> {
    if (this.saving.busy()) return;
    const name = this.name().trim();
    const { category } = this.data();
    const look = changedFields<Partial<Look & CategoryKind>>(category ?? {}, { ...this.look(), ...this.kind() });
    const new_name = name !== category?.userCategoryName;
    if (!new_name && !Object.keys(look).length) return this.closeDialog?.();
    const problem = new_name && this._Problem(name);
    if (problem) return this.error.set(problem);

    if (!(await this.saving.run({ name: new_name ? name : null, look }))) return;
    const saved = this._service.GetCategoryByName(name);
    if (saved) this.closeDialog?.([saved.userCategoryName, saved.userCategoryId]);
    else this.error.set("It is saved, but your categories couldn't be reloaded.");
  }

  private _Problem(name: string): string {
    if (!name) return 'Enter a name.';
    if (this.isSubcategory() && !this.chosen_parent()) return 'Choose the main category that it belongs to.';
    if (name.length > longest) return `Enter a name of at most ${longest} characters.`;
    if (!validators.globalName.test(name)) return validators.globalNameMessage;
    const { type } = this._service.IsCategoryNameInUse(name, this.data().category?.userCategoryId);
    if (type === 'hidden') return `Your category "${name}" is hidden. You can make it visible again.`;
    if (type === 'deleted') return `You have deleted a category "${name}". You can restore it.`;
    // After a lost answer, it may be the one that is being saved here.
    return type === 'used' && !this.saving.problem() ? `You already have a category called "${name}".` : '';
  }

  private _Send(name: string, once: Once) {
    const { category, parent } = this.data();
    if (category) {
      const id = category.userCategoryId;
      const target = parent ? { userCategoryId: parent.userCategoryId, userSubcategoryId: id } : { userCategoryId: id };
      return API.fetchV3({ method: 'POST', action: 'budget/set-name', data: { ...target, name }, ...once });
    }
    const data = {
      userCategoryName: name,
      userCategoryId: parent?.userCategoryId ?? (this.isSubcategory() ? Number(this.chosen_parent()) : undefined),
      ...(this.has_look() && { ...this.look(), ...this.kind() }),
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
