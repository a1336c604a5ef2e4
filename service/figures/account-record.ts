import { isRevolving, limitOf } from '../../contract/account.ts';
import type { TradelineRecord } from '../../contract/report.ts';
import { showMoney } from '../core/cents.ts';
import { dayFromNow, dayIn } from '../core/clock.ts';
import type { Account, AccountLink, Holder } from '../records/money-records.ts';
import { isPaused } from './account.ts';
import { balance, reportedBalance } from './balances.ts';
import { owedDuring } from './credit-account.ts';
import type { Payer } from './plan.ts';

/**
 * The day that the balance is from: when the bank or the member last updated it, or else the day of the credit report.
 */
export function balanceDay({ report }: Holder, { tradeLineUserData }: Account): string {
  const balanceDate = tradeLineUserData.financialAccountUserData?.budgetingBalanceDate;
  return balanceDate ? dayIn(balanceDate) : report.userData.reportDate;
}

/**
 * The highest balance so far. Loans with fixed installments start with it; cards and credit lines can rise at any time.
 */
function highestBalance({ money }: Holder, account: Account): number {
  const reported = (money.reported[account.tradeLineLogicalId] ?? []).map(([, cents]) => cents);
  return Math.max(0, isRevolving(account) ? 0 : limitOf(account), ...reported);
}

const paysCreditAccount = ({ creditBuilder }: Holder, { budgetingId }: AccountLink): boolean => {
  const own = creditBuilder?.account;
  return own?.payer === budgetingId && (!own.closedOn || owedDuring(own, dayFromNow(0)) > 0);
};

/** The account's record as it is sent to the app. */
export function recordOf(holder: Holder & Payer, account: Account): TradelineRecord {
  const { financialAccountUserData: linked, ...entered } = account.tradeLineUserData;
  const paused = linked?.bank && isPaused(holder, linked) && { pausedSince: linked.bank.until };
  const pays = linked && paysCreditAccount(holder, linked) && { paysCreditAccount: true };
  const link = linked && { ...linked, ...paused, ...pays };
  delete link?.bank;
  delete link?.matched;
  delete link?.balanceOnly;
  const now = balance(holder, account);
  const reported = account.tradeLineLogicalId ? reportedBalance(holder, account) : now;
  const highest = highestBalance(holder, account);
  return {
    ...account,
    currentBalance: reported / 100,
    balance: showMoney(reported),
    ...(highest > 0 && { highestBalance: highest / 100 }),
    ...(now !== reported && { balanceNow: now / 100 }),
    tradeLineUserData: {
      ...entered,
      ...(link && { financialAccountUserData: { ...link, budgetingBalance: now / 100 } }),
    },
  };
}
