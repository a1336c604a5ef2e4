import type { MerchantEntry, TransactionRecord } from '../../../../contract/transactions.ts';
import { comesIn } from '../../../shared/transactions/row/row-texts';

/** Transactions that show as one row until that is opened. */
export interface TransactionGroup {
  key: string;
  /** Absent where one transaction stands for itself. */
  merchant?: MerchantEntry;
  transactions: readonly TransactionRecord[];
}

const cents = (one: TransactionRecord): number => (comesIn(one) ? 1 : -1) * Math.round(one.amount * 100);

/** Dollars: above 0 more came in than was spent. */
export const totalOf = (transactions: readonly TransactionRecord[]): number =>
  transactions.reduce((sum, one) => sum + cents(one), 0) / 100;

export const eachAlone = (transactions: readonly TransactionRecord[]): TransactionGroup[] =>
  transactions.map((one) => ({ key: one.id, transactions: [one] }));

/** What was bought from the same merchant stands together, where the newest of it would. */
export function byMerchant(transactions: readonly TransactionRecord[]): TransactionGroup[] {
  const names = [...new Set(transactions.map(({ userDisplayMerchantName: name }) => name))];
  return names.map((name) => {
    const own = transactions.filter((one) => one.userDisplayMerchantName === name);
    const [newest] = own;
    if (!newest || own.length === 1) return { key: name, transactions: own };
    const merchant: MerchantEntry = {
      userDisplayMerchantName: name,
      logo: newest.merchantLogo,
      transactionDatetime: newest.transactionDatetime,
      userSubcategoryId: newest.userSubcategoryId,
      userSubcategoryName: newest.userSubcategoryName,
      otherUserCategoriesCount: new Set(own.map(({ userSubcategoryId }) => userSubcategoryId)).size,
      subscription: own.some(({ subscription }) => subscription),
      hasNote: own.some(({ merchantNote }) => merchantNote),
      transactionCount: own.length,
      total: totalOf(own),
    };
    return { key: name, merchant, transactions: own };
  });
}
