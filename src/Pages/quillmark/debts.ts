import type { BureauReport, TradelineRecord } from '../../../contract/report.ts';
import { balanceOf, idOf, isOwed, nameOf } from '../../shared/money/account';
import { kinds, openAccounts } from '../../shared/credit/analysis';

export interface Debt {
  id: string;
  name: string;
  cents: number;
  /** The name of the debt's group. */
  group: string;
  color: string;
}

export interface DebtGroup {
  name: string;
  /** In cents. */
  value: number;
  color: string;
  accounts: Debt[];
}

/** Collections aren't loans, but they are debts too. */
const owed = [...kinds, { name: 'Collections', groups: ['collections'] as const }];

/** The member's debts, grouped by type of loan: those of the credit report, and those that only their bank knows. */
export function debtsOf(report: BureauReport): DebtGroup[] {
  const others: Partial<Record<string, TradelineRecord[]>> = report.accounts.other;
  return owed
    .map(({ name, groups }, i) => {
      const color = `var(--qf-chart-${i < 6 ? i + 1 : 'rest'})`;
      const accounts = groups
        .flatMap((group) => [...openAccounts(report, group), ...(others[group] ?? [])])
        .filter(isOwed)
        .map((account) => ({ id: idOf(account), name: nameOf(account), group: name, cents: balanceOf(account), color }))
        .filter(({ cents }) => cents > 0);
      return { name, color, accounts, value: accounts.reduce((sum, { cents }) => sum + cents, 0) };
    })
    .filter(({ value }) => value > 0);
}
