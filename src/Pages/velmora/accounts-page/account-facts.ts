import bank from '@phosphor-icons/core/regular/bank.svg';
import car from '@phosphor-icons/core/regular/car.svg';
import growth from '@phosphor-icons/core/regular/chart-line-up.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import gavel from '@phosphor-icons/core/regular/gavel.svg';
import study from '@phosphor-icons/core/regular/graduation-cap.svg';
import loan from '@phosphor-icons/core/regular/hand-coins.svg';
import house from '@phosphor-icons/core/regular/house.svg';
import cash from '@phosphor-icons/core/regular/money.svg';
import other from '@phosphor-icons/core/regular/wallet.svg';
import type { TradelineRecord } from '../../../../contract/report.ts';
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

const icons: Record<TradelineRecord['Key'], string> = {
  bank,
  cash,
  inv: growth,
  'credit-card': card,
  revolv: card,
  loc: loan,
  heloc: house,
  home: house,
  auto: car,
  student: study,
  install: loan,
  collections: gavel,
  unknown: other,
};

export const iconOf = ({ Key }: TradelineRecord): string => icons[Key];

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

/** Banks don't know about collections, and the credit builder account is our own. */
export const canSync = ({ Key, isCreditBuilderReportAccount }: TradelineRecord): boolean =>
  Key !== 'collections' && !isCreditBuilderReportAccount;
