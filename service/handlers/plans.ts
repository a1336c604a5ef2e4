/*
 * Answers the calls about paid plans: prices, the active plan, checkout, features, activation and
 * offers to upgrade. Most of it is passed on from the billing and plan modules, while this code
 * decides who gets a promotion and which offer is shown. Plan order ids and nicknames are
 * enciphered with the key of the visit before they leave.
 */
import { encipher } from '../../contract/cipher.ts';
import type { UpgradePlanRecord } from '../../contract/plans.ts';
import { checkoutPlan, priceFor } from '../people/billing.ts';
import { now } from '../core/clock.ts';
import { activation, paidFeatures } from '../people/plan-features.ts';
import { on } from '../calls/registry.ts';
import { planStories } from '../seed/plan-stories.ts';
import { cancellationReasons, plansFor, storeProducts } from '../figures/plan-prices.ts';
import { activePlan, isBasic } from '../figures/plan.ts';

on('payments/GetUpgradePlans', 'visitor', ({ self: member, data }) => {
  // Each price is adjusted to the person, who may be a visitor without an account. The key price2
  // is left out if the plan has none, instead of being sent as undefined.
  const offer = ({ price, price2 }: UpgradePlanRecord): UpgradePlanRecord => ({
    price: priceFor(member, price),
    ...(price2 && { price2: priceFor(member, price2) }),
  });
  // Promoted prices are only for people who don't pay for a plan yet.
  const promotion = member && activePlan(member) ? undefined : data.planId;
  const { QUILLFIN_PREMIUM, QUILLFIN_PREMIUM_PLUS } = plansFor(promotion, data.groupId);
  return { data: { QUILLFIN_PREMIUM: offer(QUILLFIN_PREMIUM), QUILLFIN_PREMIUM_PLUS: offer(QUILLFIN_PREMIUM_PLUS) } };
});

on('get-available-plans', 'self', ({ self, visit }) => {
  const plan = activePlan(self);
  // The plan is copied, so the stored order id stays readable and only the answer has the
  // enciphered one.
  return plan ? { activeProduct: { ...plan, orderId: encipher(visit.fieldKey, plan.orderId) } } : {};
});

on('payments/GetPlan', 'self', ({ self, visit, data: { nickname, skipGroupCheck } }) => {
  const plan = checkoutPlan(self, nickname, skipGroupCheck);
  return plan ? { ...plan, nickname: encipher(visit.fieldKey, plan.nickname) } : { empty: true };
});

on('payments/GetPlanFeatures', 'viewer', ({ member }) => ({ features: paidFeatures(member) }));

on('payments/ActivatePlan', 'self', ({ self, data }) => activation(self, data.productName));

on('save_premium_intercept_time', 'self', ({ self }) => {
  // Stored as ISO text in the service's own clock, which tests can set.
  self.billing.offered = now().toISOString();
});

/**
 * Which offer a member on the free plan sees: half of them see Credit Builder, the others the waitlist for cash
 * advances.
 */
on('payments/GetUpgradeLift', 'self', ({ self }) => {
  // Without a full signon or with a paid plan, there is no offer.
  if (!self.signon.full || !isBasic(self)) return { type: null };
  // The choice depends on the id alone, so a person sees the same offer on each visit: 42 gets
  // Credit Builder and 43 the waitlist.
  if (Number(self.privateId) % 2 === 0) return { type: 'credit-builder' };
  // Whoever has joined the waitlist isn't asked again.
  return { type: self.billing.waits_for_advance ? null : 'cash-advance' };
});

on('payments/JoinCashAdvanceWaitlist', 'self', ({ self }) => {
  self.billing.waits_for_advance = true;
});

on('payments/GetPlanStories', 'visitor', () => planStories);

on('User.GetStoreProducts', 'visitor', () => ({ products: storeProducts }));

on('settings/getCancellationQuestionnaire', 'self', () => ({ reasons: cancellationReasons }));
