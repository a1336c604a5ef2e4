import type { PaidPlan, PlanKey } from '../../plans/plan-names';
import type { Price } from '../../plans/price-texts';

/** The input of the overlay. */
export interface UpsellData {
  /** The feature that the member tried to use, such as "Dark Web Monitoring". */
  feature_name?: string;
  /** The feature's name is plural. */
  plural?: boolean;
  /** What the feature does. */
  description?: string;
  selected_plan?: PlanKey;
  current_plan?: PlanKey;
  account_id?: string;
  /** The overlay fills the screen. */
  show_top_nav?: boolean;
  /** Starts with the list of features. */
  show_benefits?: boolean;
  has_second_screen?: boolean;

  /** The overlay loads the prices itself. Otherwise, the fields below contain them, already formatted. */
  fetchowndata?: boolean;
  premium_price?: Price;
  premium_plus_price?: Price;
  is_premium_annual?: boolean;
  is_premium_plus_annual?: boolean;
  premium_product?: string;
  premium_plus_product?: string;

  /** The page to return to after the purchase. */
  referrer?: string | null;
  /** The id of the button that opened the overlay. */
  view_id?: string;
}

/** One of the two paid plans, with its price. */
export interface Offer {
  plan: PaidPlan;
  name: 'Premium' | 'Premium+';
  price: Price;
  annual: boolean;
  /** The product id in the phone's own store. */
  product?: string;
}
