/*
 * Shows the links of a budget line that delete its bucket, move the line to another bucket, or
 * move one merchant out of it. The template picks the links by whether the line is a bucket or a
 * part of one, and by whether the month is over. Each handler asks in a dialog first and then
 * hands the request to BudgetChanges, which reloads the page's data after a successful save. The
 * parent hears through `gone` that the line has been deleted or moved, and only once that save has
 * succeeded.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import type { BudgetCategoryRow, BudgetGroupRow, BudgetMonthData } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { BudgetChanges } from './budget-changes';
import { isPart, monthText } from './budget-rules';
import { MoveMerchantOv } from './move-merchant-ov';
import { SettingsPopup } from '../../../shared/overlay/settings-popup';

/** Deletes a bucket, or moves a category or merchant from it to another bucket. */
@Component({
  selector: 'bucket-actions',
  imports: [pageParts],
  template: `
    @if (!part() && !is_over()) {
      <button class="qf-link" type="button" [busy]="isLoadingDelete()" (click)="DeleteBucketConfirm()">
        delete bucket
      </button>
    } @else if (part()?.merchantName || (part() && !is_over())) {
      <button class="qf-link" type="button" aria-haspopup="dialog" (click)="ChooseBucket()">move to a bucket</button>
    }
    @if (!part()?.merchantName && merchants().length && others().length) {
      <button class="qf-link" type="button" aria-haspopup="dialog" (click)="MoveMerchant()">move a merchant</button>
    }
  `,
  styleUrl: 'line-actions.scss',
})
export class BucketActions {
  readonly line = input.required<BudgetCategoryRow | BudgetGroupRow>();
  readonly bucket = input.required<BudgetCategoryRow>();
  readonly month = input.required<BudgetMonthData>();
  /** The merchants behind the transactions in this line. */
  readonly merchants = input.required<string[]>();
  /** The line doesn't exist any more. */
  readonly gone = output();

  /** Months that are over keep their buckets. */
  protected readonly is_over = computed(() => this.month().active_month_type === 'previous');
  protected readonly isLoadingDelete = signal(false);
  /**
   * Null when the line is the bucket's own row. Otherwise it is the line itself, already narrowed,
   * so the template and ChooseBucket can read `merchantName` from it.
   */
  protected readonly part = computed(() => {
    const line = this.line();
    return isPart(line) ? line : null;
  });
  private readonly _buckets = computed(() =>
    this.month()
      .categories.filter(({ isBucket }) => isBucket)
      .map(({ userCategoryId: id, userCategoryName: name }) => ({ id, name })),
  );
  /**
   * Leaves out the bucket that the line is in now. With a single bucket in the month the list is
   * empty, and the template then hides the link for moving a merchant.
   */
  protected readonly others = computed(() => this._buckets().filter(({ id }) => id !== this.bucket().userCategoryId));

  private readonly _changes = inject(BudgetChanges);
  private readonly _dialog = dialogHost();

  protected async ChooseBucket(): Promise<void> {
    // The part and its bucket are read before the dialog opens, so the answer applies to the line
    // that was clicked even if the inputs change in the meantime.
    const part = this.part();
    const chosen = this.bucket().userCategoryId;
    const options = this._buckets().map(({ id: value, name }) => ({ value, name }));
    const bucketId = await this._dialog.Ask(SettingsPopup<number>, { title: 'Bucket', options, chosen });
    // Closing the dialog without a choice, or choosing the current bucket again, sends nothing.
    if (!bucketId || bucketId === chosen || !part) return;
    // A merchant's move needs the old bucket and the month as well, while a category's move needs
    // only the new bucket. From bucket 3 to bucket 5, a merchant line sends 3, 5, its name and the
    // month; a category line sends 5 and its `userSubcategoryId`.
    const saved = part.merchantName
      ? this._changes.AssignMerchantInBucket(chosen, bucketId, part.merchantName, this.month().current_year_month)
      : this._changes.AssignCategoryInBucket(bucketId, part.userSubcategoryId);
    if (await saved) this.gone.emit();
  }

  protected async MoveMerchant(): Promise<void> {
    // Read once, so that the month named in the dialog is also the month in the request.
    const month = this.month().current_year_month;
    const data = { merchants: this.merchants(), buckets: this.others(), month: monthText(month) };
    // A dialog that closes without a result gives nothing to destructure. The empty object stands
    // in for it, and the check below then ends the method.
    const { merchant, bucketId } = (await this._dialog.Ask(MoveMerchantOv, data)) ?? {};
    if (!merchant || !bucketId) return;
    const from = this.bucket().userCategoryId;
    await this._changes.AssignMerchantInBucket(from, bucketId, merchant, month);
  }

  protected async DeleteBucketConfirm(): Promise<void> {
    // If `group` still has entries, the dialog is only a notice with its delete button hidden. The
    // request below is meant for empty buckets.
    const { group, userCategoryId: bucketId, userCategoryName } = this.bucket();
    const confirmed = await this._dialog.Ask(
      DeleteConfirmOv,
      group.length
        ? {
            title:
              'This bucket has subcategories assigned to it. Please transfer all subcategories to their appropriate buckets before you can delete it.',
            hideDeleteBtn: true,
            keepBtnText: 'Got it',
            keepBtnClass: 'blue',
          }
        : {
            title: 'Are you sure you would like to proceed with deleting this bucket?',
            deleteBtnText: 'Delete Bucket',
            deleteBtnClass: 'red',
            deleteBtnOrder: 1,
            keepBtnText: 'Cancel',
            keepBtnClass: 'blue',
          },
    );
    if (!confirmed) return;
    // Set only after the confirmation. The link then stays busy through the reload too, because
    // Save waits for the page's new data before it returns true.
    this.isLoadingDelete.set(true);
    const saved = await this._changes.Save([`the bucket “${userCategoryName}”`, 'was deleted'], (once) =>
      API.fetchV3({ method: 'POST', action: 'budget/delete-bucket', data: { bucketId }, ...once }),
    );
    this.isLoadingDelete.set(false);
    if (saved) this.gone.emit();
  }
}
