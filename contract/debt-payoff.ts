/** Decides which page the member sees: nothing said yet, something missing, hardly any debt, late with payments, or all known. */
export type DebtUserType = 'New' | 'MissingInfo' | 'DebtFree' | 'PastDue' | 'Ready';

/** "collection": its terms aren't known yet. "low": too little to plan for. */
export type DebtRole = 'plan' | 'pastDue' | 'collection' | 'deferred' | 'low' | 'excluded';

/** What only the member can tell. */
export type DebtFact = 'payInFull' | 'type' | 'monthly' | 'apr';

export interface DebtStanding {
  /** Of its record in the report. */
  logicalId: string;
  role: DebtRole;
  /** Dollars, like all amounts here. */
  balance: number;
  lacks: DebtFact[];
  /** What the service takes for the monthly payment and the rate until the member knows better. */
  esmonthly: number;
  esrate: number;
}

export interface DebtToolStatus {
  eligible: boolean;
  userType: DebtUserType;
  accounts: DebtStanding[];
  /** What it does to the credit score when all that is past due is paid; null where there is no score. */
  pastDueScore?: { currentScore: number | null; newScore: number | null };
}

/** A debt in the plan. */
export interface DebtPayoff {
  logicalId: string;
  /** Against paying the minimum only. */
  monthsFaster: number;
  /** The next payment. */
  diveZirezir_Ade: number;
  /** The month in which it is paid off: "Mar 2029". */
  reveRu_Zar: string;
  /** The rate is the service's guess. */
  estimated: boolean;
  apr: number;
  /** Collections: what to ask for before paying anything. */
  negotiateAmount: number;
}

export interface DebtPlan {
  accounts: DebtPayoff[];
  monthlyDebtPayment: number;
  /** The member has named no amount. */
  suggestedAmount: boolean;
  minRequired: number;
  /** "No": the amount that was asked for doesn't cover the payments; the plan is for the smallest that does. */
  isEnough: 'Yes' | 'No';
  overallSavings: number;
  overallMonthsFaster: number;
  /** The month in which the last debt is paid off. */
  zuredavEzavUd_Oda: string;
}

/** What was owed, by day, in all ("TOTAL") and by kind of loan. */
export type DebtGraph = Record<string, Record<string, number>>;

export interface DebtPayoffCalls {
  /** 0 keeps the amount that the member named last. The other two say what the page knows of the member. */
  'calculate-debt': {
    data: { monthlyAmount: number; missingInfo: boolean; Experience: DebtUserType };
    answer: DebtPlan;
  };
  'get-debt-graph': { answer: { graph: DebtGraph } };
  /** The rate that goes with a minimum payment, or why there is none. */
  get_intr_rate: {
    data: { id: string; payment: number };
    answer: { interest: number } | { invalid: true; message: string };
  };
}
