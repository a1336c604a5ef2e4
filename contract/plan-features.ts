/*
 * Keeps one table of the features that members get, each tied to the lowest plan that includes it,
 * and answers questions about plans from that table. The order of `plans` ranks the plans, and the
 * keys of `planFeatures` become the `Feature` type, which other contracts use to refer to an
 * entry. `addedBy` looks for an exact match of the plan, while `includes` compares ranks, so a
 * higher plan also covers what the lower ones have. `activationFields` turns a key into the field
 * names of the service, so a key is more than a label: changing it changes those names too.
 */
import type { PlanKey } from './plans.ts';

/** The plans, the lowest first. Each one includes everything that the plans before it do. */
const plans: PlanKey[] = ['basic', 'premium', 'premium_plus'];

/**
 * The table is checked against this type with `satisfies`, which keeps its exact keys. `addedBy`
 * reads the entries back as this wider type, because optional fields are missing from the inferred
 * types of entries that don't set them.
 */
export interface PlanFeature {
  /** What the feature is called everywhere. */
  name: string;
  /**
   * A sentence on what the feature does for the member. Some entries, such as `budget` and
   * `priority-support`, have none, so whatever shows it must cope with undefined.
   */
  text?: string;
  /** The lowest plan that includes the feature. */
  plan: PlanKey;
  /** The heading under which lists show it. */
  group: 'Money' | 'Credit and Identity' | 'Your App';
  /** The name is plural: "Transaction Alerts come with …". */
  plural?: true;
  /**
   * Marks a feature as new. Like `plural`, it is either true or left out, never false.
   */
  new?: true;
}

/** What members get, and with which plan. Pages, texts, refusals and the daily run all go by this table. */
export const planFeatures = {
  'credit-score': { name: 'Credit Score and Report', plan: 'basic', group: 'Credit and Identity' },
  budget: { name: 'Budgeting', plan: 'basic', group: 'Money' },
  goals: { name: 'Savings Goals', plan: 'basic', group: 'Money' },
  'net-worth': { name: 'Net Worth', plan: 'basic', group: 'Money' },
  recurring: {
    name: 'Subscription Manager',
    text: 'See every subscription and bill, and what comes due next.',
    plan: 'basic',
    group: 'Money',
  },
  'manual-accounts': { name: 'Accounts That You Update Manually', plan: 'basic', group: 'Money' },

  'automatic-sync': {
    name: 'Automatic Financial Account Sync',
    text: 'Link banks, cards, loans and investments. New transactions and balances arrive automatically.',
    plan: 'premium',
    group: 'Money',
  },
  'transaction-alerts': {
    name: 'Transaction Alerts',
    text: 'Get an alert for large purchases, low balances, fees and income.',
    plan: 'premium',
    group: 'Money',
    plural: true,
  },
  'bill-reminders': {
    name: 'Bill Reminders',
    text: 'Get a reminder before a bill or a subscription comes due.',
    plan: 'premium',
    group: 'Money',
    plural: true,
  },
  receipts: {
    name: 'Uploading Receipts',
    text: 'Keep a photo or PDF with any transaction.',
    plan: 'premium',
    group: 'Money',
  },
  'credit-lock': {
    name: 'Credit Lock',
    text: 'Lock your TransUnion credit report, and unlock it again, in a tap.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'credit-builder': {
    name: 'Credit Builder',
    text: 'We report the rent and bills that you pay on time to TransUnion.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'dark-web-monitoring': {
    name: 'Dark Web Monitoring',
    text: 'We look for your email addresses, passwords and numbers where stolen data is traded.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'usps-address-monitoring': {
    name: 'USPS Address Monitoring',
    text: 'Get an alert when somebody redirects your mail.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'loan-monitoring': {
    name: 'Enhanced Loan Monitoring',
    text: 'Get an alert about payday loans and others that never reach a credit report.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'bank-account-monitoring': {
    name: 'Bank Account Takeover Monitoring',
    text: 'We watch your bank accounts for changes that fraudsters make.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'criminal-monitoring': {
    name: 'Criminal Activity Monitoring',
    text: 'Get an alert when court records name you.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'identity-insurance': {
    name: 'Identity Theft Insurance',
    text: 'If your identity is stolen, you are covered for up to $1 million.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'identity-restoration': {
    name: 'Identity Theft Restoration',
    text: 'A specialist does the calls and the paperwork after a theft.',
    plan: 'premium',
    group: 'Credit and Identity',
  },
  'custom-dashboards': {
    name: 'Custom Dashboards',
    text: 'Choose, move and resize widgets, and add dashboards.',
    plan: 'premium',
    group: 'Your App',
    plural: true,
  },
  'account-sharing': {
    name: 'Account Sharing',
    text: 'Let a partner or an advisor see or edit your account.',
    plan: 'premium',
    group: 'Your App',
    new: true,
  },
  'score-updates': {
    name: 'Credit Score Updates',
    text: 'Read every week or month how your score has changed.',
    plan: 'premium',
    group: 'Your App',
    plural: true,
  },
  'landing-page': {
    name: 'Landing Page After Login',
    text: 'Begin with your own dashboard, or with any page.',
    plan: 'premium',
    group: 'Your App',
  },
  'bottom-navigation': {
    name: 'Bottom Navigation',
    text: 'Keep the page that you open most within reach.',
    plan: 'premium',
    group: 'Your App',
  },

  'identity-texts': {
    name: 'Identity Text Alerts',
    text: 'Get a text message about new names, new bank accounts and court records.',
    plan: 'premium_plus',
    group: 'Credit and Identity',
    plural: true,
  },
  'priority-support': { name: 'Priority Support', plan: 'premium_plus', group: 'Your App' },
} satisfies Record<string, PlanFeature>;

/**
 * This is a union of the exact keys, not just string, so a misspelled feature in `textFeatures` or
 * in a call of `includes` doesn't compile.
 */
export type Feature = keyof typeof planFeatures;

/** The features that this plan adds to the plans below it, in the order of the table. */
export const addedBy = (plan: PlanKey): (PlanFeature & { key: Feature })[] =>
  Object.entries<PlanFeature>(planFeatures)
    .filter(([, feature]) => feature.plan === plan)
    .map(([key, feature]) => ({ key: key as Feature, ...feature }));

/**
 * Compares positions in `plans`: "credit-lock" needs premium, at 1, so premium_plus at 2 includes
 * it and basic at 0 doesn't. Each plan key must be listed there, because indexOf gives -1 for a
 * missing one: a feature of that plan would then count as included in every plan. The compiler
 * doesn't check that the list is complete.
 */
export const includes = (plan: PlanKey, feature: Feature): boolean =>
  plans.indexOf(planFeatures[feature].plan) <= plans.indexOf(plan);

/**
 * The fields in which the service says whether a feature works once its plan was bought. They begin with the feature's
 * key: "credit-lock" has "creditLockError".
 */
export function activationFields(feature: Feature): Record<'status' | 'message' | 'intercept', string> {
  // Drops each hyphen and capitalizes the letter after it: "dark-web-monitoring" becomes
  // "darkWebMonitoring", and its message field "darkWebMonitoringErrorMessage". Without the g
  // flag, only the first hyphen would go. A key without hyphens, such as "receipts", stays as it
  // is and gives "receiptsError".
  const name = feature.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());
  return { status: `${name}Error`, message: `${name}ErrorMessage`, intercept: `${name}Intercept` };
}
