import { computed, type Signal, signal } from '@angular/core';
import { type Feature, planFeatures } from '../../../contract/plan-features.ts';
import { GetUpgradePrices } from '../data/account-data';
import type { Pairs } from '../pixels/pixel';
import { onFreePlan, priceParam } from '../plans/plan-names';
import type { ShownPlans } from '../plans/plan-prices';

/** What the pixels of an offer say about the plan that has the feature; null until its price has loaded. */
export function planPairs(feature: () => Feature): Signal<Pairs | null> {
  const prices = signal<ShownPlans | null>(null);
  if (onFreePlan())
    GetUpgradePrices().then(
      ({ upgradePlans }) => prices.set(upgradePlans),
      () => undefined,
    );
  return computed(() => {
    const is_plus = planFeatures[feature()].plan === 'premium_plus';
    const nickname = prices()?.[is_plus ? 'QUILLFIN_PREMIUM_PLUS' : 'QUILLFIN_PREMIUM'].nickname;
    return nickname
      ? { upgview_plan_type: is_plus ? 'premiumplus' : 'premium', upgview_plan_id: priceParam(nickname) }
      : null;
  });
}
