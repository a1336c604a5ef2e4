import { Component, computed, inject, signal } from '@angular/core';
import { API, HttpFailure } from '../../../shared/api/api';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { accepted } from '../../../shared/data/data-module';
import { FieldMessage } from '../../../shared/forms/field-message';
import { NumberInput } from '../../../shared/forms/number/number-input';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface NewCategoryData {
  /** The first month with this amount, as "YYYY-MM". */
  yearMonth: string;
  /** The category that the new one belongs to. */
  parent?: { userCategoryId: number; userCategoryName: string };
  with_amount: boolean;
  /** Creates a bucket, which has no parent. */
  is_bucket?: boolean;
}

/** Creates a category with a name and an amount. Returns true if it was created. */
@Component({
  selector: 'new-category-ov',
  imports: [FieldMessage, NumberInput],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); SaveNewCategory()">
      <h2>{{ title() }}</h2>
      <label class="qf-label" for="category-name">{{ data().is_bucket ? 'Bucket name' : 'Category name' }}</label>
      <div class="qf-field" [class.bad]="error()">
        <input
          #field
          id="category-name"
          maxlength="50"
          autocomplete="off"
          aria-describedby="category-error"
          [attr.aria-invalid]="error() ? true : null"
          (input)="name.set(field.value); error.set('')"
        />
      </div>
      <div id="category-error" role="alert">
        @if (error()) {
          <field-message [text]="error()" />
        }
      </div>
      @if (data().with_amount) {
        <label class="qf-label" for="category-amount">Budget for a month</label>
        <div class="qf-field">
          <input
            id="category-amount"
            placeholder="$0"
            nr-style="dollarPos"
            [nr-value]="amount()"
            [nr-max]="999999999"
            [nr-options]="{ decimalPlaces: 0 }"
            (nrInput)="amount.set($event)"
          />
        </div>
      }
      <div class="qf-dialog-actions">
        <button class="blue" [class.loadactive]="catadding()" [attr.aria-busy]="catadding()">Save</button>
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
export class NewCategoryOv extends OverlayContent<NewCategoryData, true> {
  protected readonly title = computed(() => {
    const { parent, is_bucket } = this.data();
    if (parent) return `New subcategory of ${parent.userCategoryName}`;
    return is_bucket ? 'New bucket' : 'New category';
  });
  protected readonly name = signal('');
  protected readonly amount = signal<number | null>(null);
  protected readonly error = signal('');
  protected readonly catadding = signal(false);

  private readonly _service = inject(TransactionsService);
  private _request = { key: '', id: '' };

  protected async SaveNewCategory(): Promise<void> {
    if (this.catadding()) return;
    const userCategoryName = this.name().trim();
    if (!userCategoryName) return this.error.set('Enter a name.');
    const { yearMonth, parent, is_bucket } = this.data();
    const typed = { userCategoryName, userCategoryId: parent?.userCategoryId, yearMonth, amount: this.amount() ?? 0 };
    const key = JSON.stringify(typed);
    if (key !== this._request.key) this._request = { key, id: crypto.randomUUID() };
    const requestId = this._request.id;

    this.catadding.set(true);
    try {
      const options = { method: 'POST', retry: 1, events: false } as const;
      const answer = is_bucket
        ? await API.fetchV3({
            ...options,
            action: 'budget/add-bucket',
            data: { requestId, name: userCategoryName, yearMonth, amount: typed.amount },
          })
        : await API.fetchV3({ ...options, action: 'budget/add-category', data: { requestId, ...typed } });
      accepted(answer);
      void this._service.LoadCategories(false, true);
      this.closeDialog?.(true);
    } catch (failure) {
      this.error.set(failure instanceof HttpFailure ? failure.message : "This couldn't be saved.");
    } finally {
      this.catadding.set(false);
    }
  }
}
