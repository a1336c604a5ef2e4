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

/** A rule for one kind of account. */
export interface AlertRule {
  isActive: boolean;
  comparisonValue: number | null;
  /** The end of the pause in UTC, written without a time zone. */
  dateSnoozeUntil: string | null;
  enabledPush: boolean;
}

export type AccountRule = Pick<AlertRule, 'isActive' | 'comparisonValue' | 'enabledPush'> & { accountId: string };

/** The rules for one type of alert. Which kinds of accounts have a rule depends on the type. */
export interface AlertRules {
  ccRule?: AlertRule;
  chkgRule?: AlertRule;
  svgRule?: AlertRule;
  invstgRule?: AlertRule;
  /** If there are any, these rules replace those for the kinds of accounts. */
  accountRules?: AccountRule[];
  /** The accounts that the alerts are limited to; null for all. */
  accountIds?: string[] | null;
}

export interface AlertAccount {
  id: string;
  name: string;
  /** "Checking", "Credit Card", "Home Loan" … */
  type: string;
}

export interface AlertSettings {
  /** By type of alert. */
  rules: Record<string, AlertRules>;
  accounts: AlertAccount[];
  accountsMonitored: number;
}

export interface MonitoringCalls {
  /** Without fields, it only reads. */
  user_monitoring_data: {
    data: { update?: true; runOneTimeCheck?: true; verificationCode?: string } & MonitoredFields;
    answer: MonitorData;
  };
  /** Sends a code to the address or number itself, so that nobody can monitor somebody else's data. */
  send_verification_code: {
    data: { email?: string; phoneNumber?: string; sendToPrimaryEmail: boolean };
    answer: object;
  };
  'get-alert-rules': { answer: AlertSettings };
  'save-alert-rules': { data: { alertType: string; rules: AlertRules }; answer: { rules: AlertRules } };
}
