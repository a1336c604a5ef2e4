import { type Feature, type PlanFeature, planFeatures } from '../../../contract/plan-features.ts';
import { events } from '../core/events';
import { appLocation, inAppPath } from '../core/navigate';
import { ownPlanKey } from '../plans/plan-names';
import type { ngModalDialog } from '../overlay/modal-dialog';
import type { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { getSignOn } from '../session/user-session';
import { isMobile767, isNativeApp } from '../util/platform';
import type { UpsellData } from './premium-feature-ov/upsell-data';

export interface UpsellOptions extends Pick<UpsellData, 'selected_plan' | 'show_benefits' | 'referrer' | 'view_id'> {
  /** The tapped button. Its first tap is counted, and the purchase is connected with it. */
  ad?: AdPixelViewDirective;
}

/**
 * Offers the plan that includes a feature to members who tried to use it; null offers a plan as a whole. Resolves when
 * they close the offer. If they have bought the plan, the page loads its data again. Guests on a shared account can't buy
 * it, and are told so.
 */
export async function openUpsell(
  host: ngModalDialog,
  key: Feature | null,
  { ad, ...options }: UpsellOptions = {},
): Promise<void> {
  if (getSignOn()?.authUser)
    return events.emit('$app:error', {
      title: 'Comes with Premium',
      content: 'Only the owner of this account can change its plan.',
      btnText: 'Got it',
    });
  if (ad && !ad.is_clicked) void ad.TriggerClickPixel({ should_return: true });
  const overlay = await import('./premium-feature-ov/premium-feature-ov').catch(() => null);
  if (!overlay) return events.emit('$api:customFail');
  const feature: PlanFeature | null = key && planFeatures[key];
  const signon = getSignOn();
  const full = isNativeApp() || isMobile767();
  const data: UpsellData = {
    feature_name: feature?.name,
    plural: feature?.plural,
    description: feature?.text,
    selected_plan: feature?.plan,
    fetchowndata: true,
    show_top_nav: full,
    current_plan: ownPlanKey(signon),
    account_id: signon?.accountId,
    referrer: inAppPath(appLocation().href),
    view_id: ad?.ad_disabled() ? undefined : ad?.viewId,
    ...options,
  };
  const classes = full ? 'fullscreen-ov premium-feature-mobile-ov' : undefined;
  await host.Ask(overlay.PremiumFeatureOv, data, { fullscreen: full, withclose: !full, classes });
}
