import { Component, computed, inject, linkedSignal, viewChild } from '@angular/core';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import type { ReviewSettings } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { GetTransactionsReviewSettings } from '../../../shared/money/_utils';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { navigateTo } from '../../../shared/core/navigate';
import { LocalStorage } from '../../../shared/core/stored';
import { accepted } from '../../../shared/data/data-module';
import { planKey } from '../../../shared/plans/plan-names';
import { RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { Toggle } from '../../../shared/forms/toggles/toggle';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { PageHead } from '../../../shared/page/page-head';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { getSignOn } from '../../../shared/session/user-session';
import { MonthFetch } from './budgeting-guard';
import { changed, choicesOf, type ReviewChoices, storedOf } from './review-choices';

interface BudgetingSettings {
  review: ReviewSettings;
  month: BudgetMonthData;
}

class BudgetingSettingsPageResolver extends RouteGuard<BudgetingSettings> {
  override readonly access = 'enhanced';

  async onEnter(): Promise<BudgetingSettings> {
    const [review, month] = await Promise.all([GetTransactionsReviewSettings(), MonthFetch()]);
    return { review, month };
  }
}

/** Settings for reviewing new transactions and for the budget. Each change is saved right away. */
@Component({
  selector: 'budgeting-settings-page',
  imports: [ngModalDialog, PageHead, RadioGroup, Toggle],
  templateUrl: 'budgeting-settings-page.html',
  styleUrl: 'budgeting-settings-page.scss',
})
export class BudgetingSettingsPage extends VelmoraPage<BudgetingSettings> {
  protected readonly modes = [
    ['none', 'None'],
    ['some', 'Only some'],
    ['all', 'All'],
  ] as const;

  protected readonly transaction_review_settings = linkedSignal(() => choicesOf(this.data().review));
  protected readonly showRemainingIncomeIndicator = linkedSignal(() => this.data().month.showRemainingIncomeWaterFall);
  protected readonly is_basic = computed(() => planKey(getSignOn()) === 'basic');

  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);
  private readonly _overlay = viewChild.required(ngModalDialog);
  private _saves = Promise.resolve();
  /** The settings as the service stored them. */
  private readonly _OldReviewValues = linkedSignal(() => choicesOf(this.data().review));

  protected ChangeSetting<K extends keyof ReviewChoices>(field: K, value: ReviewChoices[K]): void {
    const before = this.transaction_review_settings();
    if (field === 'transactionWithAlert' && value && this.is_basic()) {
      // The switch has already moved. A new object makes it move back.
      this.transaction_review_settings.set({ ...before });
      void openUpsell(this._overlay(), 'Transaction Alerts', { selected_plan: 'premium' });
      return;
    }
    const choices = changed(before, field, value);
    this.transaction_review_settings.set(choices);
    this._saves = this._saves.then(() => this._SaveReview(choices));
  }

  protected async SetIndicator(shown: boolean): Promise<void> {
    this.showRemainingIncomeIndicator.set(shown);
    try {
      const data = { showRemainingIncomeWaterFall: shown };
      accepted(await API.fetchV3({ method: 'POST', action: 'budget/set-budgeting-setting', data, events: false }));
    } catch {
      this.showRemainingIncomeIndicator.set(!shown);
      this._SayNotSaved();
    }
  }

  protected async OpenExcludedMerchants(): Promise<void> {
    const { ExcludedMerchantsOV } = await import('./excluded-merchants-ov');
    const { excludedMerchants: merchants } = LocalStorage.get('tr_review_sett') ?? this.data().review;
    this._overlay().Open(ExcludedMerchantsOV, { merchants }, { withclose: false });
  }

  protected GoToSettingsPage(): void {
    navigateTo('/settings/main');
  }

  private async _SaveReview(choices: ReviewChoices): Promise<void> {
    try {
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'budgeting/transactions/review/update-settings',
        data: storedOf(choices),
        events: false,
      });
      LocalStorage.set('tr_review_sett', accepted(answer));
      this._OldReviewValues.set(choices);
      void this._service.GetTransactionToReview(true);
    } catch {
      // If the member has changed the settings again in the meantime, the newer choice stays and is saved next.
      if (this.transaction_review_settings() === choices) this.transaction_review_settings.set(this._OldReviewValues());
      this._SayNotSaved();
    }
  }

  private _SayNotSaved(): void {
    void this._toast.Show("This couldn't be saved. Please try again.");
  }
}

export const RoutePageModule = pageRoutes(BudgetingSettingsPage, BudgetingSettingsPageResolver);
