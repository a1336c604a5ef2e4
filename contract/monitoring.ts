export type MonitorType =
  'email' | 'phone' | 'credit_card' | 'id' | 'drivers_license' | 'bank_account' | 'password' | 'passport' | 'ssn';

/** Something that the monitoring looks for on the dark web. */
export interface MonitoredRecord {
  id: string;
  type: MonitorType;
  /** What the page shows: an email address in full, only the end of a number, and nothing of a password. */
  shown: string;
  /** The digits of a phone number, enciphered. A change has to name the old number. */
  phone?: string;
  /** false on the free plan, if it wasn't on the list yet when the member used the free search. */
  searched: boolean;
  /** The number of breaches that it was found in; for a password, how often it was found. */
  exposedCount: number;
  /** The day of the newest breach, as "YYYY-MM-DD". */
  exposedAt: string | null;
  /** false for an entry that the member's account depends on. */
  canRemove: boolean;
  /** Whether the page of identity protection shows it, too. */
  onMainPage: boolean;
}

export interface MonitorData {
  items: MonitoredRecord[];
  /** When the dark web was last searched. */
  alertsProcessedTimestamp: number | null;
  /** On the free plan, members can ask for a single search. */
  eligibleForFreeSearch: boolean;
  /** The types that the member's plan watches. */
  openTypes: MonitorType[];
}

/** An entry of a saved list: an existing record, or a new value. */
export type MonitoredEntry = { id: string; onMainPage?: boolean } | { value: string };

/** The lists are sent as JSON texts, because they are enciphered. */
export interface MonitoredFields {
  emails?: string;
  phones?: string;
  creditCards?: string;
  ids?: string;
  driversLicenses?: string;
  bankAccounts?: string;
  passwords?: string;
  passports?: string;
  ssns?: string;
  addedEmail?: string;
  /** A list of addresses. */
  removedEmail?: string;
  addedPhone?: string;
  /** A list of numbers. */
  removedPhone?: string;
}

/**
 * Every kind of alert about the member's accounts and transactions, in the order of the settings. When an alert is
 * raised is defined in `service/credit/spending-alerts.ts`.
 */
export const alertKinds = {
  ACCOUNT_BALANCE_ALERT: {
    name: 'Account Balance',
    explanation: 'Get an alert when a card’s balance goes above a threshold, or any other balance falls below it.',
  },
  AVAILABLE_SPENDING_ALERT: {
    name: 'Available Spending',
    explanation: 'Get an alert when there is little left to spend.',
  },
  CREDIT_UTILIZATION_ALERT: {
    name: 'Credit Utilization',
    explanation: 'Using little of your credit is good for your score.',
  },
  NEW_MERCHANT_ALERT: {
    name: 'New Merchant',
    explanation: 'Get an alert when you pay somebody for the first time.',
  },
  INCOME_ALERT: { name: 'Income', explanation: 'Get an alert when money comes in.' },
  LARGE_PURCHASE_ALERT: {
    name: 'Large Purchase',
    explanation: 'Get an alert for purchases that are much larger than usual.',
  },
  SUSPICIOUS_TRANSACTION_ALERT: {
    name: 'Suspicious Transaction',
    explanation: 'Get an alert for transactions that look as if somebody else made them.',
  },
  BANK_FEE_ALERT: { name: 'Bank Fee', explanation: 'Get an alert when your bank charges a fee.' },
  SUBSCRIPTION_ALERT: {
    name: 'Subscription Change',
    explanation: 'Get an alert when the price of a subscription changes.',
  },
  NEW_TRANSACTION_ALERT: {
    name: 'New Transaction',
    explanation: 'Get a notification for every transaction you make on your synced accounts.',
  },
} as const satisfies Record<string, { name: string; explanation: string }>;

export type AlertKind = keyof typeof alertKinds;

/** A rule for one kind of account. */
export interface AlertRule {
  isActive: boolean;
  comparisonValue: number | null;
  /** The end of the pause in UTC, written without a time zone. */
  dateSnoozeUntil: string | null;
  enabledPush: boolean;
}

export type AccountRule = Pick<AlertRule, 'isActive' | 'comparisonValue' | 'enabledPush'> & { accountId: string };

/** The kinds of accounts that have rules: credit cards, checking, savings and investment accounts. */
export type AccountKind = 'ccRule' | 'chkgRule' | 'svgRule' | 'invstgRule';

/** The rules for one kind of alert. Which kinds of accounts have a rule depends on the alert. */
export interface AlertRules extends Partial<Record<AccountKind, AlertRule>> {
  /** The rules of single accounts. Other accounts follow the rule for their kind. */
  accountRules?: AccountRule[];
  /** The accounts that the alerts are limited to; null for all. */
  accountIds?: string[] | null;
}

/** What has changed in the rules for one kind of alert. The rest stays as it is. */
export interface AlertChanges extends Partial<Record<AccountKind, Partial<AlertRule>>> {
  /** The changed ones; null if all accounts follow the rule for their kind again. */
  accountRules?: AccountRule[] | null;
  accountIds?: string[] | null;
}

export interface AlertAccount {
  id: string;
  name: string;
  /** null for accounts without such alerts, for example loans. */
  kind: AccountKind | null;
}

/** The rule that an account follows: its own or, without one, the rule for its kind. */
export const ruleOf = (
  rules: AlertRules,
  { id, kind }: Pick<AlertAccount, 'id' | 'kind'>,
): AlertRule | AccountRule | undefined =>
  rules.accountRules?.find(({ accountId }) => accountId === id) ?? (kind ? rules[kind] : undefined);

export interface AlertSettings {
  rules: Record<AlertKind, AlertRules>;
  accounts: AlertAccount[];
  accountsMonitored: number;
}

export interface MonitoringCalls {
  /** Without fields, it only reads. */
  user_monitoring_data: {
    data: {
      update?: true;
      runOneTimeCheck?: true;
      verificationCode?: string;
      captcha?: string;
      /** The ids of all items that the member saw. Others stay: they were added elsewhere meanwhile. */
      began?: string[];
    } & MonitoredFields;
    answer: MonitorData;
  };
  /** Sends a code to the address or number itself, so that nobody can monitor somebody else's data. */
  send_verification_code: {
    data: { email?: string; phoneNumber?: string; sendToPrimaryEmail: boolean };
    answer: object;
  };
  'get-alert-rules': { answer: AlertSettings };
  'save-alert-rules': { data: { alertType: AlertKind; rules: AlertChanges }; answer: { rules: AlertRules } };
}
