import type { MerchantEntry, TransactionRecord } from '../../../../contract/transactions.ts';
import { comesIn } from '../../../shared/transactions/row/row-texts';
import { addDollars } from '../../../shared/util/money';

/** Transactions that are shown as one row until the member expands it. */
export interface TransactionGroup {
  key: string;
  /** Missing if the group is a single transaction. */
  merchant?: MerchantEntry;
  transactions: readonly TransactionRecord[];
}

/** The total in dollars. It is positive if more money came in than was spent. */
export const totalOf = (transactions: readonly TransactionRecord[]): number =>
  addDollars(...transactions.map((transaction) => (comesIn(transaction) ? transaction.amount : -transaction.amount)));

export const eachAlone = (transactions: readonly TransactionRecord[]): TransactionGroup[] =>
  transactions.map((transaction) => ({ key: transaction.id, transactions: [transaction] }));

/** Groups transactions by merchant. Each group takes the position of its newest transaction. */
export function byMerchant(transactions: readonly TransactionRecord[]): TransactionGroup[] {
  const names = [...new Set(transactions.map(({ userDisplayMerchantName: name }) => name))];
  return names.map((name) => {
    const own = transactions.filter((transaction) => transaction.userDisplayMerchantName === name);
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
