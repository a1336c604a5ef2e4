import { activationFields, addedBy, type Feature } from '../../contract/plan-features.ts';
import type { UspsAddress, UspsMonitoring } from '../../contract/identity.ts';
import type { PlanActivation, PlanCode, PlanFeatureState } from '../../contract/plans.ts';
import type { ReportAddress } from '../../contract/report.ts';
import { hasFeature, planOf } from '../figures/plan.ts';
import { accountsOf } from '../figures/account.ts';
import type { Member } from '../state.ts';

type Standing = PlanFeatureState['status'];

export const isSynced = (member: Member): boolean =>
  accountsOf(member).some(({ tradeLineUserData }) => tradeLineUserData.financialAccountUserData?.synced);
const withAccounts = (member: Member): Standing => (isSynced(member) ? 'ACTIVE' : 'NO_ACCOUNT');

const hasActiveRule = ({ alertRules }: Member): boolean =>
  Object.values(alertRules).some(({ ccRule, chkgRule, svgRule, invstgRule, accountRules = [] }) =>
    [ccRule, chkgRule, svgRule, invstgRule, ...accountRules].some((rule) => rule?.isActive),
  );

/** What a member without a report has entered so far isn't confirmed by anybody. */
export const reportedAddresses = ({ report, signon }: Member): ReportAddress[] =>
  signon.full ? report.userData.addresses : [];

/** Whether the address whose mail is monitored is complete. Without a ZIP code, no mail can arrive there. */
export const hasMailAddress = (member: Member): boolean =>
  Boolean(reportedAddresses(member)[member.mailAddress]?.postalCode);

const spelled = (address: ReportAddress): UspsAddress => ({
  addressLine1: [address.houseNumber, address.direction, address.streetName, address.streetType]
    .filter(Boolean)
    .join(' '),
  addressLine2: address.unit,
  city: address.city,
  state: address.stateCode,
  zipcode: address.postalCode,
});

export const uspsOf = (member: Member): UspsMonitoring => ({
  errorStatus: !hasMailAddress(member),
  activeIndex: member.mailAddress,
  addresses: reportedAddresses(member).map(spelled),
});

/** These features need a credit report. Without one, members always begin with their spending. */
const withReport: Feature[] = [
  'credit-lock',
  'credit-builder',
  'score-updates',
  'usps-address-monitoring',
  'landing-page',
];

/** The status of features that may need something from the member. The others are active as soon as they are paid for. */
const standings: Partial<Record<Feature, (member: Member) => Standing>> = {
  'automatic-sync': withAccounts,
  'transaction-alerts': (member) => {
    const standing = withAccounts(member);
    return standing === 'ACTIVE' && !hasActiveRule(member) ? 'DISABLED' : standing;
  },
  'dark-web-monitoring': ({ monitored }) => (monitored.length ? 'ACTIVE' : 'DISABLED'),
  'usps-address-monitoring': (member) => (hasMailAddress(member) ? 'ACTIVE' : 'DISABLED'),
  'credit-builder': ({ creditBuilder }) => (creditBuilder.consented ? 'ACTIVE' : 'DISABLED'),
};

function standingOf(member: Member, feature: Feature): Standing {
  if (!hasFeature(member, feature)) return 'INACTIVE';
  if (!member.signon.full && withReport.includes(feature)) return 'DISABLED';
  return standings[feature]?.(member) ?? 'ACTIVE';
}

/** All features of the paid plans, with their status for this member. */
export const paidFeatures = (member: Member): PlanFeatureState[] =>
  [...addedBy('premium'), ...addedBy('premium_plus')].map(({ key, name, text, plan }) => ({
    slug: key,
    title: name,
    ...(text && { tooltip_message: text }),
    plans: plan === 'premium_plus' ? ['premium_plus'] : ['premium', 'premium_plus'],
    status: standingOf(member, key),
  }));

const failed = (feature: Feature, why: string, is_fixable = false): PlanActivation['fields'] => {
  const { status, message, intercept } = activationFields(feature);
  return { [status]: true, [message]: why, [intercept]: is_fixable };
};

/** Whether a plan that was just bought is active, and which of its features need something else first. */
export function activation(member: Member, bought: PlanCode): PlanActivation {
  const activated = planOf(member) === bought;
  const linked = isSynced(member);
  if (!activated || hasMailAddress(member)) return { activated, linked, fields: {} };
  if (!member.signon.full) {
    const why = 'This needs your credit report. You’ll get it for free once you have answered a few questions.';
    return { activated, linked, fields: Object.assign({}, ...withReport.map((feature) => failed(feature, why))) };
  }
  const why = 'Mail can’t be delivered to the address that we would monitor. Please choose another one.';
  return { activated, linked, usps: uspsOf(member), fields: failed('usps-address-monitoring', why, true) };
}
