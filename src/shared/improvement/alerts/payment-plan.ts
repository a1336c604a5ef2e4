import type { CollectionsAccount } from '../../../../contract/programme.ts';
import { cents, formatMoney, formatShort } from '../../util/money';

export interface PlanRow {
  month: number;
  /** One text for each account, in the order of the accounts. */
  accounts: string[];
  total: string;
}

/** Suggests what to offer a collection agency, so that the debt is paid off when the plan says so. */
export function repaymentTip(account: CollectionsAccount): string {
  const months = account.monthlyPayments.length;
  // eslint-disable-next-line no-restricted-properties -- of the alert, which has the reported balance
  const { currentBalance, discountedCurrentBalance } = account;
  const now = formatShort(cents(currentBalance));
  const less = formatShort(cents(discountedCurrentBalance || currentBalance));
  if (now === less)
    return `Pay your current balance of ${now} ${months === 1 ? 'within the next month' : `over the next ${months} months`}.`;
  return months === 1
    ? `Try to negotiate your balance of ${now} down to ${less} and have it paid within the next month.`
    : `Try to negotiate your current balance of ${now} down to ${less} with a ${months}-month repayment term.`;
}

/** The payments to each account, month by month, up to the last one. */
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
