import { activationFields, addedBy } from '../../../../contract/plan-features.ts';
import type { PlanActivation } from '../../../../contract/plans.ts';
import type { PaidPlan } from '../../plans/plan-names';
import type { SoldPlan } from '../../plans/plan-prices';

/** The names of the fields in which the service reports the state of a feature. */
interface FeatureFields {
  title: string;
  status: string;
  message: string;
  intercept: string;
}

const fieldsOf = (plan: PaidPlan): Record<string, FeatureFields> =>
  Object.fromEntries(addedBy(plan).map(({ key, name: title }) => [key, { title, ...activationFields(key) }]));

export const usps = 'usps-address-monitoring';

export const premiumFeatureListErrorFieldsMap = fieldsOf('premium');
export const premiumPlusFeatureListErrorFieldsMap = {
  ...premiumFeatureListErrorFieldsMap,
  ...fieldsOf('premium_plus'),
};

const maps: Record<SoldPlan, Record<string, FeatureFields>> = {
  QUILLFIN_PREMIUM: premiumFeatureListErrorFieldsMap,
  QUILLFIN_PREMIUM_PLUS: premiumPlusFeatureListErrorFieldsMap,
};

/** Whether a feature of the new plan could be activated. */
export interface ActivationEntry {
  key: string;
  title: string;
  /** The feature doesn't work yet. */
  error_status: boolean;
  /** Explains why. */
  content: string;
  content_expand: boolean;
}

/** The features, in the order of the service's field names. */
export const activationEntries = (plan: SoldPlan, { fields }: Pick<PlanActivation, 'fields'>): ActivationEntry[] =>
  Object.entries(maps[plan])
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([key, { title, status, message }]) => ({
      key,
      title,
      error_status: fields[status] === true,
      content: String(fields[message] ?? ''),
      content_expand: false,
    }));

/** Whether the member can solve the problem here, by choosing another address. */
export const canFixAddress = ({ fields, usps: known }: PlanActivation): boolean =>
  fields[premiumFeatureListErrorFieldsMap[usps]?.intercept ?? ''] === true && !!known?.addresses.length;

const words =
  'zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'.split(
    ' ',
  );

export const activationErrorTitle = (plan: SoldPlan, count: number): string =>
  `Hooray! All your premium${plan === 'QUILLFIN_PREMIUM_PLUS' ? '+' : ''} features have been activated except ${words[count] ?? count}.`;
