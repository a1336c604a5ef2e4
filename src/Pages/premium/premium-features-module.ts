/*
 * Shows members which plan features work for them, and leads them on to the upgrade page. The
 * guard gathers the features, the prices and the active plan into one object, which the page reads
 * through data() in its computed values. The member's plan and account rights come from the
 * session instead.
 */
import { Component, computed } from '@angular/core';
import type { PlanFeatureState } from '../../../contract/plans.ts';
import { API } from '../../shared/api/api';
import { navigateTo } from '../../shared/core/navigate';
import { GetActivePlan, GetUpgradePrices } from '../../shared/data/account-data';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { planKey } from '../../shared/plans/plan-names';
import type { ShownActivePlan, UpgradePrices } from '../../shared/plans/plan-prices';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { withQuery } from '../../shared/pixels/pixel';
import { price_diff_in_premium_plus } from '../../shared/premium/price-difference';
import { offerLine } from '../../shared/plans/price-texts';
import { PriceLine } from '../../shared/premium/price-line';
import { getSignOn, hasCreditReport, isOnOwnAccount } from '../../shared/session/user-session';

interface FeaturesData {
  features: PlanFeatureState[];
  prices: UpgradePrices;
  /**
   * Null is possible. A Premium member without an active plan here counts as not being in a trial,
   * so can_upgrade stays true on their own account.
   */
  active_product: ShownActivePlan | null;
}

class FeaturesGuard extends RouteGuard<FeaturesData> {
  async onEnter(): Promise<FeaturesData> {
    // The three requests don't depend on each other and run at the same time. If one of them
    // rejects, the whole guard rejects, so the page never gets partial data.
    const [{ features }, prices, active_product] = await Promise.all([
      API.fetchV2({ action: 'payments/GetPlanFeatures', retry: 2 }).then(accepted),
      GetUpgradePrices(),
      GetActivePlan(),
    ]);
    return { features, prices, active_product };
  }
}

const here = '/identity-protection/premium-features';

/** The pages where members can turn these features on again. */
const settings: Record<string, string> = {
  'transaction-alerts': '/identity-protection/manage-alerts',
  'credit-builder': '/credit-builder',
};

/** The features of the paid plans: which of them work for the member, and what is missing for the others. */
@Component({
  selector: 'premium-features-page',
  imports: [AdPixelViewDirective, pageParts, PriceLine],
  templateUrl: 'features/premium-features.html',
  styleUrl: 'features/premium-features.scss',
})
export class PremiumFeaturesPage extends RoutePage<FeaturesData> {
  /**
   * Read once when the page is created. It isn't a signal, so the computed values below don't
   * react if the session changes later.
   */
  protected readonly plan = planKey(getSignOn());
  protected readonly active = computed(() => this.data().features.filter(({ status }) => status === 'ACTIVE').length);
  protected readonly price_diff = computed(() =>
    price_diff_in_premium_plus(this.data().prices.upgradePlans, this.data().active_product),
  );
  protected readonly offer = computed(() => {
    const { upgradePlans, is_qf_premium_annual } = this.data().prices;
    return offerLine(upgradePlans.QUILLFIN_PREMIUM.price, is_qf_premium_annual);
  });
  /**
   * The next plan up: Premium+ for Premium members, and Premium for everybody else.
   */
  protected readonly nickname = computed(() => {
    const { QUILLFIN_PREMIUM, QUILLFIN_PREMIUM_PLUS } = this.data().prices.upgradePlans;
    return (this.plan === 'premium' ? QUILLFIN_PREMIUM_PLUS : QUILLFIN_PREMIUM).nickname;
  });

  /** During a Premium trial, members can't switch to another plan. Guests can't switch that of the account they use. */
  protected readonly can_upgrade = computed(
    () =>
      isOnOwnAccount() && (this.plan === 'basic' || (this.plan === 'premium' && !this.data().active_product?.inTrial)),
  );

  /**
   * The slug's own page wins, so 'credit-builder' leads to '/credit-builder' even without a credit
   * report. Slugs that aren't listed depend on the report.
   */
  protected Settings({ slug }: PlanFeatureState): string {
    // Some features need a credit report, which members with a light account don't have yet.
    return settings[slug] ?? (hasCreditReport() ? '/identity-protection' : '/join');
  }

  /**
   * Reports the click before navigating. The upgrade page reads ref as the address to return to
   * after buying, and upgview_id as the button that led there.
   */
  protected async goToUpgrade(ad: AdPixelViewDirective): Promise<void> {
    await ad.TriggerClickPixel({ should_return: true });
    navigateTo(withQuery('/upgrade', { ref: here, upgview_id: ad.viewId }));
  }
}

export const RoutePageModule = pageRoutes(PremiumFeaturesPage, FeaturesGuard);
