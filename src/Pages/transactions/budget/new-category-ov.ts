import { Component, computed, inject, signal } from '@angular/core';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { Busy } from '../../../shared/directives/busy';
import { TransactionsService } from '../../../shared/money/transactions-service';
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
  imports: [Busy, FieldMessage, NumberInput],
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
          (input)="name.set(field.value); mistake.set(''); saving.clear()"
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
        <button class="qf-button" [busy]="saving.busy()">Save</button>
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
  protected readonly saving = change({
    send: ({ name, amount }: { name: string; amount: number }, once) => {
      const { yearMonth, parent, is_bucket } = this.data();
      return is_bucket
        ? API.fetchV3({ method: 'POST', action: 'budget/add-bucket', data: { name, yearMonth, amount }, ...once })
        : API.fetchV3({
            method: 'POST',
            action: 'budget/add-category',
            data: { userCategoryName: name, userCategoryId: parent?.userCategoryId, yearMonth, amount },
            ...once,
          });
    },
    says: ({ name }) => [`“${name}”`, 'was added to your budget'],
  });
  protected readonly mistake = signal('');
  protected readonly error = (): string => this.mistake() || this.saving.problem();

  private readonly _service = inject(TransactionsService);

  protected async SaveNewCategory(): Promise<void> {
    const name = this.name().trim();
    if (!name) return this.mistake.set('Enter a name.');
    if (!(await this.saving.run({ name, amount: this.amount() ?? 0 }))) return;
    void this._service.LoadCategories();
    this.closeDialog?.(true);
  }
}
