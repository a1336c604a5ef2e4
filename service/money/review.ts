import type { ReviewTrigger, TransactionRecord } from '../../contract/transactions.ts';
import { roles } from '../seed/money-categories.ts';
import type { Money } from '../seed/money-records.ts';

/** Whether the member wants to look at a new transaction. */
export function wantsReview({ review, rules, transactions }: Money, one: TransactionRecord): boolean {
  const { requireMode: mode, excludedMerchants, reviewOnly } = review;
  const merchant = one.qfDisplayMerchantName;
  if (mode === 'NONE') return false;
  if (mode.includes('RULE_APPLIED') && rules.some((rule) => rule.qfDisplayMerchantName === merchant)) return false;
  if (mode.includes('EXCLUDED_MERCHANTS') && excludedMerchants.includes(merchant)) return false;
  const triggers: Record<ReviewTrigger, () => boolean> = {
    newMerchant: () => !transactions.some((other) => other.qfDisplayMerchantName === merchant && other.id !== one.id),
    transactionWithAlert: () => one.suspicious,
    transcationWithUncategorized: () => one.userCategoryId === roles.uncategorized,
  };
  return !reviewOnly || reviewOnly.some((trigger) => triggers[trigger]());
}
