/*
 * Asks for the name of a new or existing category and saves it. Save trims the name, checks it
 * locally, and only then sends a request, which either renames the category or adds one. The
 * dialog closes with the saved name, with 'delete' if the member chose that, or without a result
 * if the name is unchanged. It deletes nothing itself, so the caller has to act on that answer.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import type { CategoryRecord } from '../../../../contract/categories.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { validators } from '../../../shared/budget/_utils';
import { TransactionsService } from '../../../shared/budget/transactions-service';
import { accepted } from '../../../shared/data/data-module';
import { FieldMessage } from '../../../shared/forms/field-message';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { today } from '../../../shared/util/dates';

/**
 * Two choices follow from these fields: category decides between renaming and adding, and parent
 * decides between a subcategory and a main category.
 */
export interface CategoryEditData {
  /** The one to rename or delete; a new one without it. */
  category?: CategoryRecord;
  /** The main category that it belongs to. */
  parent?: CategoryRecord;
  /** What a new one begins with. */
  name?: string;
}

/** What is to be done, or the name that was saved. */
export type CategoryEditResult = 'delete' | { name: string };

const longest = 40;

/** The name of a category. */
@Component({
  selector: 'category-edit-ov',
  imports: [FieldMessage],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>{{ title() }}</h2>
      <div class="top">
        <label class="qf-label" for="category-name">Name</label>
        <span class="qf-caption" [class]="name().length > longest ? 'red-color' : 'qf-muted'"
          >{{ name().length }}/{{ longest }}</span
        >
      </div>
      <div class="qf-field" [class.bad]="error()">
        <input
          #field
          id="category-name"
          autocomplete="off"
          aria-describedby="category-error"
          [value]="name()"
          [attr.aria-invalid]="error() ? true : null"
          (input)="name.set(field.value); error.set('')"
        />
      </div>
      <div id="category-error" role="alert">
        @if (error()) {
          <field-message [text]="error()" />
        }
      </div>
      <div class="qf-dialog-actions">
        @if (data().category) {
          <button class="red" type="button" (click)="closeDialog?.('delete')">Delete</button>
        }
        <button class="blue" [class.loadactive]="saving()" [attr.aria-busy]="saving()">Save</button>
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
  `,
})
export class CategoryEditOv extends OverlayContent<CategoryEditData, CategoryEditResult> {
  protected readonly longest = longest;
  protected readonly title = computed(() => {
    const { category, parent } = this.data();
    if (category) return category.userCategoryName;
    return parent ? `New subcategory of ${parent.userCategoryName}` : 'New category';
  });
  /**
   * Can be typed over, yet starts from the data: the current name of an existing category, then a
   * suggested name, then an empty text.
   */
  protected readonly name = linkedSignal(() => this.data().category?.userCategoryName ?? this.data().name ?? '');
  protected readonly error = signal('');
  protected readonly saving = signal(false);

  private readonly _service = inject(TransactionsService);
  /**
   * Remembers the id of the last attempt to add a category, together with the name it was made
   * for.
   */
  private _request = { name: '', id: '' };

  protected async Save(): Promise<void> {
    if (this.saving()) return;
    const name = this.name().trim();
    const { category } = this.data();
    // An unchanged name needs no request. A new category has no name to compare with, so it always
    // goes on to the checks.
    if (name === category?.userCategoryName) return this.closeDialog?.();
    const problem = this._Problem(name);
    if (problem) return this.error.set(problem);

    this.saving.set(true);
    try {
      accepted(await this._Send(name));
      this.closeDialog?.({ name });
    } catch (failure) {
      // Whatever went wrong, the dialog stays open with the typed name, so the member can try
      // again.
      this.error.set(failure instanceof HttpFailure ? failure.message : "This couldn't be saved.");
    } finally {
      this.saving.set(false);
    }
  }

  /**
   * Returns the first problem as a text for the member, or an empty string if the name may be
   * sent. The cheap checks of the text come before the comparison with other categories.
   */
  private _Problem(name: string): string {
    if (!name) return 'Enter a name.';
    // Exactly 40 characters are still accepted; 41 are not. The name has already been trimmed
    // here.
    if (name.length > longest) return `Enter a name of at most ${longest} characters.`;
    if (!validators.globalName.test(name)) return validators.globalNameMessage;
    // The id of the edited category goes along with the name; for a new category it is undefined.
    // Hidden and deleted categories get their own messages, because the member can't see in the
    // list why the name is taken.
    const { type } = this._service.IsCategoryNameInUse(name, this.data().category?.userCategoryId);
    if (type === 'hidden') return `Your category "${name}" is hidden. You can make it visible again.`;
    if (type === 'deleted') return `You have deleted a category "${name}". You can restore it.`;
    return type === 'used' ? `You have a category "${name}" already.` : '';
  }

  private _Send(name: string) {
    const { category, parent } = this.data();
    const options = { method: 'POST', retry: 1, events: false } as const;
    if (category) {
      const id = category.userCategoryId;
      // The category's own id changes its place: under a parent it is the subcategory id, and the
      // parent takes the place of the main category.
      const target = parent ? { userCategoryId: parent.userCategoryId, userSubcategoryId: id } : { userCategoryId: id };
      return API.fetchV3({ ...options, action: 'budget/set-name', data: { ...target, name } });
    }
    // Saving the same name again after a failure reuses the id, so both requests can be recognised
    // as one. Another name gets a new id. The initial empty name never matches, since empty names
    // are refused earlier.
    if (name !== this._request.name) this._request = { name, id: crypto.randomUUID() };
    // Without a parent, userCategoryId is undefined and the request describes a main category.
    const made = { userCategoryName: name, userCategoryId: parent?.userCategoryId };
    // The first seven characters of the day keep the year and month. The category starts in the
    // current month with an amount of zero.
    const data = { requestId: this._request.id, ...made, yearMonth: today().slice(0, 7), amount: 0 };
    return API.fetchV3({ ...options, action: 'budget/add-category', data });
  }
}
