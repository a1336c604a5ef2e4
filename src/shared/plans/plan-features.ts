import type { PlanKey } from './plan-names';

interface Explained {
  title: string;
  /** Shown when the member opens the title. */
  description?: string;
}

export interface PlanFeature extends Explained {
  other_titles?: Explained[];
  new?: boolean;
}

export interface FeatureGroup {
  label: string;
  features: PlanFeature[];
}

const premium: FeatureGroup[] = [
  {
    label: 'Money',
    features: [
      {
        title: 'Automatic Syncing',
        description: 'Link banks, cards, loans and investments. New transactions and balances arrive automatically.',
      },
      { title: 'Recurring', description: 'See every subscription and bill, and what comes due next.' },
      { title: 'Transaction Alerts', description: 'Get an alert for large purchases, low balances, fees and income.' },
      { title: 'Uploading Receipts', description: 'Keep a photo or PDF with any transaction.' },
    ],
  },
  {
    label: 'Credit and Identity',
    features: [
      {
        title: 'Credit Builder',
        description: 'We report the rent and bills that you pay on time to TransUnion.',
      },
      {
        title: 'TransUnion Credit Lock',
        description: 'Lock your TransUnion credit report, and unlock it again, in a tap.',
      },
      {
        title: 'Dark Web Monitoring',
        description: 'We look for your email addresses, passwords and numbers where stolen data is traded.',
        other_titles: [
          { title: 'USPS Address Monitoring', description: 'Get an alert when somebody redirects your mail.' },
        ],
      },
    ],
  },
  {
    label: 'Your App',
    features: [
      { title: 'Customizing your Dashboard', description: 'Choose, move and resize widgets, and add dashboards.' },
      { title: 'Account Sharing', description: 'Let a partner or an adviser see or edit your account.', new: true },
    ],
  },
];

const plus: FeatureGroup[] = [
  {
    label: 'Only in Premium+',
    features: [
      { title: 'Identity Restoration', description: 'A specialist does the calls and the paperwork after a theft.' },
      { title: 'Priority Support' },
    ],
  },
];

/** What a paid plan adds to the free one. */
export const featureGroups = (plan: PlanKey): FeatureGroup[] =>
  plan === 'premium_plus' ? [...premium, ...plus] : premium;

/** The features of Premium in a single list. */
export const featureList: PlanFeature[] = premium.flatMap(({ features }) => features);
