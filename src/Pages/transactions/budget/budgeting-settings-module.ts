/*
 * Lets the member choose how new transactions are reviewed and whether the budget shows the
 * remaining income. The resolver loads the review settings and the month side by side, and the
 * page turns them into two groups of choices that are saved separately as soon as one changes.
 * Review choices are merged into freshly loaded settings before they are sent; the budget switch
 * goes out alone. The list of excluded merchants is loaded anew for its dialog.
 */
import { Component, computed, inject } from '@angular/core';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import type { ReviewSettings } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { GetTransactionsReviewSettings } from '../../../shared/money/_utils';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { navigateTo } from '../../../shared/core/navigate';
import { savedAtOnce } from '../../../shared/change/saved-at-once';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { changedFields } from '../../../shared/util/diff';
import { MonthFetch } from './budgeting-guard';
import { changed, choicesOf, type ReviewChoices, storedOf } from './review-choices';

interface BudgetingSettings {
  review: ReviewSettings;
  month: BudgetMonthData;
}

class BudgetingSettingsPageResolver extends RouteGuard<BudgetingSettings> {
  override readonly access = 'enhanced';
  override readonly editors_only = true;

  /**
   * Entering needs both answers; if either request fails, so does the whole. MonthFetch is called
   * without a month or mode, since only a setting of the member is read from the result.
   */
  async onEnter(): Promise<BudgetingSettings> {
    const [review, month] = await Promise.all([GetTransactionsReviewSettings(), MonthFetch()]);
    return { review, month };
  }
}

/** Settings for reviewing new transactions and for the budget. Each change is saved right away. */
@Component({
  selector: 'budgeting-settings-page',
  imports: [pageParts],
  templateUrl: 'budgeting-settings-page.html',
  styleUrl: 'budgeting-settings-page.scss',
})
export class BudgetingSettingsPage extends VelmoraPage<BudgetingSettings> {
  protected readonly modes = [
    ['none', 'None'],
    ['some', 'Only some'],
    ['all', 'All'],
  ] as const;

  protected readonly transaction_review_settings = savedAtOnce(() => choicesOf(this.data().review), {
    // The service expects all choices, and another device may have changed others since.
    send: async (changes, once) => {
      // The changes come last, so they win over what was just loaded. If only the alert was
      // switched here and another device changed the mode meanwhile, both changes survive.
      const choices = { ...choicesOf(await GetTransactionsReviewSettings()), ...changes };
      const call = { method: 'POST', action: 'budgeting/transactions/review/update-settings' } as const;
      await API.fetchV3({ ...call, data: storedOf(choices), ...once });
      // Other choices can mean other transactions to review. The refresh isn't awaited, so saving
      // doesn't take longer because of it.
      void this._service.GetTransactionToReview(true);
      return choices;
    },
    says: ['your settings', 'were saved'],
  });
  protected readonly switches = savedAtOnce(
    () => ({ showRemainingIncomeIndicator: this.data().month.showRemainingIncomeWaterFall }),
    {
      // The page and the service use different names for this setting. A missing value is sent as
      // false.
      send: async ({ showRemainingIncomeIndicator: showRemainingIncomeWaterFall = false }, once) => {
        const call = { method: 'POST', action: 'budget/set-budgeting-setting' } as const;
        await API.fetchV3({ ...call, data: { showRemainingIncomeWaterFall }, ...once });
      },
      says: ['your settings', 'were saved'],
    },
  );
  protected readonly is_basic = computed(onFreePlan);

  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  protected ChangeSetting<K extends keyof ReviewChoices>(field: K, value: ReviewChoices[K]): void {
    // On the free plan, switching alerts on opens the offer and saves nothing. Switching them off
    // still works.
    if (field === 'transactionWithAlert' && value && this.is_basic())
      void openUpsell(this._dialog, 'transaction-alerts');
    else {
      const before = this.transaction_review_settings();
      // Only the fields that differ from the present choices are passed on, so send doesn't
      // overwrite newer values of the others.
      void this.transaction_review_settings.save(changedFields(before, changed(before, field, value)));
    }
  }

  protected async OpenExcludedMerchants(): Promise<void> {
    const [{ ExcludedMerchantsOV }, review] = await Promise.all([
      import('./excluded-merchants-ov'),
      GetTransactionsReviewSettings().catch(() => null), // the member knows why
    ]);
    // Without the list there is nothing to show, so the dialog stays closed.
    if (!review) return;
    const { excludedMerchants: merchants, names } = review;
    this._dialog.Open(ExcludedMerchantsOV, { merchants, names }, { withclose: false });
  }

  protected GoToSettingsPage(): void {
    navigateTo('/settings/main');
  }
}

export const RoutePageModule = pageRoutes(BudgetingSettingsPage, BudgetingSettingsPageResolver);
