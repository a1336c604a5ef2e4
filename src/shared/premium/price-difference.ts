import { centsOf, type ShownActivePlan, type ShownPlans } from '../plans/plan-prices';
import { formatMoney } from '../util/money';

type Paid = Partial<Pick<ShownActivePlan, 'effectivePrice' | 'introPricePerMonth'>>;

/**
 * How much more Premium+ costs per month than the member's plan, or than Premium if they have none. Empty if it doesn't
 * cost more.
 */
export function price_diff_in_premium_plus(plan_info: ShownPlans, active_product: Paid | null): string {
  const { effectivePrice, introOffer, introPrice } = plan_info.QUILLFIN_PREMIUM.price;
  const own = centsOf(active_product?.introPricePerMonth ?? active_product?.effectivePrice);
  const now = own || centsOf(introOffer ? introPrice : effectivePrice);
  const more = centsOf(plan_info.QUILLFIN_PREMIUM_PLUS.price.effectivePrice) - now;
  return more > 0 ? formatMoney(more) : '';
}
