import { Component, computed, signal } from '@angular/core';
import type { PlanStories as Stories } from '../../../../contract/plans.ts';
import { API } from '../../../shared/api/api';
import { Cookies } from '../../../shared/core/cookies';
import { navigateTo } from '../../../shared/core/navigate';
import { GetActivePlan, GetUpgradePrices } from '../../../shared/data/account-data';
import { accepted } from '../../../shared/data/data-module';
import { orNothing } from '../../../shared/data/or-nothing';
import { pageParts } from '../../../shared/forms/page-parts';
import { featureGroups } from '../../../shared/plans/plan-features';
import { ownPlanKey, priceParam } from '../../../shared/plans/plan-names';
import { priceText, type SoldPlan, type UpgradePrices } from '../../../shared/plans/plan-prices';
import { ExpertsGalleryComponent } from '../../../shared/experts/experts-gallery';
import type { JoinData } from '../../../shared/http/app-data';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { type Address, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { RoutePage } from '../../../shared/page/route-page';
import type { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { withQuery } from '../../../shared/pixels/pixel';
import { BuySubscription, productOf } from '../../../shared/premium/buy-subscription';
import { EnrollmentIntercept } from '../../../shared/premium/enrollment/enrollment-intercept';
import { FeatureBenefits } from '../../../shared/premium/premium-feature-ov/feature-benefits';
import { getSignOn, hasSession } from '../../../shared/session/user-session';
import { type Landing, landingOf } from './landings';
import { LandingEnd } from './landing-end';
import { LandingSignUp } from './landing-sign-up';
import { topButtonText, trialButtonText } from './landing-texts';
import { PlanStories } from './plan-stories';
import { PremiumCta } from './premium-cta';
import { TileRun } from './tile-run';

export interface PremiumData {
  landing: Landing;
  /** null if the prices couldn't be loaded. The page works without them. */
  prices: UpgradePrices | null;
  stories: Stories | null;
  /** During a free trial, members can't switch to another plan. */
  in_trial: boolean;
  /** The visitor followed a member's referral link, and the bonus isn't in these prices yet. */
  has_bonus?: boolean;
}

export async function landingData(landing: Landing): Promise<PremiumData> {
  const [prices, active, stories] = await Promise.all([
    orNothing(GetUpgradePrices()),
    hasSession() ? orNothing(GetActivePlan()) : null,
    orNothing(
      API.fetchV2({ action: 'payments/GetPlanStories', needs_session: false, silent: true, retry: 1 }).then(accepted),
    ),
  ]);
  return { landing, prices, stories, in_trial: active?.inTrial === true };
}

export class PremiumGuard extends RouteGuard<PremiumData> {
  override readonly access = 'any';

  async onEnter({ params, query }: Address): Promise<PremiumData> {
    const landing = landingOf((params['name'] as string | undefined) ?? '') ?? redirectTo('premium');
    if (landing.offer?.planId) Cookies.set('cy_promo_plan', landing.offer.planId);
    const friend = hasSession() ? undefined : (query['friend'] as string | undefined);
    // Whoever joins in the next month, joins through this member.
    if (friend) Cookies.set('cy_friend', friend, 30);
    const has_bonus = Boolean(friend) && !Cookies.get('cy_promo_plan');
    const data = await landingData(landing);
    // The checkout takes it off, whichever way the visitor gets there.
    if (has_bonus) Cookies.set('cy_promo_plan', 'friend', 30);
    // Members who have had their free trial would read a promise here that isn't kept.
    if (landing.offer?.planId && data.prices && !data.prices.upgradePlans.QUILLFIN_PREMIUM.price.freeTrial)
      redirectTo('upgrade');
    return { ...data, has_bonus };
  }
}

/** Presents the paid plans, or only the features that the visitor was looking for. */
@Component({
  selector: 'premium-page',
  imports: [
    EnrollmentIntercept,
    ExpertsGalleryComponent,
    FeatureBenefits,
    LandingEnd,
    LandingSignUp,
    pageParts,
    PlanStories,
    PremiumCta,
    TileRun,
  ],
  templateUrl: 'premium-page.html',
  styleUrl: 'premium-page.scss',
})
export class PremiumPage extends RoutePage<PremiumData> {
  protected readonly is_logged_in = hasSession();
  protected readonly landing = computed(() => this.data().landing);
  protected readonly code = computed((): SoldPlan =>
    this.landing().is_premium_plus ? 'QUILLFIN_PREMIUM_PLUS' : 'QUILLFIN_PREMIUM',
  );
  protected readonly price = computed(() => this.data().prices?.upgradePlans[this.code()].price ?? {});
  protected readonly monthly = computed(() => priceText(this.price().effectivePrice).replace(/^\$$/, ''));
  /** Members who already have this plan or a higher one, or can't switch to it, can only compare plans. */
  protected readonly has_plan = computed(() => {
    const plan = this.is_logged_in ? ownPlanKey(getSignOn()) : 'basic';
    return plan === 'premium_plus' || (plan === 'premium' && (!this.landing().is_premium_plus || this.data().in_trial));
  });
  protected readonly top_btn_text = computed(() =>
    this.has_plan() ? 'Compare Plans' : topButtonText(this.price(), this.is_logged_in),
  );
  /** What follows a free trial. The button doesn't say so, and only some offers do. */
  protected readonly after_trial = computed(() => {
    const { freeTrial, recurringInterval } = this.price();
    if (!freeTrial || !this.monthly() || this.has_plan() || this.landing().offer) return '';
    const billed = recurringInterval === 'YEAR' ? ', billed annually' : '';
    return `${this.monthly()}/month after the trial${billed}. Cancel anytime.`;
  });
  protected readonly upgrade_btn_text = computed(() =>
    this.has_plan() ? 'Compare Plans' : trialButtonText(this.price(), this.is_logged_in ? 'Upgrade' : 'Sign Up'),
  );
  protected readonly features = computed(() =>
    featureGroups(this.landing().is_premium_plus ? 'premium_plus' : 'premium'),
  );
  protected readonly origin = computed((): JoinData & { plantype: string } => ({
    plantype: this.landing().is_premium_plus ? 'premiumplus' : 'premium',
  }));

  protected readonly submitting = signal(false);
  /** The plan was bought in the phone's app store, which doesn't leave this page. */
  protected readonly upgrade_success = signal(false);

  private readonly _dialog = dialogHost();

  /** The address for buying the plan; null if the member can buy it on this page. */
  protected getUpgradeURL(view_id: string): string | null {
    if (this.has_plan()) return withQuery('/upgrade', { upgview_id: view_id });
    if (this.is_logged_in) return null;
    const { nickname = '' } = this.price();
    return withQuery('/join', {
      plantype: this.origin().plantype,
      plan: nickname && priceParam(nickname),
      upgview_id: view_id,
    });
  }

  protected async GoToUpgURL(ad: AdPixelViewDirective): Promise<void> {
    if (this.submitting() || !(await this._Agreed())) return;
    this.submitting.set(true);
    try {
      await ad.TriggerClickPixel({ should_return: true });
      const address = this.getUpgradeURL(ad.viewId);
      if (address) navigateTo(address);
      else await this._Buy(ad.viewId);
    } finally {
      this.submitting.set(false);
    }
  }

  /** Shows the prices with the bonus. */
  protected ReferalCallback(): void {
    void this.DataRetry();
  }

  protected GoToProtection(): void {
    this.GoOn('/identity-protection');
  }

  protected readonly GoOn = (address: string): void => navigateTo(address);

  private async _Buy(view_id: string): Promise<void> {
    const product = productOf(this.price());
    if (!product) return navigateTo('/upgrade');
    // The store has already shown why the purchase failed.
    const status = await BuySubscription(product, null, true, null, false, view_id).catch(() => 'failed');
    this.upgrade_success.set(status === 'completed');
  }

  /** Shows the terms of an offer before the member accepts it. */
  private async _Agreed(): Promise<boolean> {
    const { title, offer } = this.landing();
    if (!offer?.terms || this.has_plan()) return true;
    const { DeleteConfirmOv } = await import('../../../shared/overlay/delete-confirm-ov');
    const answer = await this._dialog.Ask(DeleteConfirmOv, {
      title,
      content: offer.terms,
      deleteBtnText: 'Get Started',
      deleteBtnClass: 'blue',
      keepBtnText: 'Not Now',
      keepBtnClass: 'grey-dark',
    });
    return answer === true;
  }
}
