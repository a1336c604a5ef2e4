import { inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import type { BudgetSettings } from '../../../../contract/budget.ts';
import type { Priority } from '../../../../contract/transactions.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { change, type Once } from '../../../shared/change/change';
import { attempt } from '../../../shared/change/request-ids';
import { CurrentPage } from '../../../shared/page/current-page';

type Send = (once: Once) => Promise<unknown>;
/** The words for the messages, as `change()` takes them. */
type Says = readonly [what: string, happens: `${'was' | 'were'} ${string}`];

/**
 * Sends one request after the other. Each is an attempt of its own that begins when its turn comes, because the requests
 * before it may undo what an earlier attempt has done.
 */
function queue(): (send: Send) => Send {
  let last: Promise<unknown> = Promise.resolve();
  return (send) => () => {
    const answer = last.then(() => attempt(send));
    last = answer.catch(() => undefined);
    return answer;
  };
}

/**
 * Requests that change the budget as a whole. Requests of the same kind run one after the other, in the order in which
 * they were made.
 */
@Injectable()
export class BudgetChanges {
  /** True while the amounts are being calculated. In the meantime, the month can't be changed. */
  readonly disabledMonthNavButton = signal(false);

  private readonly _injector = inject(Injector);
  private readonly _current = inject(CurrentPage);
  private readonly _orders = queue();
  private readonly _preferences = queue();
  private readonly _priorities = queue();
  private _last_order = Promise.resolve(true);

  /** Saves the order of all rows, or the order of the lines inside `parent`. */
  SaveOrder(order: number[], is_bucket: boolean, parent?: number): Promise<boolean> {
    const send: Send = (once) =>
      is_bucket
        ? API.fetchV3({
            method: 'POST',
            action: 'budget/save-bucket-order',
            data: { order, bucketId: parent },
            ...once,
          })
        : API.fetchV3({
            method: 'POST',
            action: 'budget/save-order',
            data: { order, userCategoryId: parent },
            ...once,
          });
    return (this._last_order = this._Run(['the order of your budget', 'was saved'], this._orders(send)).then(
      async (saved) => {
        if (!saved) await this._current.Renew();
        return saved;
      },
    ));
  }

  /** Waits until all orders are saved, then loads the page's data again. */
  async AfterOrders(): Promise<void> {
    await this._last_order;
    await this._current.DataRetry();
  }

  SavePreference(data: Partial<BudgetSettings>): Promise<boolean> {
    const what = data.budgetingMode ? 'your type of budget' : 'your choice';
    return this._Run(
      [what, 'was saved'],
      this._preferences((once) =>
        API.fetchV3({ method: 'POST', action: 'budget/set-budgeting-setting', data, ...once }),
      ),
    );
  }

  SavePriority(transactionIds: string[], priority: Priority): Promise<boolean> {
    const data = { transactionIds, priority };
    const send: Send = async (once) => {
      const action = 'budgeting/transactions/bulk-edit';
      const { failedCount } = await API.fetchV3({ method: 'POST', action, data, ...once });
      if (failedCount)
        throw new HttpFailure(200, { message: "Some transactions couldn't be changed. Please try again." });
    };
    return this._Run(['the new priority', 'was saved'], this._priorities(send));
  }

  AssignCategoryInBucket(bucketId: number, userCategoryId: number): Promise<boolean> {
    const data = { bucketId, userCategoryId };
    return this.Save(['the category', 'was moved'], (once) =>
      API.fetchV3({ method: 'POST', action: 'budget/assign-category-to-bucket', data, ...once }),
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
    return this.Save([`“${merchantName}”`, 'was moved'], (once) =>
      API.fetchV3({ method: 'POST', action: 'budget/change-bucket', data, ...once }),
    );
  }

  /** Calculates all amounts from past spending. With a type, the amounts are cleared instead. */
  async Regenerate(type?: 'AUTO_CALCULATE'): Promise<boolean> {
    this.disabledMonthNavButton.set(true);
    const saved = await this.Save(['your budget', type ? 'was reset' : 'was calculated'], (once) =>
      API.fetchV3({ method: 'POST', action: 'budget/regenerate-budget', data: { type }, ...once }),
    );
    this.disabledMonthNavButton.set(false);
    return saved;
  }

  /** Returns true once the service has saved the change and the page has its new data. */
  async Save(says: Says, send: Send): Promise<boolean> {
    const saved = await this._Run(says, send);
    if (saved) await this._current.DataRetry();
    return saved;
  }

  /** Each request is a change of its own, because several can be on their way at the same time. */
  private async _Run(says: Says, send: Send): Promise<boolean> {
    const saving = runInInjectionContext(this._injector, () =>
      change({ send: (_: null, once) => send(once), says: () => says }),
    );
    return (await saving.run(null)) !== null;
  }
}
