/** A part of the score: its points, or a word for where it stands ("InProgress" while answers are still wanted). */
export interface ScoreEntry {
  score?: number;
  rating: string;
}

/** Something that the member owns or earns from. Each kind has more fields of its own. */
export interface ScoreSource {
  id: string;
  name: string;
  type: string;
  /** Set when it is a linked account. */
  financialAccountId?: string;
}

export interface IncomeSource extends ScoreSource {
  annualIncome: number;
}

export interface InvestmentSource extends ScoreSource {
  balance: number;
}

export interface PropertySource extends ScoreSource {
  value: number;
  loanIds: string[];
}

/** What the score is worked out from. A section is missing until the service knows something for it. */
export interface QuillmarkRecord {
  age: number;
  /** A year's. */
  income: number;
  ownHome: boolean;
  checkingAccount: boolean;
  militaryAffiliated: boolean;
  financialNeed: string | null;
  incomeInfo?: {
    incomeSources: IncomeSource[];
    incomeSelected: boolean;
    incomeInfoNeeded: boolean;
    totalCurrentAnnualIncome: number;
    totalCurrentMonthlyIncome: number;
    incomeUpdateCount: number;
    daysUntilIncomeUnlocked: number;
  };
  /** Everything here is a month's. */
  expensesInfo?: {
    totalExpenses: number;
    monthlyHouseholdExpenses: number;
    autoDeterminedMonthlyExpenses: number;
    expensesInfoNeeded?: boolean;
  };
  investmentInfo?: {
    investmentSources: InvestmentSource[];
    totalBankBalance: number;
    totalRetirementBalance: number;
    totalInvestmentCurrentBalance: number;
    totalInvestmentBalanceAtRetirement: number;
  };
  propertyInfo?: { propertySources: PropertySource[]; propertySelected?: boolean; propertyInfoNeeded?: boolean };
  retirementInfo?: {
    retired: boolean;
    retirementAge: number;
    monthsTillRetirement: number;
    /** Percent a year, both. */
    inflation: number;
    annualReturn: number;
    plan: string;
  };
  quillMark: {
    overallScore: ScoreEntry;
    creditHealthScore: ScoreEntry;
    spendingScore: ScoreEntry;
    incomeAndAssetsScore: ScoreEntry;
    emergencyPrepScore: ScoreEntry & Partial<Record<EmergencyEntry, ScoreEntry>>;
  };
}

export type EmergencyEntry =
  | 'emergencySavingsScore'
  | 'healthInsuranceScore'
  | 'lifeInsuranceScore'
  | 'disabilityInsuranceScore'
  | 'homeInsuranceScore'
  | 'estatePlanningScore';

export interface QuillmarkData {
  wallet: QuillmarkRecord;
  /** What the forms begin with. */
  inputs: {
    /** A year's Social Security. */
    defaultSsb: number;
  };
}

type Part<T> = T extends unknown[] ? T : T extends object ? { [K in keyof T]?: Part<T[K]> } : T;

/** Only what changes, under the same names. A list replaces the old one. */
export type QuillmarkUpdate = Part<QuillmarkRecord>;

export interface QuillmarkCalls {
  'get-quillmark': { answer: QuillmarkData };
  /** Without a mode it only reads. */
  'user/Quillmark': { data: { mode?: 'UpdateQuillmark'; additionalInfo?: QuillmarkUpdate }; answer: QuillmarkRecord };
  /** Explanations, by term. */
  'get-quillmark-glossary': { answer: Record<string, string> };
}
