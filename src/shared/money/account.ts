import type { TradelineRecord } from '../../../contract/report.ts';
import { plainText } from '../util/sanitize';

/** In addresses, and where its transactions are found. */
export const idOf = ({ budgetingId, tradeLineLogicalId }: TradelineRecord): string => budgetingId ?? tradeLineLogicalId;

/** The member's own name for it comes first. Names come encoded. */
export const nameOf = ({ tradeLineUserData, accountName }: TradelineRecord): string =>
  plainText(tradeLineUserData.accountName || accountName);

/** As the bank calls the account that it is matched to. */
export const bankName = ({ tradeLineUserData, accountName }: TradelineRecord): string =>
  plainText(tradeLineUserData.financialAccountUserData?.accountName ?? accountName);

/** In cents. What the bank or the member says is newer than the report. */
export const balanceOf = ({ tradeLineUserData: { financialAccountUserData }, currentBalance }: TradelineRecord) =>
  Math.round((financialAccountUserData?.budgetingBalance ?? currentBalance) * 100);
