import { inject, Injectable, signal } from '@angular/core';
import type { BudgetSettings } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';

const not_saved = "This couldn't be saved. Please try again.";

/** What changes the budget as a whole. Of each kind one request runs at a time, in the order in which they were made. */
@Injectable()
export class BudgetChanges {
  /** The amounts are being made anew: nothing else about the month can change. */
  readonly disabledMonthNavButton = signal(false);

  private readonly _toast = inject(Toast);
  private readonly _current = inject(CurrentPage);
  private _orders = Promise.resolve();
  private _preferences = Promise.resolve();

  SaveOrder(order: number[]): void {
    this._orders = this._orders.then(() =>
      this._Try(() => API.fetchV3({ method: 'POST', action: 'budget/save-order', data: { order }, events: false })),
    );
  }

  /** All orders are saved, and the page has the newest. */
  async AfterOrders(): Promise<void> {
    await this._orders;
    await this._current.DataRetry();
  }

  SavePreference(settings: Partial<BudgetSettings>): Promise<void> {
    const save = () =>
      API.fetchV3({ method: 'POST', action: 'budget/set-budgeting-setting', data: settings, events: false });
    return (this._preferences = this._preferences.then(() => this._Try(save)));
  }

  /** With a type the amounts are cleared, else worked out from what was spent before. */
  async Regenerate(type?: 'AUTO_CALCULATE'): Promise<void> {
    this.disabledMonthNavButton.set(true);
    await this._Try(async () => {
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'budget/regenerate-budget',
        data: { type },
        events: false,
      });
      await this._current.DataRetry();
      return answer;
    });
    this.disabledMonthNavButton.set(false);
  }

  private async _Try(save: () => Promise<Parameters<typeof accepted>[0]>): Promise<void> {
    try {
      accepted(await save());
    } catch {
      void this._toast.Show(not_saved);
    }
  }
}
