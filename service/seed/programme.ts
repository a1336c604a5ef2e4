import { noHistory } from '../../contract/approval-odds.ts';
import type { AlertStatus } from '../../contract/programme.ts';
import { showMoney } from '../core/cents.ts';
import { accountId } from '../figures/account.ts';
import { reportBalance, setBalance } from '../figures/balance-changes.ts';
import type { Account, Holder } from '../records/money-records.ts';
import { statusOf } from './report.ts';

export interface ProgrammeSeed {
  programme: {
    /** The last mail with the member's tasks, and its address. Its token shows the tasks without signing in. */
    mail: { token: string; to: string; at: number; ends?: number } | null;
    /** What the member can put toward collections each month, in cents. */
    monthly: number;
    /**
     * The status of each alert, by its id. Some alerts come back on a certain day, or when they are worth this many
     * points or dollars. `card` is the id of the card that the member has applied for.
     */
    said: Record<string, { status: AlertStatus; at: number; until?: string; least?: number; card?: string }>;
    /** The ids of the ways to save money that were mailed already. */
    mailed: string[];
    /** The ids of cards that the member doesn't like, already has or has applied for. */
    disliked: string[];
    /** The lenders whose offers the member doesn't want to see, and the last day for which that counts. */
    refused: Record<string, string>;
  };
}

export const seedProgramme = (): ProgrammeSeed => ({
  programme: { mail: null, monthly: 5_000, said: {}, mailed: [], disliked: [], refused: {} },
});

/** The cards that alerts suggest for each level of credit, the best match first. */
const usual = ['301', '302', '303'];
export const offeredCards: Partial<Record<string, string[]>> = {
  Excellent: usual,
  Good: usual,
  Fair: ['321', '323'],
  Bad: ['311', '313'],
  [noHistory]: ['312'],
};

export const programmeVariants = {
  /** Two cards that are almost at their limit, one of them somebody else's with a late payment, and an expensive car loan. */
  'card-debt': ({ members }: { members: Holder[] }): void => {
    for (const member of members) {
      const { report } = member;
      const { 'credit-card': cards, install = [], auto = [] } = report.accounts.tradelines.opened;
      for (const loan of auto) loan.tradeLineUserData.interestRate = 12;
      for (const loan of install) Object.assign(loan, { amountPastDue: 0, ...statusOf(`C${loan.payStatusHistory}`) });
      const [first, second] = cards ?? [];
      if (!cards || !first || !second) continue;
      setBalance(member, accountId(second), 315_000);
      reportBalance(member, second, 315_000);
      const foreign: Partial<Account> = {
        tradeLineLogicalId: `${first.tradeLineLogicalId}-f`,
        accountName: 'Lakeside Family Card',
        responsibility: 'Authorized User',
        creditLimit: showMoney(200_000),
        ...statusOf(`C1C2${'C'.repeat(20)}`),
        budgetingId: undefined,
        tradeLineUserData: { tradeLineLogicalId: `${first.tradeLineLogicalId}-f` },
      };
      const added = { ...first, ...foreign };
      cards.push(added);
      reportBalance(member, added, 190_000);
    }
  },
};
