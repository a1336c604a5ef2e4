import type { PlanPrice, StoreProduct, UpgradePlanRecord } from '../../contract/plans.ts';

export type Sold = 'QUILLFIN_PREMIUM' | 'QUILLFIN_PREMIUM_PLUS';
type Offer = Record<Sold, UpgradePlanRecord>;

/** One price, and what it buys. */
export interface SoldPrice {
  code: Sold;
  title: string;
  price: PlanPrice;
}

const titles: Record<Sold, string> = { QUILLFIN_PREMIUM: 'Premium', QUILLFIN_PREMIUM_PLUS: 'Premium+' };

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

const plus = plan(price('premium-plus-year', '$191.88', '$131.88', {}));

/** Paid yearly, these plans come to $6.49 and $10.99 a month. */
const usual: Offer = {
  QUILLFIN_PREMIUM: plan(price('premium-year', '$119.88', '$77.88', {})),
  QUILLFIN_PREMIUM_PLUS: plus,
};

const both = { groupPlanType: 'BOTH_MONTH_YEAR' };
const monthly = { recurringInterval: 'MONTH', ...both } as const;

/** Some groups can choose between monthly and yearly payments. */
const ofGroup: Record<string, Offer> = {
  '2': {
    QUILLFIN_PREMIUM: plan(
      price('premium-by-month', '$9.99', '$9.99', monthly),
      price('premium-by-year', '$119.88', '$77.88', both),
    ),
    QUILLFIN_PREMIUM_PLUS: plan(
      price('premium-plus-by-month', '$15.99', '$15.99', monthly),
      price('premium-plus-by-year', '$191.88', '$131.88', both),
    ),
  },
};

/** Offers of campaigns, by the name in the campaign's cookie. */
const promoted: Record<string, Offer> = {
  trial: {
    QUILLFIN_PREMIUM: plan(
      price('premium-year-trial', '$119.88', '$77.88', { freeTrial: true, freeTrialDurationInDays: 7 }),
    ),
    QUILLFIN_PREMIUM_PLUS: plus,
  },
  /** This plan starts with an account that syncs, to show what it can do with one. */
  synced: {
    QUILLFIN_PREMIUM: plan(
      price('premium-year-synced', '$119.88', '$77.88', { freeTrial: true, freeTrialDurationInDays: 31 }),
    ),
    QUILLFIN_PREMIUM_PLUS: plus,
  },
  holiday: {
    QUILLFIN_PREMIUM: plan(price('premium-year-holiday', '$119.88', '$59.88', {})),
    QUILLFIN_PREMIUM_PLUS: plus,
  },
  thanksgiving: {
    QUILLFIN_PREMIUM: plan(price('premium-year-thanksgiving', '$119.88', '$47.88', {})),
    QUILLFIN_PREMIUM_PLUS: plus,
  },
  /** Visitors who come through a member's link pay $10 less. */
  friend: {
    QUILLFIN_PREMIUM: plan(price('premium-year-friend', '$119.88', '$67.88', {})),
    QUILLFIN_PREMIUM_PLUS: plan(price('premium-plus-year-friend', '$191.88', '$121.88', {})),
  },
  /** The budget's landing page offers the first month for free. */
  budget: {
    QUILLFIN_PREMIUM: plan(
      price('premium-month-budget', '$9.99', '$7.99', {
        recurringInterval: 'MONTH',
        freeTrial: true,
        freeTrialDurationInDays: 31,
      }),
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

/** Whether the trial begins only when the member has an account that syncs. */
export const needsAccount = ({ price }: SoldPrice): boolean => price.nickname === 'premium-year-synced';

const named = (offers: Record<string, Offer>, name = ''): Offer | undefined =>
  Object.hasOwn(offers, name) ? offers[name] : undefined;

export const plansFor = (planId?: string, groupId?: string | null): Offer =>
  named(promoted, planId) ?? named(ofGroup, groupId ?? '') ?? usual;

const everyOffer = (): Offer[] => [usual, ...Object.values(ofGroup), ...Object.values(promoted)];

const pricesIn = (offers: Offer[]): SoldPrice[] =>
  offers
    .flatMap((offer) => Object.entries(offer) as [Sold, UpgradePlanRecord][])
    .flatMap(([code, { price, price2 }]) =>
      [price, ...(price2 ? [price2] : [])].map((sold) => ({ code, title: titles[code], price: sold })),
    );

/** Promoted prices are sold only to members who come with the promotion. */
export const findPrice = (nickname: string, groupId: string, any_group: boolean): SoldPrice | undefined =>
  pricesIn([plansFor('', groupId), ...(any_group ? Object.values(promoted) : [])]).find(
    ({ price }) => price.nickname === nickname,
  );

/** Every price that was ever sold, because members keep theirs. */
export function knownPrice(nickname: string): SoldPrice {
  const match = pricesIn(everyOffer()).find(({ price }) => price.nickname === nickname);
  if (!match) throw new Error(`No price "${nickname}"`);
  return match;
}

/** The price that the phone's own store sells as this product. */
export function storePrice(product: string): SoldPrice {
  const match = pricesIn(everyOffer()).find(({ price }) => price.appStoreProductId === product);
  if (!match) throw new Error(`No product "${product}"`);
  return match;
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
