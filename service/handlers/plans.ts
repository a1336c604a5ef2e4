import { encipher } from '../../contract/cipher.ts';
import { on } from '../registry.ts';
import { activePlan, cancellationReasons, findPrice, plansFor, storeProducts } from '../seed/plans.ts';

on('payments/GetUpgradePlans', ({ data }) => ({ data: plansFor(data.planId) }), { session: false });

on('get-available-plans', ({ member, visit }) => {
  const plan = activePlan(member.signon.userPlan);
  return plan ? { activeProduct: { ...plan, orderId: encipher(visit.fieldKey, plan.orderId) } } : {};
});

on('payments/GetPlan', ({ member, visit, data: { nickname, skipGroupCheck } }) => {
  const plan = findPrice(nickname, skipGroupCheck);
  if (!plan) return { empty: true };
  const isUpgrade = member.signon.userPlan !== 'QUILLFIN_BASIC';
  return { ...plan, isUpgrade, nickname: encipher(visit.fieldKey, plan.nickname) };
});

on('User.GetStoreProducts', () => ({ products: storeProducts }), { session: false });

on('settings/getCancellationQuestionnaire', () => ({ reasons: cancellationReasons }));
