/*
 * Asks for the name and the optional parent of a new category, saves it, and closes with the name
 * and id of the result. The name is checked here first; then the request goes out, the categories
 * are loaded again, and the new one is looked up in them by name, because the reply of the save
 * isn't used for its id. If a step fails, the dialog stays open with a message and the input
 * intact, so the member can try again.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { API, HttpFailure } from '../../api/api';
import { validators } from '../../budget/_utils';
import type { CategoryPair } from '../../budget/queries';
import { TransactionsService } from '../../budget/transactions-service';
import { LocalStorage } from '../../core/stored';
import { accepted } from '../../data/data-module';
import { DropDown } from '../../forms/dropdown/dropdown';
import { FieldMessage } from '../../forms/field-message';
import { OverlayContent } from '../../overlay/overlay-content';
import { today } from '../../util/dates';

const longest = 40;

/** Makes a category of a name that was searched for and isn't there. It ends with the new one. */
@Component({
  selector: 'transaction-category-edit-ov',
  imports: [DropDown, FieldMessage],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>New category</h2>
      <label class="qf-label" for="new-category-name">Name</label>
      <div class="qf-field" [class.bad]="error()">
        <input
          #field
          id="new-category-name"
          autocomplete="off"
          aria-describedby="new-category-error"
          [value]="name()"
          [attr.aria-invalid]="error() ? true : null"
          (input)="name.set(field.value); error.set('')"
        />
      </div>
      <div id="new-category-error" role="alert">
        @if (error()) {
          <field-message [text]="error()" />
        }
      </div>
      <div class="qf-label" id="new-category-parent">Belongs to</div>
      <ng-dropdown
        clearable
        usemap
        labelledby="new-category-parent"
        placeholder="None, it is a main category"
        [items]="parents().names"
        [itemsMap]="parents().ids"
        [value]="parent()"
        (valueChange)="parent.set($event)"
      />
      <div class="qf-dialog-actions">
        <button class="grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="blue" type="submit" [class.loadactive]="saving()" [attr.aria-busy]="saving()">Save</button>
      </div>
    </form>
  `,
  styles: `
    .qf-label {
      display: block;
      margin: 18px 0 6px;
    }
  `,
})
export class TransactionCategoryEditOv extends OverlayContent<{ name: string }, CategoryPair> {
  private readonly _service = inject(TransactionsService);

  /**
   * Starts with the name that was searched for, and the member can change it.
   */
  protected readonly name = linkedSignal(() => this.data().name);
  protected readonly parent = signal('');
  protected readonly error = signal('');
  protected readonly saving = signal(false);
  /** Transfers and payments of debts are what they are. */
  protected readonly parents = computed(() => {
    const special = [this._service.GetTransferCategory(), this._service.GetDebtPaymentCategory()];
    // If one of the two isn't found, undefined goes into the set, which excludes no category that
    // has an id.
    const skip = new Set(special.map((one) => one?.userCategoryId));
    // The names and the ids both come from this list, so they have the same order and length, and
    // a name and its id share an index.
    const found = this._service.GetCategoryData().filter(({ userCategoryId: id }) => !skip.has(id));
    return {
      names: found.map(({ userCategoryName }) => userCategoryName),
      ids: found.map(({ userCategoryId }) => String(userCategoryId)),
    };
  });
  /**
   * The last input that was sent, as text, and the id of its request.
   */
  private _request = { key: '', id: '' };

  /**
   * Nothing is sent until all checks pass; each one that fails sets its message and ends here.
   */
  protected async Save(): Promise<void> {
    const name = this.name().trim();
    if (this.saving()) return;
    // The name is trimmed before, so spaces around it don't count. 40 characters pass, 41 don't.
    if (!name || name.length > longest) return this.error.set(`Enter a name of at most ${longest} characters.`);
    if (!validators.globalName.test(name)) return this.error.set(validators.globalNameMessage);
    const { used, type } = this._service.IsCategoryNameInUse(name);
    // The type "used" is left out of the message, while any other is put before the word
    // "category".
    if (used) return this.error.set(`You have a ${type === 'used' ? '' : `${type} `}category "${name}" already.`);

    // Without a parent, the number is 0 and turns into undefined. JSON leaves such a field out, so
    // the request names no parent.
    const typed = { userCategoryName: name, userCategoryId: Number(this.parent()) || undefined };
    const key = JSON.stringify(typed);
    // Saving the same name and parent again after a failure sends the same id. Changing "Pets" to
    // "Pet", or choosing another parent, makes a new one.
    if (key !== this._request.key) this._request = { key, id: crypto.randomUUID() };
    const data = { ...typed, requestId: this._request.id, yearMonth: today().slice(0, 7), amount: 0 };
    this.saving.set(true);
    try {
      accepted(await API.fetchV3({ method: 'POST', action: 'budget/add-category', data, events: false, retry: 1 }));
      // Dropped only once the save is accepted, so a failed one leaves the stored suggestions
      // alone.
      LocalStorage.remove('auto_suggestions');
      // Must finish before the lookup below, which would otherwise search the old list.
      await this._service.LoadCategories(false, true);
      const made = this._service.GetCategoryByName(name);
      if (made) this.closeDialog?.([made.userCategoryName, made.userCategoryId]);
      else this.error.set('It is saved, but your categories could not be loaded anew.');
    } catch (failure) {
      // Only the message of an HttpFailure is shown to the member. Other errors get a general
      // text.
      this.error.set(failure instanceof HttpFailure ? failure.message : "This couldn't be saved.");
    } finally {
      this.saving.set(false);
    }
  }
}
