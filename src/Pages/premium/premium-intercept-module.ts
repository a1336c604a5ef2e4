/*
 * Offers Premium to members on the basic plan, with the checkout or the app store on the same
 * page. The resolver first decides whether there is an offer at all: it needs prices, payment
 * methods and the plan behind the price's nickname, and sends the member to the dashboard if it
 * can't get them. The page then derives its texts from that data, mostly from the one Premium
 * price. Once shown, it also records the visit in the background, without making the member wait.
 */
import { afterNextRender, Component, computed, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import check from '@phosphor-icons/core/regular/check.svg';
import type { PaymentMethods } from '../../../contract/checkout.ts';
import type { CheckoutPlan } from '../../../contract/plans.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { Cookies } from '../../shared/core/cookies';
import { navigateTo } from '../../shared/core/navigate';
import { captureException, captureMessage } from '../../shared/core/report';
import { GetPlan, GetUpgradePrices } from '../../shared/data/account-data';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { premiumFeatures } from '../../shared/plans/plan-features';
import { ownPlanKey } from '../../shared/plans/plan-names';
import { priceText, type UpgradePrices } from '../../shared/plans/plan-prices';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { BuySubscription, productOf } from '../../shared/premium/buy-subscription';
import { EnrollmentIntercept } from '../../shared/premium/enrollment/enrollment-intercept';
import { PriceLine } from '../../shared/premium/price-line';
import { buyText, isMonth, startTrialText } from '../../shared/plans/price-texts';
import { UpgradeDisclouser } from '../../shared/premium/upgrade-disclouser';
import { getSignOn } from '../../shared/session/user-session';
import { isNativeIOS } from '../../shared/util/platform';
import { CheckOutComponent } from './intercept/checkout-component';
import { badgeText, offerText } from './intercept/offer-text';

interface InterceptData {
  prices: UpgradePrices;
  premium_plan: CheckoutPlan;
  methods: PaymentMethods;
  /** The price is part of a campaign. */
  is_campaign: boolean;
}

/** Skips the page for members who already have a plan, and for those without an offer. */
class PremiumInterceptResolver extends RouteGuard<InterceptData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<InterceptData> {
    // Members with a plan skip _Offer altogether, so no prices or payment methods are requested
    // for them.
    const offer = ownPlanKey(getSignOn()) === 'basic' ? await this._Offer() : null;
    return offer ?? redirectTo('dashboard');
  }

  /**
   * Collects what the checkout needs. Null means that there is nothing to offer, and onEnter turns
   * it into the redirect.
   */
  private async _Offer(): Promise<InterceptData | null> {
    try {
      // Only the presence of a value counts. The flag is passed to GetPlan and is also kept for
      // the page.
      const is_campaign = Boolean(Cookies.get('cy_promo_plan'));
      const [prices, methods] = await Promise.all([
        GetUpgradePrices(),
        API.fetchV2({ action: 'payments/GetPaymentMethods', silent: true, retry: 1 }).then(accepted),
      ]);
      const { nickname } = prices.upgradePlans.QUILLFIN_PREMIUM.price;
      // Has to wait for the prices, because the nickname comes from them. Without a nickname
      // GetPlan isn't called, and the empty result becomes null below.
      const premium_plan = nickname && (await GetPlan(nickname, is_campaign));
      return premium_plan ? { prices, methods, is_campaign, premium_plan } : null;
    } catch (failure) {
      // A failed request shouldn't keep members from their dashboard, so it counts as no offer.
      // Session failures and errors that aren't HttpFailure are passed on, since skipping the
      // offer wouldn't settle them.
      if (failure instanceof HttpFailure && failure.type !== 'session') return null;
      throw failure;
    }
  }
}

/**
 * How many features the list shows until the member expands it.
 */
const first_features = 4;

/** Offers Premium to new members before they see their dashboard. */
@Component({
  selector: 'premium-intercept-page',
  imports: [AdPixelViewDirective, CheckOutComponent, EnrollmentIntercept, pageParts, PriceLine, UpgradeDisclouser],
  templateUrl: 'intercept/premium-intercept.html',
  styleUrl: 'intercept/premium-intercept.scss',
})
export class PremiumInterceptPage extends RoutePage<InterceptData> {
  protected readonly plan = ownPlanKey(getSignOn());
  protected readonly redirect_to = '/dashboard';
  /** On iPhones, the App Store sells the plan. */
  protected readonly in_store = isNativeIOS();

  protected readonly price = computed(() => this.data().prices.upgradePlans.QUILLFIN_PREMIUM.price);
  protected readonly is_qf_premium_annual = computed(() => this.data().prices.is_qf_premium_annual);
  protected readonly offer = computed(() => offerText(this.price(), this.is_qf_premium_annual()));
  protected readonly badge = computed(() => badgeText(this.price(), this.is_qf_premium_annual()));
  /**
   * Matches the billing interval: the price of the whole year for annual plans, and the plain
   * effective price otherwise.
   */
  protected readonly total = computed(() => {
    const { effectiveYearPrice, effectivePrice } = this.price();
    return priceText(this.is_qf_premium_annual() ? effectiveYearPrice : effectivePrice);
  });
  protected readonly trial_text = computed(() => (isMonth(this.price()) ? 'One-month free trial' : '7-day free trial'));
  /**
   * Mentions the trial only if the price has one; otherwise the button names the purchase.
   */
  protected readonly buy_text = computed(() =>
    this.price().freeTrial ? startTrialText(this.price()) : buyText(this.price()),
  );

  protected readonly showAllfeatures = signal(false);
  protected readonly features = computed(() =>
    this.showAllfeatures() ? premiumFeatures : premiumFeatures.slice(0, first_features),
  );

  protected readonly submitting = signal(false);
  /**
   * Becomes true only when the store reports 'completed'. Any other status leaves the offer on the
   * page.
   */
  protected readonly upgrade_success = signal(false);
  /** The checkout shows the step that follows the payment. */
  protected readonly on_enrollment = signal(false);

  protected readonly check = check;
  protected readonly down = down;

  constructor() {
    super();
    // Waits until the page has rendered, which happens only in the browser, so rendering on a
    // server doesn't count as a visit. The promise can be dropped because the method catches its
    // own failures.
    afterNextRender(() => void this.SaveInterceptTime());
  }

  /**
   * Failures end in the error reports and never reach the member. A reply that carries an error is
   * logged as a message, and a thrown failure as an exception.
   */
  protected async SaveInterceptTime(): Promise<void> {
    try {
      const data = { action: 'save_premium_intercept_time' } as const;
      const dt = await API.fetch({ data, needs_session: true, events: false });
      if (dt.error) captureMessage('Premium Intercept Not Saving Time', { extra: { dt: dt.message, plan: this.plan } });
    } catch (failure) {
      captureException(failure, { extra: { context: 'Error in SaveInterceptTime fetch call' } });
    }
  }

  protected showAll(): void {
    this.showAllfeatures.update((all) => !all);
  }

  protected OnEnrollmentShow(shows: boolean): void {
    this.on_enrollment.set(shows);
  }

  protected async BuyInStore(ad: AdPixelViewDirective): Promise<void> {
    // Ignores further taps while a purchase is running. The flag is set before the first await, so
    // two quick taps can't both get through.
    if (this.submitting()) return;
    this.submitting.set(true);
    // Not awaited, so the purchase starts without waiting for the click report.
    void ad.TriggerClickPixel({ should_return: true });
    // The store has already shown why the purchase failed.
    const status = await BuySubscription(productOf(this.price()), null, true, null, false, ad.viewId).catch(
      () => 'failed',
    );
    // Also reached after a rejected purchase, because the catch above turns it into 'failed'. The
    // button can then be used again.
    this.submitting.set(false);
    this.upgrade_success.set(status === 'completed');
  }

  /**
   * Goes to the dashboard unless given another address, and replaces this page instead of adding a
   * step after it.
   */
  protected GoOn(address = this.redirect_to): void {
    navigateTo(address, { method: 'replace' });
  }
}

export const RoutePageModule = pageRoutes(PremiumInterceptPage, PremiumInterceptResolver);
