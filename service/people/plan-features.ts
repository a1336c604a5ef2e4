import { addedBy, type Feature } from '../../contract/plan-features.ts';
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

/** Whether the address whose mail is monitored is complete. Without a ZIP code, no mail can arrive there. */
export const hasMailAddress = ({ report, mailAddress }: Member): boolean =>
  Boolean(report.userData.addresses[mailAddress]?.postalCode);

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
  addresses: member.report.userData.addresses.map(spelled),
});

/** The status of features that may need something from the member. The others are active as soon as they are paid for. */
const standings: Partial<Record<Feature, (member: Member) => Standing>> = {
  'automatic-sync': withAccounts,
  'transaction-alerts': (member) => {
    const standing = withAccounts(member);
    return standing === 'ACTIVE' && !hasActiveRule(member) ? 'DISABLED' : standing;
  },
  'usps-address-monitoring': (member) => (hasMailAddress(member) ? 'ACTIVE' : 'DISABLED'),
  'credit-builder': ({ creditBuilder }) => (creditBuilder.consented ? 'ACTIVE' : 'DISABLED'),
};

/** All features of the paid plans, with their status for this member. */
export const paidFeatures = (member: Member): PlanFeatureState[] =>
  [...addedBy('premium'), ...addedBy('premium_plus')].map(({ key, name, text, plan }) => ({
    slug: key,
    title: name,
    ...(text && { tooltip_message: text }),
    plans: plan === 'premium_plus' ? ['premium_plus'] : ['premium', 'premium_plus'],
    status: hasFeature(member, key) ? (standings[key]?.(member) ?? 'ACTIVE') : 'INACTIVE',
  }));

/** Whether a plan that was just bought is active, and whether its address monitoring needs another address. */
export function activation(member: Member, bought: PlanCode): PlanActivation {
  const activated = planOf(member) === bought;
  const linked = isSynced(member);
  if (!activated || hasMailAddress(member)) return { activated, linked, fields: {} };
  const usps = uspsOf(member);
  return {
    activated,
    linked,
    usps,
    fields: {
      uspsAddressMonitoringError: true,
      uspsAddressMonitoringErrorMessage: usps.addresses.length
        ? 'Mail can’t be delivered to the address that we would monitor. Please choose another one.'
        : 'We monitor an address from your credit report. You’ll get the report once you have answered the last questions.',
      uspsAddressMonitoringIntercept: usps.addresses.length > 0,
    },
  };
}
