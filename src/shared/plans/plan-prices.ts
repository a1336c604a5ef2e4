import type { ActivePlanRecord, Amount, PlanPrice, UpgradePlans } from '../../../contract/plans.ts';
import { cents, formatMoney } from '../util/money';
import { numberToCurrency, toNumber } from '../util/numbers';

/** The plans that can be bought. */
export type SoldPlan = 'QUILLFIN_PREMIUM' | 'QUILLFIN_PREMIUM_PLUS';

/**
 * A price with everything that screens need. Yearly prices are given per month; percentages are whole numbers, 0 for
 * none.
 */
export interface ShownPrice extends PlanPrice {
  rawListPrice: string;
  rawEffectivePrice: string;
  /** The original amount of a yearly price. */
  effectiveYearPrice?: Amount;
  discountYearAmount?: string;
  discountAmount: string;
  save: number;
  /** The percentage saved compared with monthly payments, if the plan has both. */
  monthlySave?: number;
  introSave?: number;
  introPriceCent?: number;
  /** `effectivePrice` is the introductory price, and `realEffectivePrice` the usual one. */
  introOfferDiscounted?: boolean;
  realEffectivePrice?: Amount;
}

/** Until the prices have loaded, `price` is an empty record, so that templates can read it. */
export interface ShownPlan {
  price: Partial<ShownPrice>;
  price2?: Partial<ShownPrice>;
  productId?: string;
  nickname?: string;
}
export type ShownPlans = Record<SoldPlan, ShownPlan>;

export interface UpgradePrices {
  upgradePlans: ShownPlans;
  is_qf_premium_annual: boolean;
  is_qf_premium_plus_annual: boolean;
  /** The price for a year; empty if the price isn't yearly. */
  qf_premium_annual: Amount;
  qf_premium_plus_annual: Amount;
}

/** NaN for an unknown amount, which the service sends as "$". */
export const centsOf = (amount: Amount | null | undefined): number => cents(toNumber(amount));

const dollars = (cents: number): string => (Number.isNaN(cents) ? '' : formatMoney(cents));

const shortDollars = (cents: number): string => dollars(cents).replace(/\.00$/, '') || '$';

/** Such as "$9.99" or "$5"; "$" for an unknown amount. */
export const priceText = (amount: Amount | null | undefined): string => shortDollars(centsOf(amount));

/** A whole percentage, rounded down. */
export function savingPercent(cents: number, old_cents: number): number {
  const saving = Math.floor(((old_cents - cents) * 100) / old_cents);
  return Number.isFinite(saving) ? saving : 0;
}

type PriceName = 'price' | 'price2';

/**
 * Calculates the prices that screens show. `price_object_name` chooses one of the two billing intervals. The upgrade
 * page shows both, and calls this a second time for the other one.
 */
export function PopulateUpgradePrice(
  plans: UpgradePlans | ShownPlans,
  price_object_name: PriceName = 'price',
  is_upgrade_page = false,
): UpgradePrices {
  const { QUILLFIN_PREMIUM: premium, QUILLFIN_PREMIUM_PLUS: plus } = plans;
  const merges_intro = premium?.price2
    ? price_object_name === (is_upgrade_page ? 'price2' : 'price')
    : premium?.[price_object_name]?.recurringInterval === 'YEAR';
  const shown = (plan: ShownPlan | undefined): ShownPlan =>
    plan ? show(plan, price_object_name, merges_intro) : { price: {} };
  const upgradePlans = { QUILLFIN_PREMIUM: shown(premium), QUILLFIN_PREMIUM_PLUS: shown(plus) };
  const yearly = (code: SoldPlan): Amount | undefined => upgradePlans[code][price_object_name]?.effectiveYearPrice;
  return {
    upgradePlans,
    is_qf_premium_annual: yearly('QUILLFIN_PREMIUM') !== undefined,
    is_qf_premium_plus_annual: yearly('QUILLFIN_PREMIUM_PLUS') !== undefined,
    qf_premium_annual: yearly('QUILLFIN_PREMIUM') ?? '',
    qf_premium_plus_annual: yearly('QUILLFIN_PREMIUM_PLUS') ?? '',
  };
}

function show(plan: ShownPlan, name: PriceName, merges_intro: boolean): ShownPlan {
  const sent = plan[name];
  if (!sent?.nickname) return plan;
  const price = merges_intro ? withMergedIntro(sent as PlanPrice) : { ...(sent as PlanPrice) };
  const { listPrice, effectivePrice, introPrice } = price;
  const yearly = price.recurringInterval === 'YEAR';
  const [year_list, year_effective] = [centsOf(listPrice), centsOf(effectivePrice)];
  const [list, effective] = yearly
    ? [Math.round(year_list / 12), Math.round(year_effective / 12)]
    : [year_list, year_effective];

  const result: ShownPrice = {
    ...price,
    rawListPrice: String(sent.listPrice),
    rawEffectivePrice: String(effectivePrice),
    discountAmount: dollars(list - effective),
    save: savingPercent(effective, list),
  };
  if (yearly) {
    const monthly = centsOf(plan[name === 'price' ? 'price2' : 'price']?.effectivePrice);
    Object.assign(result, {
      effectiveYearPrice: effectivePrice,
      discountYearAmount: dollars(year_list - year_effective),
      listPrice: shortDollars(list),
      effectivePrice: shortDollars(effective),
      ...(plan.price2 && { monthlySave: savingPercent(year_effective, monthly * 12) }),
    } satisfies Partial<ShownPrice>);
  }
  if (price.introOffer) {
    result.introSave = savingPercent(centsOf(introPrice), effective);
    result.introPriceCent = centsOf(introPrice);
  } else if (name === 'price2' && result.save === 0) {
    // The yearly price has no discount of its own, so compare it with paying monthly.
    const save = savingPercent(effective, centsOf(plan.price.effectivePrice));
    if (save > 0) Object.assign(result, { listPrice: plan.price.effectivePrice, save });
  }
  return { ...plan, [name]: result, productId: price.appStoreProductId, nickname: price.nickname };
}

/** A cheaper first year is shown as a discount. A cheaper first month isn't, because the following months cost more. */
function withMergedIntro(price: PlanPrice): PlanPrice & Partial<ShownPrice> {
  const { introOffer, introPrice, recurringInterval, effectivePrice } = price;
  if (!introOffer || !introPrice || recurringInterval !== 'YEAR') return { ...price };
  return {
    ...price,
    introOffer: false,
    introOfferDiscounted: true,
    realEffectivePrice: effectivePrice,
    effectivePrice: introPrice,
  };
}

export interface ShownActivePlan extends Omit<ActivePlanRecord, 'nextBillingDate'> {
  nextBillingDate: Date | null;
  introPricePerMonth?: Amount;
}

/** The prices of the member's current plan, per month. `force_listPrice` replaces the price that they pay. */
export function PopulateCurrentActivePlan(plan: ActivePlanRecord, force_listPrice?: Amount): ShownActivePlan {
  const { recurringPrice, introPrice, effectivePrice, recurringInterval, nextBillingDate } = plan;
  const months = recurringInterval === 'YEAR' ? 12 : 1;
  const a_month = (amount: Amount): number => Math.round(centsOf(amount) / months);
  const known = (amount: Amount | null | undefined): amount is Amount => !Number.isNaN(centsOf(amount));
  return {
    ...plan,
    // JavaScript reads a day without a time as midnight in Greenwich, which is still the day before in America.
    nextBillingDate: nextBillingDate ? new Date(nextBillingDate.replace(/^\d{4}-\d\d-\d\d$/, '$&T00:00')) : null,
    recurringPrice: force_listPrice ?? (known(recurringPrice) ? shortDollars(a_month(recurringPrice)) : recurringPrice),
    ...(known(introPrice) && {
      introPricePerMonth: months === 12 ? numberToCurrency(a_month(introPrice) / 100, 2) : introPrice,
    }),
    ...(known(effectivePrice) &&
      months === 12 && { effectivePrice: numberToCurrency(a_month(effectivePrice) / 100, 2) }),
  };
}
