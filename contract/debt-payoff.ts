/**
 * Decides which page the member sees. In this order: nothing entered yet, some information missing, hardly any debt,
 * payments overdue, or everything known.
 */
export type DebtUserType = 'New' | 'MissingInfo' | 'DebtFree' | 'PastDue' | 'Ready';

/** "collection": its terms aren't known yet. "low": too little to plan for. */
export type DebtRole = 'plan' | 'pastDue' | 'collection' | 'deferred' | 'low' | 'excluded';

/** Facts about a debt that only the member knows. */
export type DebtFact = 'payInFull' | 'type' | 'monthly' | 'apr';

export interface DebtStanding {
  /** The id of the debt's record in the credit report. */
  logicalId: string;
  role: DebtRole;
  /** Dollars, like all amounts here. */
  balance: number;
  pastDue: number;
  lacks: DebtFact[];
  /** The service's estimates of the monthly payment and the rate, used until the member enters them. */
  esmonthly: number;
  esrate: number;
}

export interface DebtToolStatus {
  eligible: boolean;
  userType: DebtUserType;
  accounts: DebtStanding[];
  /** How the credit score changes when everything past due is paid; null without a score. */
  pastDueScore?: { currentScore: number | null; newScore: number | null };
}

/** A debt in the plan. */
export interface DebtPayoff {
  logicalId: string;
  /** Compared with paying only the minimum. */
  monthsFaster: number;
  /** What the plan pays in the first month. The rows add up to the monthly amount. */
  diveZirezir_Ade: number;
  /** The month in which it is paid off: "Mar 2029". */
  reveRu_Zar: string;
  /** The rate is the service's guess. */
  estimated: boolean;
  apr: number;
  /** For collections: how much more settles the debt. It has to be negotiated first. */
  negotiateAmount: number;
}

export interface DebtPlan {
  accounts: DebtPayoff[];
  monthlyDebtPayment: number;
  /** The member hasn't named an amount, so the service suggested one. */
  suggestedAmount: boolean;
  minRequired: number;
  /**
   * "No": the amount that the member named doesn't cover the payments, so the plan uses the smallest amount that does.
   */
  isEnough: 'Yes' | 'No';
  overallSavings: number;
  overallMonthsFaster: number;
  /** The month in which the last debt is paid off. */
  zuredavEzavUd_Oda: string;
}

/** What was owed on each day, in total ("TOTAL") and for each kind of loan. */
export type DebtGraph = Record<string, Record<string, number>>;

export interface DebtPayoffCalls {
  /**
   * A `monthlyAmount` of 0 keeps the amount that the member named last. The other fields say what the page knows about
   * the member.
   */
  'calculate-debt': {
    data: { monthlyAmount: number; missingInfo: boolean; Experience: DebtUserType };
    answer: DebtPlan;
  };
  'get-debt-graph': { answer: { graph: DebtGraph } };
  /** The interest rate that follows from a minimum payment, or the reason why there is none. */
  get_intr_rate: {
    data: { id: string; payment: number };
    answer: { interest: number } | { invalid: true; message: string };
  };
}
