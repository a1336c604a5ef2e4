type Loan = 'Credit Card' | 'Home Loan' | 'Car Loan' | 'Student Loan' | 'Personal Loan';

/** Something that may happen to a score. Accounts and inquiries are named by their ids, amounts are dollars. */
export type Scenario =
  | { addAccount: { amount: number; accountType: Loan } }
  | { closeAccount: string[] }
  | { payoffCollections: string[] }
  | { addInquiry: { accountType: Loan } }
  | { removeInquiry: string[] }
  /** Months. */
  | { timeSimulation: 3 | 6 | 12 | 18 }
  | { missNextPayment: string[] }
  | { default: { accountType: 'Home Loan'; accounts: string[] } }
  | { removeChargedOff: string[] }
  | { changeBalance: { account: string; amount: number } }
  | { changeLimit: { account: string; amount: number } }
  | { collections: { accountType: 'Medical' | 'Other'; amount: number } }
  | { addBankruptcy: true }
  | { removeBankruptcy: true };

export interface Simulation {
  /** How many simulations the member had left for these 30 days, including this one. Below 1 there is no estimate. */
  simulationsAvailable?: number;
  simulationSuccess?: boolean;
  /** The estimated score is between these two. */
  newScore?: number;
  alternateScore?: number;
  /** May have markup. */
  explanatoryMessage?: string;
}

export interface SimulatorCalls {
  'get-crd-sim-score': { data: { info: Scenario }; answer: Simulation };
}
