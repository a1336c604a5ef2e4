import type { PlanPrice } from '../../../contract/plans.ts';
import { Device } from '../../native/device';
import { baseUrl } from '../core/addresses';
import { events } from '../core/events';
import { ClearUpgradePlan, GetActivePlan } from '../data/account-data';
import { priceParam } from '../plans/plan-names';
import { type Pairs, withQuery } from '../pixels/pixel';
import { UpgradeTracking } from '../pixels/upgrade-tracking';
import { getSignOn, hasSession, isVelmoraUser } from '../session/user-session';
import { isNativeIOS } from '../util/platform';

/** "redirect": another page is about to replace this one. */
export type PurchaseStatus = 'redirect' | 'completed' | 'pending';

function go(path: string, pairs: Pairs): 'redirect' {
  window.open(withQuery(baseUrl() + path, pairs), '_top');
  return 'redirect';
}

/** Opens the checkout for one price. */
export const ToCheckoutURL = async (
  nickname: string,
  back_to?: string | null,
  type?: string | null,
  view_id?: string,
): Promise<PurchaseStatus> =>
  go('/settings/buy', { plan: priceParam(nickname), plantype: type, ref: back_to, upgview_id: view_id });

/** The product to buy. On the iPhone, Apple's store has its own id for each price. */
export const productOf = ({ nickname = '', appStoreProductId }: Partial<PlanPrice>): string =>
  (isNativeIOS() && appStoreProductId) || nickname;

/**
 * Starts a purchase. `product` is the price's nickname, or the store's product id in the iPhone app. With `enhance`,
 * any session is enough; otherwise, only members of the signed-in area can buy.
 */
export async function BuySubscription(
  product: string,
  back_to: string | null = null,
  enhance = false,
  type: string | null = null,
  _plan_change?: boolean,
  view_id?: string,
): Promise<PurchaseStatus> {
  if (enhance ? !hasSession() : !isVelmoraUser())
    return go('/join/login', { session_expire: 1, plantype: type, redirect_to: `${baseUrl()}/upgrade` });
  if (!isNativeIOS()) return ToCheckoutURL(product, back_to, type, view_id);
  // A plan that was bought on our website since this page was opened would be paid for twice.
  ClearUpgradePlan();
  const active = await GetActivePlan();
  // The App Store would charge the full price, because it doesn't know what is left of this plan.
  if (active && !active.isAppleOrder) {
    events.emit('$app:error', {
      title: "You can't change a paid plan in the app. We know, it's not ideal.",
      content: 'You bought your plan on our website. Please change it there, so that what you have paid counts.',
      btnText: 'Got it',
    });
    return 'pending';
  }
  if (view_id) void new UpgradeTracking({ viewId: view_id }).trackCheckout();
  const { status } = await Device.purchases.purchase({ productId: product, token: getSignOn()?.accountId ?? '' });
  return status === 'completed' ? 'completed' : 'pending';
}
