/*
 * Loads the member's plans, payment methods and past payments, and offers the actions on a plan:
 * upgrading, paying, cancelling and keeping. The guard collects the data, with some parts
 * optional, and the page derives what it shows from it. Cancelling and keeping share one busy
 * state, so neither starts while the other runs. After a cancellation the page is opened again
 * with `cancelled=true` in its address, which makes the guard fetch the questionnaire; after
 * keeping a plan the data is just reloaded.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, signal } from '@angular/core';
import { type Charge, isExpired, type PaymentMethods, type Subscription } from '../../../../contract/checkout.ts';
import type { ReferralProgram } from '../../../../contract/settings.ts';
import type { Reply } from '../../../../contract/calls.ts';
import { API } from '../../../shared/api/api';
import { addressOf, navigateTo } from '../../../shared/core/navigate';
import { GetCancellationQuestionnaireData } from '../../../shared/data/account-data';
import { accepted } from '../../../shared/data/data-module';
import { pageParts } from '../../../shared/forms/page-parts';
import { priceParam } from '../../../shared/plans/plan-names';
import { centsOf } from '../../../shared/plans/plan-prices';
import { Tippy } from '../../../shared/directives/tippy';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { getSignOn, isVelmoraUser } from '../../../shared/session/user-session';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { today } from '../../../shared/util/dates';
import { isNativeIOS } from '../../../shared/util/platform';
import { cardName, spokenCard } from '../../premium/checkout/card-name';
import { confirmCancel } from '../../premium/confirm-cancel';
import { confirmChange, ShowiOSSubscriptionDialog, storeSteps } from '../../premium/confirm-change';
import { cancelSubscription, keepSubscription } from '../../premium/plan-changes';
import { GetPlanPrices, type PlanPrices } from '../../premium/plan-prices';
import { priceText, statusLines } from './billing-texts';
import { PremiumCancellationFeedbackComponent } from './cancellation-feedback';

interface BillingData {
  activeProducts: Subscription[];
  history: Charge[];
  leftCredit: string;
  methods: PaymentMethods;
  /** Only used for the nicknames of the plans. The page works without them. */
  prices: PlanPrices | null;
  referral: ReferralProgram | null;
  /** The questions after a cancellation. */
  questionnaireData: Reply<'settings/getCancellationQuestionnaire'> | null;
}

class BillingGuard extends RouteGuard<BillingData> {
  override readonly own_account_only = true;

  async onEnter({ query }: Address): Promise<BillingData> {
    // Billing and payment methods have to load, and a failure of either rejects the whole. Prices
    // fall back to null. The referral program is only requested if `isVelmoraUser()` is true, and
    // the questions only if the address has `cancelled=true`; otherwise both are null.
    const [billing, methods, prices, referral, questions] = await Promise.all([
      API.fetchV2({ action: 'payments/GetBilling', retry: 2 }).then(accepted),
      API.fetchV2({ action: 'payments/GetPaymentMethods', retry: 2 }).then(accepted),
      GetPlanPrices().catch(() => null),
      isVelmoraUser() ? API.fetchV2({ action: 'affiliateprograms/GetProgramInfo', retry: 2 }).then(accepted) : null,
      query['cancelled'] === 'true' ? GetCancellationQuestionnaireData() : null,
    ]);
    // The address may be old. The questions only make sense while every plan is cancelled.
    const questionnaireData = billing.activeProducts.every(({ cancelled }) => cancelled) ? questions : null;
    // `every` is also true for an empty list, so the questions are kept when there are no active
    // plans.
    return { ...billing, methods, prices, referral, questionnaireData };
  }
}

/**
 * The number of past payments shown until the list is expanded.
 */
const short_list = 3;

/** The member's plans, ways to pay, and past payments. */
@Component({
  selector: 'settings-billing-page',
  imports: [
    AdPixelViewDirective,
    NgTemplateOutlet,
    pageParts,
    PremiumCancellationFeedbackComponent,
    SettingsHead,
    Tippy,
  ],
  templateUrl: 'billing.html',
  styleUrl: 'billing.scss',
})
export class SettingsBillingPage extends VelmoraPage<BillingData> {
  protected readonly centsOf = centsOf;
  protected readonly priceText = priceText;
  protected readonly statusLines = statusLines;
  /**
   * Taken once when the page is created; it doesn't move on if the page stays open past midnight.
   */
  protected readonly today = today();
  protected readonly isExpired = isExpired;
  protected readonly cardName = cardName;
  protected readonly spokenCard = spokenCard;
  protected readonly tipcontent = storeSteps.change;
  protected readonly is_native_ios = isNativeIOS();
  protected readonly publicId = getSignOn()?.id;

  protected readonly hide_more_billing = signal(true);
  protected readonly history = computed(() =>
    this.hide_more_billing() ? this.data().history.slice(0, short_list) : this.data().history,
  );
  /**
   * Counts the full history, not the shortened one, so it stays true after expanding. Three
   * payments give false, four give true.
   */
  protected readonly has_more = computed(() => this.data().history.length > short_list);
  protected readonly cancellation = cancelSubscription();
  protected readonly keeping = keepSubscription();
  /**
   * Both actions check this first, so a second click during a request has no effect.
   */
  protected readonly loading = computed(() => this.cancellation.busy() || this.keeping.busy());

  private readonly _dialog = dialogHost();

  /** The id of the price behind a button, for the pixels. */
  protected planId(code: 'QUILLFIN_PREMIUM' | 'QUILLFIN_PREMIUM_PLUS'): { upgview_plan_id?: string } {
    const nickname = this.data().prices?.upgradePlans[code].nickname;
    // An empty object rather than an undefined value, so the key is absent altogether when the
    // prices or the nickname are missing.
    return nickname ? { upgview_plan_id: priceParam(nickname) } : {};
  }

  protected async GoToUpgradePage(ad: AdPixelViewDirective): Promise<void> {
    // The click is reported before the page is left, and not a second time if it was counted
    // already.
    if (!ad.is_clicked) await ad.TriggerClickPixel({ should_return: true });
    navigateTo(addressOf`/upgrade?f=1&upgview_id=${ad.viewId}`);
  }

  protected GoToPayNow(invoiceId = ''): void {
    navigateTo(addressOf`/settings/invoice?invoice=${invoiceId}`);
  }

  protected ToggleList(): void {
    this.hide_more_billing.update((hidden) => !hidden);
  }

  /**
   * Cancels a plan after the member has confirmed it. Plans ordered through Apple aren't cancelled
   * from here; the member gets a dialog for them instead.
   */
  protected async CancelSubscription(plan: Subscription): Promise<void> {
    if (this.loading()) return;
    if (plan.isAppleOrder) return ShowiOSSubscriptionDialog(this._dialog, 'cancel');
    const { productTitle: title, currentPeriodEndDate: end, hasFailedPayment } = plan;
    // After a failed payment no end date is handed to the question. Otherwise it gets the end of
    // the current period.
    if (!(await confirmCancel(this._dialog, title, hasFailedPayment ? undefined : end))) return;
    // A falsy result leaves the member on the page as it is. The `cancelled` parameter is what the
    // guard looks for when it decides on the questions.
    if (await this.cancellation.run(plan.orderId))
      navigateTo('/settings/billing?cancelled=true', { method: 'replace' });
  }

  /**
   * Serves two cases with the same request: taking back a cancellation, and staying on the current
   * plan when it isn't cancelled. Only the question differs.
   */
  protected async KeepSubscription(plan: Subscription): Promise<void> {
    if (this.loading()) return;
    if (plan.isAppleOrder) return ShowiOSSubscriptionDialog(this._dialog, 'change');
    const { orderId, cancelled, nextPaymentDate } = plan;
    const question = cancelled
      ? 'Are you sure you want to re-activate the subscription?'
      : 'Are you sure you want to keep your current plan?';
    if (!(await confirmChange(this._dialog, question, `It renews on ${nextPaymentDate}.`))) return;
    // The loaded plans still show the old status, so they are fetched again once the change has
    // gone through.
    if (await this.keeping.run(orderId)) await this.DataRetry();
  }
}

export const RoutePageModule = pageRoutes(SettingsBillingPage, BillingGuard);
