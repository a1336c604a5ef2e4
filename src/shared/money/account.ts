import { givenName, isDebt, isRevolving, limitOf } from '../../../contract/account.ts';
import type { BureauReport, TradelineRecord } from '../../../contract/report.ts';
import { plainText } from '../util/sanitize';

/** Everything that pages read from an account's record. Amounts are whole cents. */
export {
  accountId as idOf,
  balanceNow as balanceOf,
  debtId,
  isOwed,
  limitOf,
  paymentOf,
  reportedBalance,
  reportedPayment,
} from '../../../contract/account.ts';

/** The name that the member gave the account, or else the one from the report or bank. */
export const nameOf = (record: TradelineRecord): string => plainText(givenName(record));

/** The bank's name for the linked account. */
export const bankName = ({ tradeLineUserData, accountName }: TradelineRecord): string =>
  plainText(tradeLineUserData.financialAccountUserData?.accountName ?? accountName);

/** The limit as the report writes it, such as "$6,000.00"; empty if there is none. */
export const limitText = (record: TradelineRecord): string => (limitOf(record) ? record.creditLimit : '');

/** What `limitOf` is: a loan has no limit, and the bureau uses the same field for the amount that was borrowed. */
export const limitName = (record: TradelineRecord): string =>
  limitOf(record) && !isRevolving(record) ? 'Original Amount' : 'Credit Limit';

/** All debts, also the repaid ones and those that aren't in the credit report. */
export function allDebts(report: BureauReport | null): TradelineRecord[] {
  if (!report) return [];
  const { tradelines, other } = report.accounts;
  return [tradelines.opened, tradelines.closed, other].flatMap((groups) => Object.values(groups).flat()).filter(isDebt);
}
