import { inject, Injectable, signal } from '@angular/core';
import type { BudgetSettings } from '../../../../contract/budget.ts';
import type { Priority } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';

type Change = () => Promise<Parameters<typeof accepted>[0]>;

/**
 * Requests that change the budget as a whole. Requests of the same kind run one after the other, in the order in which
 * they were made.
 */
@Injectable()
export class BudgetChanges {
  /** True while the amounts are being calculated. In the meantime, the month can't be changed. */
  readonly disabledMonthNavButton = signal(false);

  private readonly _toast = inject(Toast);
  private readonly _current = inject(CurrentPage);
  private _orders = Promise.resolve(true);
  private _preferences = Promise.resolve(true);
  private _priorities = Promise.resolve(true);

  /** Saves the order of all rows, or the order of the lines inside `parent`. */
  SaveOrder(order: number[], is_bucket: boolean, parent?: number): void {
    const save: Change = () =>
      is_bucket
        ? API.fetchV3({
            method: 'POST',
            action: 'budget/save-bucket-order',
            data: { order, bucketId: parent },
            events: false,
          })
        : API.fetchV3({
            method: 'POST',
            action: 'budget/save-order',
            data: { order, userCategoryId: parent },
            events: false,
          });
    this._orders = this._orders.then(() => this._Try(save));
  }

  /** Waits until all orders are saved, then loads the page's data again. */
  async AfterOrders(): Promise<void> {
    await this._orders;
    await this._current.DataRetry();
  }

  SavePreference(data: Partial<BudgetSettings>): Promise<boolean> {
    const save: Change = () =>
      API.fetchV3({ method: 'POST', action: 'budget/set-budgeting-setting', data, events: false });
    return (this._preferences = this._preferences.then(() => this._Try(save)));
  }

  SavePriority(transactionIds: string[], priority: Priority): Promise<boolean> {
    const data = { transactionIds, priority };
    const save: Change = async () => {
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'budgeting/transactions/bulk-edit',
        data,
        events: false,
      });
      if (accepted(answer).failedCount) throw new Error('not all of them');
      return answer;
    };
    return (this._priorities = this._priorities.then(() => this._Try(save)));
  }

  AssignCategoryInBucket(bucketId: number, userCategoryId: number): Promise<boolean> {
    const data = { bucketId, userCategoryId };
    return this.Save(() =>
      API.fetchV3({ method: 'POST', action: 'budget/assign-category-to-bucket', data, events: false }),
    );
  }

  /** Moves a merchant to another bucket, for one month only. */
  AssignMerchantInBucket(
    fromBucketId: number,
    toBucketId: number,
    merchantName: string,
    yearMonth: string,
  ): Promise<boolean> {
    const data = { fromBucketId, toBucketId, merchantName, yearMonth };
    return this.Save(() => API.fetchV3({ method: 'POST', action: 'budget/change-bucket', data, events: false }));
  }

  /** Calculates all amounts from past spending. With a type, the amounts are cleared instead. */
  async Regenerate(type?: 'AUTO_CALCULATE'): Promise<boolean> {
    this.disabledMonthNavButton.set(true);
    const saved = await this.Save(() =>
      API.fetchV3({ method: 'POST', action: 'budget/regenerate-budget', data: { type }, events: false }),
    );
    this.disabledMonthNavButton.set(false);
    return saved;
  }

  /** Returns true once the service has saved the change and the page has its new data. */
  async Save(save: Change): Promise<boolean> {
    const saved = await this._Try(save);
    if (saved) await this._current.DataRetry();
    return saved;
  }

  private async _Try(save: Change): Promise<boolean> {
    try {
      accepted(await save());
      return true;
    } catch {
      void this._toast.Show("This couldn't be saved. Please try again.");
      return false;
    }
  }
}
