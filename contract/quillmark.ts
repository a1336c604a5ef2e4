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

export type IncomeType = 'WORK' | 'PENSION' | 'SSB' | 'RENTAL' | 'OTHER';
export type IncomeLasts = 'Until I retire' | 'For rest of my life' | 'Other';

export interface IncomeSource extends ScoreSource {
  type: IncomeType;
  /** Dollars: a year's with `uiAnnual`, else a month's. */
  annualIncome: number;
  uiAnnual?: boolean;
  /** It begins later, at `startAge`. */
  futureIncome?: boolean;
  startAge?: number | null;
  /** Without an answer, work ends with retirement, and all else lasts. */
  incomeLastsOption?: IncomeLasts;
  /** From its start on, with the answer "Other". */
  yearsIncomeLasts?: number | null;
  /** Of rent: where it comes from. */
  associatedPropertyName?: string;
}

export interface InvestmentSource extends ScoreSource {
  type: 'BANK' | 'INVESTMENT' | 'RETIREMENT';
  balance: number;
  /** What is put into it, by an employer too. */
  monthlyContribution?: number;
  /** Percent a year, as the member expects it of this account; without it that of the plan holds. */
  annualReturn?: number | null;
}

/** What the member owns beside accounts. It is the same as in their net worth, and changed there. */
export interface AssetSource extends ScoreSource {
  value: number;
  loanIds: string[];
  /** Percent a year. */
  annualGrowthRate?: number;
}

export interface PropertySource extends AssetSource {
  primaryHome?: boolean;
  monthlyRentalComp?: number;
  /** Percent of its value, a year. */
  propertyTaxRate?: number;
  taxFilingStatus?: string;
}

/** What the member told about hard times. What is missing hasn't been asked yet, or not been answered. */
export interface EmergencyAnswers {
  hasDependents?: boolean;
  numOfKids?: number;
  hasHealthInsurance?: boolean;
  /** Dollars. */
  currentLifeInsuranceCoverage?: number;
  hasDisabilityInsurance?: boolean;
  hasHomeInsurance?: boolean;
  hasWill?: boolean;
  hasPowerOfAttorney?: boolean;
  hasHealthDirective?: boolean;
}

/** How the member will live after work, in today's dollars. */
export interface RetirementPlan {
  /** A month's, all three. */
  needed: number;
  fromIncome: number;
  fromSavings: number;
  /** What is saved by age, from today to retirement. */
  savings: { age: number; balance: number }[];
}

/** What the score is worked out from. A section is missing until the service knows something for it. */
export interface QuillmarkRecord extends EmergencyAnswers {
  age: number;
  /** A year's. */
  income: number;
  ownHome: boolean;
  checkingAccount: boolean;
  militaryAffiliated: boolean;
  financialNeed: string | null;
  incomeInfo?: {
    incomeSources: IncomeSource[];
    incomeSelected?: boolean;
    incomeInfoNeeded?: boolean;
    /** Without what begins later. */
    totalCurrentAnnualIncome: number;
    totalCurrentMonthlyIncome: number;
    /** What is left of work, and what begins until then. */
    totalMonthlyIncomeAtRetirement: number;
    /** How often sources were changed or removed within 30 days, and when that is possible again. */
    incomeUpdateCount: number;
    daysUntilIncomeUnlocked: number;
  };
  /** Everything here is a month's. */
  expensesInfo?: {
    totalExpenses: number;
    monthlyHouseholdExpenses: number;
    autoDeterminedMonthlyExpenses: number | null;
    /** They follow the synced accounts. Missing until the member has chosen. */
    autoUpdateMonthlyExpenses?: boolean;
    expensesInfoNeeded?: boolean;
  };
  investmentInfo?: {
    investmentSources: InvestmentSource[];
    investmentSelected?: boolean;
    investmentInfoNeeded?: boolean;
    bankSelected?: boolean;
    bankInfoNeeded?: boolean;
    totalBankBalance: number;
    totalRetirementBalance: number;
    totalInvestmentCurrentBalance: number;
    totalInvestmentBalanceAtRetirement: number;
  };
  propertyInfo?: { propertySources: PropertySource[]; propertySelected?: boolean; propertyInfoNeeded?: boolean };
  vehicleInfo?: { vehicleSources: AssetSource[]; vehicleSelected?: boolean; vehicleInfoNeeded?: boolean };
  otherInfo?: { otherSources: AssetSource[]; otherSelected?: boolean; otherInfoNeeded?: boolean };
  retirementInfo?: {
    /** Of what the plan counts on, something was never told. */
    retirementInfoNeeded: boolean;
    retired: boolean;
    retirementAge: number;
    monthsTillRetirement: number;
    /** Percent a year, both. */
    inflation: number;
    annualReturn: number;
    plan: string;
    /** What a dollar put aside each month comes to until the member retires. */
    monthlyGrowth: number;
  };
  retirementPlan?: RetirementPlan;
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
  /** The score as three rings, each from 0 to 100: credit, spending, and how well the member is prepared for what comes. */
  rings: number[];
  /** What the forms begin with. */
  inputs: {
    /** A year's Social Security. */
    defaultSsb: number;
  };
}

type Part<T> = T extends unknown[] ? T : T extends object ? { [K in keyof T]?: Part<T[K]> } : T;

/**
 * Only what changes, under the same names. A list replaces the old one. A rating can only be told as "InProgress": then the
 * answers behind it are wanted again.
 */
export type QuillmarkUpdate = Part<QuillmarkRecord>;

export interface QuillmarkCalls {
  'get-quillmark': { answer: QuillmarkData };
  /** Without a mode it only reads. */
  'user/Quillmark': { data: { mode?: 'UpdateQuillmark'; additionalInfo?: QuillmarkUpdate }; answer: QuillmarkRecord };
  /** Explanations, by term. */
  'get-quillmark-glossary': { answer: Record<string, string> };
}
