import { givenName, limitOf } from '../../../contract/account.ts';
import type { TradelineRecord } from '../../../contract/report.ts';
import { plainText } from '../util/sanitize';

/** All that pages read of an account. Amounts are whole cents. */
export {
  accountId as idOf,
  balanceNow as balanceOf,
  limitOf,
  paymentOf,
  reportedBalance,
  reportedPayment,
} from '../../../contract/account.ts';

/** The member's own name for it comes first. */
export const nameOf = (record: TradelineRecord): string => plainText(givenName(record));

/** As the report has it. */
export const reportedName = ({ accountName }: TradelineRecord): string => plainText(accountName);

/** As the bank calls the account that it is matched to. */
export const bankName = ({ tradeLineUserData, accountName }: TradelineRecord): string =>
  plainText(tradeLineUserData.financialAccountUserData?.accountName ?? accountName);

/** As the report writes it: "$6,000.00", or nothing. */
export const limitText = (record: TradelineRecord): string => (limitOf(record) ? record.creditLimit : '');
