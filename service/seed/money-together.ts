import type { TransactionRecord } from '../../contract/transactions.ts';
import { transaction } from '../records/money-transaction.ts';

/**
 * Connects transactions that belong together. Each transfer to the savings appears in both accounts, and one lunch was
 * entered by the member before the bank reported it.
 */
export function joinTransactions(transactions: TransactionRecord[]): void {
  for (const record of transactions) if (record.userDisplayMerchantName === 'Monthly savings') record.paired = true;

  const lunch = transactions.find(
    (record) => record.userDisplayMerchantName === 'Taqueria Sol' && !record.needsConfirmation,
  );
  if (!lunch) return;
  const { id, transactionDatetime, amount, accountId } = lunch;
  const { userSubcategoryId, userSubcategoryName, userCategoryId, userCategoryName } = lunch;
  const written = transaction('Lunch with Sam', {
    id: `${id}-by-hand`,
    transactionDatetime,
    amount,
    accountId,
    ...{ userSubcategoryId, userSubcategoryName, userCategoryId, userCategoryName },
    qfDisplaySubcategoryId: userSubcategoryId,
    priority: 'NICE_TO_HAVE',
    userCreated: true,
  });
  Object.assign(lunch, { merged: true, mergedTransaction: written });
}
