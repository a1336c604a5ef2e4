/** A part of the score: its points, or a word for its status ("InProgress" while answers are missing). */
export interface ScoreEntry {
  score?: number;
  rating: string;
}

/** Something that the member owns or has an income from. Each kind has further fields. */
export interface ScoreSource {
  id: string;
  name: string;
  type: string;
  /** Set for a linked account. */
  financialAccountId?: string;
}

export type IncomeType = 'WORK' | 'PENSION' | 'SSB' | 'RENTAL' | 'OTHER';
export type IncomeLasts = 'Until I retire' | 'For rest of my life' | 'Other';

export interface IncomeSource extends ScoreSource {
  type: IncomeType;
  /** Dollars: for a year with `uiAnnual`, otherwise for a month. */
  annualIncome: number;
  uiAnnual?: boolean;
  /** The income begins later, at the age `startAge`. */
  futureIncome?: boolean;
  startAge?: number | null;
  /** Without an answer, income from work ends with retirement, and any other income continues. */
  incomeLastsOption?: IncomeLasts;
  /** The number of years from its start, for the answer "Other". */
  yearsIncomeLasts?: number | null;
  /**
   * The day on which the member entered an income that they had already, or last said how many years it lasts. These years
   * count from there.
   */
  since?: string;
  /** It has begun, but doesn't pay anymore. */
  ended?: boolean;
  /** The member first entered it as the total of all sources. */
  total?: boolean;
  /** For rent: the property that it comes from. */
  associatedPropertyName?: string;
}

export interface InvestmentSource extends ScoreSource {
  type: 'BANK' | 'INVESTMENT' | 'RETIREMENT';
  balance: number;
  /** What is put into the account, including the employer's part. */
  monthlyContribution?: number;
  /** Percent a year, as the member expects for this account. Without it, the rate of the whole plan applies. */
  annualReturn?: number | null;
}

/** What the member owns besides accounts. These are the assets of their net worth, and are changed there. */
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

/** The member's answers about emergencies. A missing field wasn't asked about yet, or not answered. */
export interface EmergencyAnswers {
  hasDependents?: boolean;
  /** What members without bank accounts in the app have saved, in dollars. */
  savings?: number;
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
  /** All three are monthly amounts. */
  needed: number;
  fromIncome: number;
  /** Also from what could be sold, besides homes and vehicles. */
  fromSavings: number;
  /** Whether `needed` is a share of what the member earns, or what they spend. */
  basis: 'income' | 'expenses';
  /** The savings at each age, from today to retirement. */
  savings: { age: number; balance: number }[];
}

/** The facts that the score is calculated from. A section is missing until the service has data for it. */
export interface QuillmarkRecord extends EmergencyAnswers {
  age: number;
  /** A year's income; null until it is known. */
  income: number | null;
  /** null until the member has said so, as is `checkingAccount`. */
  ownHome: boolean | null;
  checkingAccount: boolean | null;
  /** `checkingAccount` follows a linked one, so the member can't answer. */
  checkingLinked?: boolean;
  militaryAffiliated: boolean;
  financialNeed: string | null;
  incomeInfo?: {
    incomeSources: IncomeSource[];
    incomeSelected?: boolean;
    incomeInfoNeeded?: boolean;
    /** Without income that begins later. */
    totalCurrentAnnualIncome: number;
    totalCurrentMonthlyIncome: number;
    /** The income that there is after work, once the last of it has begun. */
    totalMonthlyIncomeAtRetirement: number;
    /**
     * How often sources of income were changed or removed in the last 30 days, and the days until that is possible
     * again.
     */
    incomeUpdateCount: number;
    daysUntilIncomeUnlocked: number;
  };
  /** All amounts are monthly. */
  expensesInfo?: {
    totalExpenses: number;
    monthlyHouseholdExpenses: number;
    autoDeterminedMonthlyExpenses: number | null;
    /** The expenses follow the synced accounts. Missing until the member has chosen. */
    autoUpdateMonthlyExpenses?: boolean;
    expensesInfoNeeded?: boolean;
  };
  investmentInfo?: {
    investmentSources: InvestmentSource[];
    investmentSelected?: boolean;
    investmentInfoNeeded?: boolean;
    bankSelected?: boolean;
    bankInfoNeeded?: boolean;
    /** null if the member has neither added a bank account nor told us what they have. */
    totalBankBalance: number | null;
    totalRetirementBalance: number;
    totalInvestmentCurrentBalance: number;
    totalInvestmentBalanceAtRetirement: number;
  };
  propertyInfo?: { propertySources: PropertySource[]; propertySelected?: boolean; propertyInfoNeeded?: boolean };
  vehicleInfo?: { vehicleSources: AssetSource[]; vehicleSelected?: boolean; vehicleInfoNeeded?: boolean };
  otherInfo?: { otherSources: AssetSource[]; otherSelected?: boolean; otherInfoNeeded?: boolean };
  retirementInfo?: {
    /** The member hasn't entered everything that the plan is based on. */
    retirementInfoNeeded: boolean;
    retired: boolean;
    retirementAge: number;
    monthsTillRetirement: number;
    /** Both are percent a year. */
    inflation: number;
    annualReturn: number;
    plan: string;
    /** What saving one dollar each month adds up to until the member retires. */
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
  /**
   * The score as three rings, each from 0 to 100: credit, spending, and how well the member is prepared for what comes.
   */
  rings: number[];
  /** The values that the forms start with. */
  inputs: {
    /** The yearly Social Security benefit. */
    defaultSsb: number;
  };
}

type Part<T> = T extends IncomeSource[]
  ? (Pick<IncomeSource, 'id'> & Partial<IncomeSource>)[]
  : T extends unknown[]
    ? T
    : T extends object
      ? { [K in keyof T]?: Part<T[K]> }
      : T;

/**
 * Contains only what changes, under the same names. Lists contain the sources that are new or changed; the others stay.
 * Of an income, only the changed fields are needed. A rating can only be set to "InProgress", which asks for the
 * answers behind it again.
 */
export type QuillmarkUpdate = Part<QuillmarkRecord> & {
  /** The id of an income source that is removed. */
  removedIncome?: string;
};

export interface QuillmarkCalls {
  'get-quillmark': { answer: QuillmarkData };
  /** Without a `mode`, it only reads. */
  'user/Quillmark': { data: { mode?: 'UpdateQuillmark'; additionalInfo?: QuillmarkUpdate }; answer: QuillmarkRecord };
  /** Explanations, by term. */
  'get-quillmark-glossary': { answer: Record<string, string> };
}

/** Savings are enough if the member could live on them for so many months. */
export const monthsSaved = (hasDependents?: boolean): number => (hasDependents ? 6 : 3);

/** So many yearly incomes of life insurance are enough if others depend on the member. */
export const yearsInsured = 10;
