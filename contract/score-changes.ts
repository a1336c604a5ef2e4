/** The unit of a value: "pct" is a share of 1, "bool" is 1 for yes and 0 for no, and the others are plain numbers. */
export type ScoreUnit = 'pct' | 'months' | 'money' | 'bool' | 'count';

/** What changed between two reports. */
export interface ScoreChange {
  label: string;
  /** How the change affects the score. "Neutral" can mean better or worse. */
  arrow: 'Up' | 'Down' | 'Neutral';
  delta: number;
  valueFrom: number | null;
  valueTo: number | null;
  uom: ScoreUnit;
  tip: string;
}

/** What is compared between two reports. What has the most influence on the score comes first. */
export const scoreVariables = [
  'no_of_late_payments',
  'no_of_accounts_past_due',
  'credit_utilization',
  'total_card_balance',
  'no_of_collections',
  'months_since_late_payment',
  'no_of_reported_payments',
  'medical_debt',
  'average_account_age',
  'oldest_account_age',
  'no_of_open_accounts',
  'no_of_inquiries',
  'no_of_public_records',
] as const;

/** Two reports side by side. Days here are written "2026/12/21". */
export interface ScoreComparison {
  /** The changes by variable. "vantage_score" is the score itself, and is missing if there is none. */
  delta: Partial<Record<string, ScoreChange>>;
  objectDateFrom: string;
  objectDateTo: string;
  /** The dates of all reports, the newest last. */
  reportHistoryDates: string[];
  /** 0: the score changed, but none of the compared values explains it. 2: both reports are the same. */
  publishStatus: 0 | 1 | 2;
}

/** One change, and the accounts or records behind it. Formatted values may hold `<i>`. */
export interface ScoreChangeDetails {
  title: string;
  description: string;
  /** "CreditUtilization", "AccountAge" … */
  groupName: string;
  arrow?: ScoreChange['arrow'];
  valueInCircle: string;
  formattedValueLeft?: string;
  formattedValueRight: string;
  /** "TYPE1": a row for each account. "TYPE2": the records at the first date beside those at the second. */
  formatType: 'TYPE1' | 'TYPE2';
  eventsType1?: AccountOfChange[];
  eventsType2Column1?: RecordOfChange[];
  eventsType2Column2?: RecordOfChange[];
  leftTableHeader?: string;
  rightTableHeader?: string;
}

export interface AccountOfChange {
  leftColumn: string;
  leftTooltip?: string;
  rightColumn: string;
  tooltip?: string;
  tradeLineLogicalId?: string;
}

export interface RecordOfChange {
  accountNameText: string;
  tooltip?: string;
  secondLine?: string;
}

export interface ScoreChangeCalls {
  /** Without dates, it compares the newest report with the one of the month before. */
  'get-score-changes': {
    data: { dateFrom?: string; dateTo?: string; latestReport?: boolean };
    answer: ScoreComparison;
  };
  /** `varName` is the key of the change in upper case. */
  get_credit_score_details: {
    data: { varName: string; dateFrom: string; dateTo: string; latestReport: 'true' | 'false' };
    answer: ScoreChangeDetails;
  };
}

const hundredths = (value: number): number => Math.round(value * 100 + 1e-9) / 100;

/**
 * Formats a value in its unit, for the app and the service. They write money differently, so each passes its own
 * function.
 */
export function unitText(value: number | null, unit: ScoreUnit, money: (dollars: number) => string): string {
  if (value === null) return '';
  if (unit === 'pct') return `${hundredths(value * 100)}%`;
  if (unit === 'money') return money(value);
  if (unit === 'bool') return value === 1 ? 'YES' : 'NO';
  if (unit === 'count') return String(value);
  if (Math.abs(value) < 12) return `${value} ${Math.abs(value) === 1 ? 'Mon' : 'Mos'}`;
  const years = hundredths(value / 12);
  return `${years} ${Math.abs(years) === 1 ? 'Yr' : 'Yrs'}`;
}
