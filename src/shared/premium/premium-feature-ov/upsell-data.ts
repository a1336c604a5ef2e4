import type { PaidPlan, PlanKey } from '../../plans/plan-names';
import type { Price } from '../../plans/price-texts';

/** What the overlay is opened with. */
export interface UpsellData {
  /** What the member reached for: "Dark Web Monitoring". */
  feature_name?: string;
  /** It names several things. */
  plural?: boolean;
  selected_plan?: PlanKey;
  current_plan?: PlanKey;
  account_id?: string;
  /** It fills the screen. */
  show_top_nav?: boolean;
  /** Begins with the list of benefits. */
  show_benefits?: boolean;
  has_second_screen?: boolean;

  /** The overlay gets the prices itself; else they stand here, formatted. */
  fetchowndata?: boolean;
  premium_price?: Price;
  premium_plus_price?: Price;
  is_premium_annual?: boolean;
  is_premium_plus_annual?: boolean;
  premium_product?: string;
  premium_plus_product?: string;

  /** Where the purchase comes back to. */
  referrer?: string | null;
  /** Of the button that led here. */
  view_id?: string;
}

/** One of the two plans, with its price. */
export interface Offer {
  plan: PaidPlan;
  name: 'Premium' | 'Premium+';
  price: Price;
  annual: boolean;
  /** What the phone's own store buys. */
  product?: string;
}
