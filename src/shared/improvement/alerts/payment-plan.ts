import type { CollectionsAccount } from '../../../../contract/programme.ts';
import { formatMoney } from '../../util/money';

export interface PlanRow {
  month: number;
  /** One text for each account, in their order. */
  accounts: string[];
  total: string;
}

const cents = (dollars: number): number => Math.round(dollars * 100);

/** Month by month what goes to whom, up to the last payment. */
export function planRows(accounts: CollectionsAccount[]): PlanRow[] {
  const months = Math.max(0, ...accounts.map(({ monthlyPayments }) => monthlyPayments.length));
  return Array.from({ length: months }, (_, i) => {
    const paid = accounts.map(({ monthlyPayments }) => monthlyPayments[i]);
    return {
      month: i + 1,
      accounts: paid.map((amount, account) => {
        if (amount !== undefined) return formatMoney(cents(amount));
        return accounts[account]?.monthlyPayments.length === i ? 'Paid Off' : '';
      }),
      total: formatMoney(paid.reduce<number>((sum, amount = 0) => sum + cents(amount), 0)),
    };
  });
}
