import type { TradelineRecord } from '../../../../contract/report.ts';
import { accountIcons } from '../../../shared/accounts/account-icons';
import { nameOf } from '../../../shared/money/account';
import type { LinkedFrom } from '../../../shared/accounts/open-linking';

/** These work for every account, whether its data comes from the credit bureau, a bank or the member. */
export { balanceOf, bankName, idOf, nameOf } from '../../../shared/money/account';

/** The data about this account that the linking dialog starts with. */
export const linkedFrom = (account: TradelineRecord): LinkedFrom => ({
  issuer: nameOf(account),
  tradelineLogicalId: account.tradeLineLogicalId,
  budgetingId: account.budgetingId,
  qfLoanType: account.qfLoanType,
});

export const iconOf = ({ Key }: TradelineRecord): string => accountIcons[Key];

export interface PaymentStatus {
  text: string;
  late: boolean;
}

/** The payment status from the credit bureau. If there is none, payments count as on time. */
export function paymentStatus({ payStatus, collectionCreditType }: TradelineRecord): PaymentStatus {
  const on_time = !payStatus || payStatus.includes('On-Time');
  const text = collectionCreditType ? 'In Collections' : on_time ? 'On-Time' : payStatus;
  return { text, late: payStatus.includes('Late') };
}
