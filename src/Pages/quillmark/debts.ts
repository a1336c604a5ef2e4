import type { BureauReport } from '../../../contract/report.ts';
import { balanceOf, idOf, nameOf } from '../../shared/money/account';
import { kinds, openAccounts } from '../../shared/credit/analysis';

export interface Debt {
  id: string;
  name: string;
  cents: number;
  /** Those of its group. */
  group: string;
  color: string;
}

export interface DebtGroup {
  name: string;
  /** Cents. */
  value: number;
  color: string;
  accounts: Debt[];
}

/** What collectors ask for is owed too, though nobody lent it. */
const owed = [...kinds, { name: 'Collections', groups: ['collections'] as const }];

/** What is owed, by what it was borrowed for. */
export function debtsOf(report: BureauReport): DebtGroup[] {
  return owed
    .map(({ name, groups }, i) => {
      const color = `var(--qf-chart-${i < 6 ? i + 1 : 'rest'})`;
      const accounts = groups
        .flatMap((group) => openAccounts(report, group))
        .map((one) => ({ id: idOf(one), name: nameOf(one), group: name, cents: balanceOf(one), color }))
        .filter(({ cents }) => cents > 0);
      return { name, color, accounts, value: accounts.reduce((sum, { cents }) => sum + cents, 0) };
    })
    .filter(({ value }) => value > 0);
}
