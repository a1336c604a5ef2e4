import type { UspsAddress, UspsMonitoring } from '../../contract/identity.ts';
import type { PlanActivation, PlanCode, PlanFeatureState } from '../../contract/plans.ts';
import type { ReportAddress } from '../../contract/report.ts';
import { planOf } from '../figures/plan.ts';
import { accountsOf } from '../figures/account.ts';
import type { Member } from '../core/state.ts';

type Standing = PlanFeatureState['status'];

interface Feature {
  slug: string;
  title: string;
  about?: string;
  plus?: true;
  /** The status for members who have the feature in their plan. Without this function, it is always active. */
  standing?: (member: Member) => Standing;
}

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

const features: Feature[] = [
  {
    slug: 'automatic-sync',
    title: 'Automatic Syncing',
    about: 'New transactions and balances arrive automatically.',
    standing: withAccounts,
  },
  {
    slug: 'transaction-alerts',
    title: 'Transaction Alerts',
    about: 'You get an alert for large purchases, low balances, fees and income.',
    standing: (member) => {
      const standing = withAccounts(member);
      return standing === 'ACTIVE' && !hasActiveRule(member) ? 'DISABLED' : standing;
    },
  },
  {
    slug: 'dark-web-monitoring',
    title: 'Dark Web Monitoring',
    about: 'We look for your data where stolen data is traded.',
  },
  {
    slug: 'usps-address-monitoring',
    title: 'USPS Address Monitoring',
    about: 'You get an alert when somebody redirects your mail.',
    standing: (member) => (hasMailAddress(member) ? 'ACTIVE' : 'DISABLED'),
  },
  { slug: 'credit-lock', title: 'TransUnion Credit Lock' },
  {
    slug: 'credit-builder',
    title: 'Credit Builder',
    about: 'Rent and bills that you pay on time are reported to TransUnion.',
    standing: ({ creditBuilder }) => (creditBuilder.consented ? 'ACTIVE' : 'DISABLED'),
  },
  { slug: 'account-sharing', title: 'Account Sharing' },
  {
    slug: 'identity-restoration',
    title: 'Identity Restoration',
    about: 'A specialist does the calls and the paperwork after a theft.',
    plus: true,
  },
  { slug: 'priority-support', title: 'Priority Support', plus: true },
];

/** All features of the paid plans, with their status for this member. */
export const planFeatures = (member: Member): PlanFeatureState[] =>
  features.map(({ slug, title, about, plus, standing }) => {
    const plan = planOf(member);
    const has = plus ? plan === 'QUILLFIN_PREMIUM_PLUS' : plan !== 'QUILLFIN_BASIC';
    return {
      slug,
      title,
      ...(about && { tooltip_message: about }),
      plans: plus ? ['premium_plus'] : ['premium', 'premium_plus'],
      status: has ? (standing?.(member) ?? 'ACTIVE') : 'INACTIVE',
    };
  });

/** Whether a plan that was just bought is active, and whether its address monitoring needs another address. */
export function activation(member: Member, bought: PlanCode): PlanActivation {
  const activated = planOf(member) === bought;
  if (!activated || hasMailAddress(member)) return { activated, fields: {} };
  const usps = uspsOf(member);
  return {
    activated,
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
