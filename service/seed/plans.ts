/*
 * Prices the paid plans and answers three questions about them: what to offer a visitor, what a
 * chosen price costs now, and what a member with a plan pays. `plansFor` picks the usual prices or
 * those of a campaign, and `findPrice` later finds one of them again by its nickname. `activePlan`
 * reads only the usual prices. Nicknames therefore have to be unique among different prices.
 */
import type {
  ActivePlanRecord,
  CheckoutPlan,
  PlanCode,
  PlanPrice,
  StoreProduct,
  UpgradePlanRecord,
  UpgradePlans,
} from '../../contract/plans.ts';
import { dayFromNow } from '../clock.ts';

type Sold = 'QUILLFIN_PREMIUM' | 'QUILLFIN_PREMIUM_PLUS';
const titles: Record<Sold, string> = { QUILLFIN_PREMIUM: 'Premium', QUILLFIN_PREMIUM_PLUS: 'Premium+' };

/**
 * The store's id comes from the nickname: premium-plus-year becomes
 * com.quillfin.premium.plus.year. `more` is spread last, so that it can replace the yearly
 * interval.
 */
const price = (nickname: string, listPrice: string, effectivePrice: string, more: Partial<PlanPrice>): PlanPrice => ({
  nickname,
  appStoreProductId: `com.quillfin.${nickname.replaceAll('-', '.')}`,
  listPrice,
  effectivePrice,
  recurringInterval: 'YEAR',
  ...more,
});

const plan = (...prices: [PlanPrice, PlanPrice?]): UpgradePlanRecord => ({
  price: prices[0],
  ...(prices[1] && { price2: prices[1] }),
});

/**
 * Shared by the usual plans and both campaigns, so `findPrice` finds it even without promotions.
 */
const plus = plan(price('premium-plus-year', '$191.88', '$131.88', {}));

/** By the month $6.49 and $10.99. */
const usual = { QUILLFIN_PREMIUM: plan(price('premium-year', '$119.88', '$77.88', {})), QUILLFIN_PREMIUM_PLUS: plus };

/** What the cookie of a campaign can name. */
const promoted: Record<string, Record<Sold, UpgradePlanRecord>> = {
  trial: {
    QUILLFIN_PREMIUM: plan(
      price('premium-year-trial', '$119.88', '$77.88', { freeTrial: true, freeTrialDurationInDays: 7 }),
    ),
    QUILLFIN_PREMIUM_PLUS: plus,
  },
  intro: {
    QUILLFIN_PREMIUM: plan(
      price('premium-month-intro', '$9.99', '$9.99', {
        recurringInterval: 'MONTH',
        introOffer: true,
        introPrice: '$0.99',
        introDuration: 3,
      }),
    ),
    QUILLFIN_PREMIUM_PLUS: plus,
  },
};

/**
 * The name comes from outside. `hasOwn` keeps one like "constructor" from reaching an inherited
 * property; unknown names get the usual plans.
 */
export const plansFor = (planId: string | undefined): UpgradePlans =>
  (planId && Object.hasOwn(promoted, planId) && promoted[planId]) || usual;

/** Promoted prices are sold only to who comes with the promotion. */
export function findPrice(nickname: string, any_group: boolean): Omit<CheckoutPlan, 'isUpgrade'> | undefined {
  for (const plans of [usual, ...(any_group ? Object.values(promoted) : [])]) {
    for (const [code, { price, price2 }] of Object.entries(plans)) {
      const found = [price, price2].find((one) => one?.nickname === nickname);
      if (!found) continue;
      // What is due today, not later: 0 for a trial, $0.99 for the intro offer, otherwise the
      // effective price.
      const due = found.freeTrial ? 0 : (found.introPrice ?? found.effectivePrice);
      // "$77.88" becomes 7788. Rounding removes floating-point remainders. A comma in a price
      // would give NaN.
      const amountInCents = Math.round(Number(String(due).replace('$', '')) * 100);
      return { ...found, productTitle: titles[code as Sold], amountInCents };
    }
  }
  return undefined;
}

/** Who has a plan pays its usual price, once a year. */
export function activePlan(code: PlanCode): ActivePlanRecord | undefined {
  if (code === 'QUILLFIN_BASIC') return undefined;
  // Express has no price of its own and takes that of Premium, but the record keeps the code it
  // was called with.
  const productName = code === 'QUILLFIN_PREMIUM_EXPRESS' ? 'QUILLFIN_PREMIUM' : code;
  const { effectivePrice, recurringInterval } = usual[productName].price;
  return {
    orderId: 'QF-20418',
    productName: code,
    recurringInterval,
    recurringPrice: effectivePrice,
    effectivePrice,
    introPrice: null,
    nextBillingDate: dayFromNow(147),
  };
}

export const storeProducts: StoreProduct[] = [
  { id: 'budget-workbook', title: 'Budget Workbook', price: '$12.00' },
  { id: 'credit-basics', title: 'Credit Basics, a Course', price: '$29.00' },
];

export const cancellationReasons = [
  { label: 'It costs too much', display: true },
  { label: 'I don’t use it enough', display: true },
  { label: 'Something didn’t work', display: true },
  { label: 'I only wanted the trial', display: false },
];
