/*
 * Asks for a name, and an amount if wanted, and creates a bucket, a category or a subcategory from
 * them. The dialog's data picks the variant. The draft holds the input, checks it, sends it and
 * words the result, while SaveNewCategory closes the dialog after a successful send.
 */
import { Component, computed, inject } from '@angular/core';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface NewCategoryData {
  /** The first month with this amount, as "YYYY-MM". */
  yearMonth: string;
  /** The category that the new one belongs to. */
  parent?: { userCategoryId: number; userCategoryName: string };
  /**
   * Shows the amount field. Without it, the amount stays null and is sent as 0.
   */
  with_amount: boolean;
  /** Creates a bucket, which has no parent. */
  is_bucket?: boolean;
}

/** Creates a category with a name and an amount. Returns true if it was created. */
@Component({
  selector: 'new-category-ov',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="input.fields" (submit)="SaveNewCategory()">
      <h2>{{ title() }}</h2>
      <qf-text-field
        maxlength="50"
        [label]="data().is_bucket ? 'Bucket name' : 'Category name'"
        [formField]="input.fields.name"
      />
      @if (data().with_amount) {
        <qf-number-field placeholder="$0" [options]="{ decimalPlaces: 0 }" [formField]="input.fields.amount"
          >Budget for a month</qf-number-field
        >
      }
      <div class="qf-dialog-actions">
        @if (input.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button" [busy]="input.busy()">Save</button>
      </div>
    </form>
  `,
})
export class NewCategoryOv extends OverlayContent<NewCategoryData, true> {
  /**
   * A parent takes precedence, so the bucket title appears only without one.
   */
  protected readonly title = computed(() => {
    const { parent, is_bucket } = this.data();
    if (parent) return `New subcategory of ${parent.userCategoryName}`;
    return is_bucket ? 'New bucket' : 'New category';
  });
  private readonly _service = inject(TransactionsService);
  protected readonly input = draft({
    start: () => ({ name: '', amount: null as number | null }),
    // A name of nothing but spaces counts as missing, because the trimmed name is what gets sent.
    check: ({ name }) => ({ name: name.trim() ? '' : 'Enter a name.' }),
    send: (input, once): Promise<object> => {
      const { yearMonth, parent, is_bucket } = this.data();
      const name = input.name.trim();
      const common = { yearMonth, amount: input.amount ?? 0 };
      // The two actions name their fields differently: a bucket sends name, a category
      // userCategoryName. For a category without a parent, userCategoryId is undefined.
      return is_bucket
        ? API.fetchV3({ method: 'POST', action: 'budget/add-bucket', data: { name, ...common }, ...once })
        : API.fetchV3({
            method: 'POST',
            action: 'budget/add-category',
            data: { userCategoryName: name, userCategoryId: parent?.userCategoryId, ...common },
            ...once,
          });
    },
    says: ({ name }) => [`“${name.trim()}”`, 'was added to your budget'],
    // A refusal is shown at the name field, with the message from the answer.
    refused: ({ message }) => ({ name: message }),
  });

  protected async SaveNewCategory(): Promise<void> {
    // If nothing was saved, the dialog stays open with the input intact.
    if (!(await this.input.send())) return;
    // The categories reload in the background, so closing doesn't wait for them.
    void this._service.LoadCategories();
    this.closeDialog?.(true);
  }
}
