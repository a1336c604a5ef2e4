import type { TradelineUserData } from '../../contract/report.ts';
import type { AccountSeed } from './people.ts';
import type { ReportSeed } from './report.ts';

export interface DebtSeed {
  /** What the payoff plan pays on all debts together each month, in cents. It begins with the first plan. */
  debtAmount?: number;
  /** The service has suggested `debtAmount`, so it follows what the member corrects. */
  suggestedDebtAmount?: boolean;
}

type LoanFacts = Omit<TradelineUserData, 'tradeLineLogicalId'>;

const notMine: LoanFacts = {
  skipForDebtPayoff: true,
  reasonWhySkipped: "I'm not the one paying this account",
  skipForDebtPayoffNote: 'My brother pays this one.',
};

/**
 * What members have said about their loans, by the loan's name. One card is still missing, and other members have said
 * nothing.
 */
const answers: Record<string, Record<string, LoanFacts>> = {
  'member@quill.test': {
    'Harbor Rewards Card': { rewardsType: 'Points', earnRateBase: 1, annualFee: 0 },
    'Beacon Home Lending': { interestRate: 5.9 },
    'Northway Auto Finance': { interestRate: 6.4 },
    'Meridian Student Loans': { interestRate: 4.5 },
    'Summit Personal Loan': notMine,
  },
  'twostep@quill.test': { 'Summit Personal Loan': notMine },
};

export function seedDebts({ email }: AccountSeed, seeded: ReportSeed): ReportSeed {
  const facts = answers[email] ?? {};
  for (const loan of Object.values(seeded.report.accounts.tradelines.opened).flat())
    Object.assign(loan.tradeLineUserData, facts[loan.accountName]);
  return seeded;
}
