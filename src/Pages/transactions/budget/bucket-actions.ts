import { Component, computed, inject, input, output, signal, viewChild } from '@angular/core';
import type { BudgetCategoryRow, BudgetGroupRow, BudgetMonthData } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { BudgetChanges } from './budget-changes';
import { isPart } from './budget-rules';
import { SettingsPopup } from '../../../shared/overlay/settings-popup';

/** A bucket can go, and a category in it can move to another one. */
@Component({
  selector: 'bucket-actions',
  imports: [ngModalDialog],
  template: `
    @if (category() === null) {
      <button
        class="qf-link"
        type="button"
        [class.loadactive]="isLoadingDelete()"
        [attr.aria-busy]="isLoadingDelete()"
        (click)="DeleteBucketConfirm()"
      >
        delete bucket
      </button>
    } @else {
      <button class="qf-link" type="button" aria-haspopup="dialog" (click)="ChooseBucket()">move to a bucket</button>
    }
    <modal-dialog #commonModal />
  `,
  styleUrl: 'line-actions.scss',
})
export class BucketActions {
  readonly line = input.required<BudgetCategoryRow | BudgetGroupRow>();
  readonly bucket = input.required<BudgetCategoryRow>();
  readonly month = input.required<BudgetMonthData>();
  /** The line isn't there any more. */
  readonly gone = output();

  protected readonly isLoadingDelete = signal(false);
  protected readonly category = computed(() => {
    const line = this.line();
    return isPart(line) ? line.userSubcategoryId : null;
  });

  private readonly _changes = inject(BudgetChanges);
  private readonly _commonModal = viewChild.required<ngModalDialog>('commonModal');

  protected async ChooseBucket(): Promise<void> {
    const userCategoryId = this.category();
    const chosen = this.bucket().userCategoryId;
    const options = this.month()
      .categories.filter(({ isBucket }) => isBucket)
      .map((one) => ({ value: one.userCategoryId, name: one.userCategoryName }));
    const bucketId = await this._commonModal().Ask(SettingsPopup<number>, { title: 'Bucket', options, chosen });
    if (!bucketId || bucketId === chosen || userCategoryId === null) return;
    const data = { bucketId, userCategoryId };
    const saved = await this._changes.Save(() =>
      API.fetchV3({ method: 'POST', action: 'budget/assign-category-to-bucket', data, events: false }),
    );
    if (saved) this.gone.emit();
  }

  protected async DeleteBucketConfirm(): Promise<void> {
    const { group, userCategoryId: bucketId } = this.bucket();
    const confirmed = await this._commonModal().Ask(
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
    this.isLoadingDelete.set(true);
    const saved = await this._changes.Save(() =>
      API.fetchV3({ method: 'POST', action: 'budget/delete-bucket', data: { bucketId }, events: false }),
    );
    this.isLoadingDelete.set(false);
    if (saved) this.gone.emit();
  }
}
