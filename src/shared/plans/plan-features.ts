import { addedBy, type PlanFeature } from '../../../contract/plan-features.ts';
import type { PaidPlan } from './plan-names';

export interface FeatureGroup {
  label: string;
  features: PlanFeature[];
}

/** The features of Premium in a single list. */
export const premiumFeatures: PlanFeature[] = addedBy('premium');

/** What a paid plan adds to the free one, under headings. */
export const featureGroups = (plan: PaidPlan): FeatureGroup[] => [
  ...(['Money', 'Credit and Identity', 'Your App'] as const).map((label) => ({
    label,
    features: premiumFeatures.filter(({ group }) => group === label),
  })),
  ...(plan === 'premium_plus' ? [{ label: 'Only in Premium+', features: addedBy('premium_plus') }] : []),
];
