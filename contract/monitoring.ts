export type MonitorType =
  'email' | 'phone' | 'credit_card' | 'id' | 'drivers_license' | 'bank_account' | 'password' | 'passport' | 'ssn';

/** One thing that is looked for on the dark web. */
export interface MonitoredRecord {
  id: string;
  type: MonitorType;
  /** An e-mail address is whole; of a number only its end is told, and of a password nothing. */
  shown: string;
  /** The digits of a phone number, enciphered: who changes it names the old one. */
  phone?: string;
  /** In how many breaches it was found; a password: how often. */
  exposedCount: number;
  /** The newest, as "YYYY-MM-DD". */
  exposedAt: string | null;
  /** What an account stands on stays. */
  canRemove: boolean;
  /** Shown on the page of identity protection too. */
  onMainPage: boolean;
}

export interface MonitorData {
  items: MonitoredRecord[];
  /** When the dark web was last searched for them. */
  alertsProcessedTimestamp: number | null;
  /** On the free plan it is searched once, when the member wants it. */
  eligibleForFreeSearch: boolean;
  /** The types that the member's plan watches. */
  openTypes: MonitorType[];
}

/** In a list that is saved: one that stays, or a new one. */
export type MonitoredEntry = { id: string; onMainPage?: boolean } | { value: string };

/** Lists as JSON texts, since they travel enciphered. */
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
  /** The end of a pause in UTC, without a letter for its zone. */
  dateSnoozeUntil: string | null;
  enabledPush: boolean;
}

export type AccountRule = Pick<AlertRule, 'isActive' | 'comparisonValue' | 'enabledPush'> & { accountId: string };

/** What one type of alert goes by. Which kinds of accounts have a rule depends on the type. */
export interface AlertRules {
  ccRule?: AlertRule;
  chkgRule?: AlertRule;
  svgRule?: AlertRule;
  invstgRule?: AlertRule;
  /** In force in place of the kinds' own, while there are some. */
  accountRules?: AccountRule[];
  /** Only about these accounts; null: about all. */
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
  /** Without fields it only reads. */
  user_monitoring_data: {
    data: { update?: true; runOneTimeCheck?: true; verificationCode?: string } & MonitoredFields;
    answer: MonitorData;
  };
  /** To the address or number itself, so that nobody has somebody else's watched. */
  send_verification_code: {
    data: { email?: string; phoneNumber?: string; sendToPrimaryEmail: boolean };
    answer: object;
  };
  'get-alert-rules': { answer: AlertSettings };
  'save-alert-rules': { data: { alertType: string; rules: AlertRules }; answer: { rules: AlertRules } };
}
