import {
  centsOf,
  PopulateUpgradePrice,
  type ShownActivePlan,
  type ShownPlans,
  type ShownPrice,
} from '../plans/plan-prices';
import { formatMoney } from '../util/money';

type Paid = Partial<Pick<ShownActivePlan, 'effectivePrice' | 'introPricePerMonth' | 'recurringInterval'>>;

/** The price of Premium+ that members can compare with their own: for the same interval, if it is sold for that. */
export function premiumPlusPrice(plans: ShownPlans, active: Paid | null): Partial<ShownPrice> {
  const { price, price2 } = plans.QUILLFIN_PREMIUM_PLUS;
  if (!price2 || price2.recurringInterval !== active?.recurringInterval) return price;
  return PopulateUpgradePrice(plans, 'price2').upgradePlans.QUILLFIN_PREMIUM_PLUS.price2 ?? price;
}

/**
 * How much more Premium+ costs per month than the member's plan, or than Premium if they have none. Empty if it doesn't
 * cost more.
 */
export function price_diff_in_premium_plus(plan_info: ShownPlans, active_product: Paid | null): string {
  const { effectivePrice, introOffer, introPrice } = plan_info.QUILLFIN_PREMIUM.price;
  const own = centsOf(active_product?.introPricePerMonth ?? active_product?.effectivePrice);
  const now = own || centsOf(introOffer ? introPrice : effectivePrice);
  const more = centsOf(premiumPlusPrice(plan_info, active_product).effectivePrice) - now;
  return more > 0 ? formatMoney(more) : '';
}
