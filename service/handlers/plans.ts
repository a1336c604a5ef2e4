import { encipher } from '../../contract/cipher.ts';
import { activePlan, checkoutPlan } from '../billing.ts';
import { planFeatures } from '../plan-features.ts';
import { on } from '../registry.ts';
import { planStories } from '../seed/plan-stories.ts';
import { cancellationReasons, plansFor, storeProducts } from '../seed/plans.ts';

on('payments/GetUpgradePlans', ({ data }) => ({ data: plansFor(data.planId, data.groupId) }), { session: false });

on('get-available-plans', ({ member, visit }) => {
  const plan = activePlan(member);
  return plan ? { activeProduct: { ...plan, orderId: encipher(visit.fieldKey, plan.orderId) } } : {};
});

on('payments/GetPlan', ({ self, visit, data: { nickname, skipGroupCheck } }) => {
  const plan = checkoutPlan(self, nickname, skipGroupCheck);
  return plan ? { ...plan, nickname: encipher(visit.fieldKey, plan.nickname) } : { empty: true };
});

on('payments/GetPlanFeatures', ({ member }) => ({ features: planFeatures(member) }));

on('payments/GetPlanStories', () => planStories, { session: false });

on('User.GetStoreProducts', () => ({ products: storeProducts }), { session: false });

on('settings/getCancellationQuestionnaire', () => ({ reasons: cancellationReasons }));
