import type { ReviewSettings, ReviewTrigger, TransactionRecord } from '../../contract/transactions.ts';
import { roles } from '../records/money-categories.ts';
import type { Money } from '../records/money-records.ts';

/** Whether a transaction waits for the member's review. Their settings decide which transactions need one. */
export function needsReview({ review, rules, transactions }: Money, transaction: TransactionRecord): boolean {
  if (!transaction.needsConfirmation) return false;
  const { requireMode: mode, excludedMerchants, reviewOnly } = review;
  const merchant = transaction.qfDisplayMerchantName;
  if (mode === 'NONE') return false;
  if (mode.includes('RULE_APPLIED') && rules.some((rule) => rule.qfDisplayMerchantName === merchant)) return false;
  if (mode.includes('EXCLUDED_MERCHANTS') && excludedMerchants.includes(merchant)) return false;
  const triggers: Record<ReviewTrigger, () => boolean> = {
    // The newest transactions come first, so the last one is the merchant's first.
    newMerchant: () =>
      transactions.findLast(({ qfDisplayMerchantName: name }) => name === merchant)?.id === transaction.id,
    transactionWithAlert: () => transaction.suspicious,
    transcationWithUncategorized: () => transaction.userCategoryId === roles.uncategorized,
  };
  return !reviewOnly || reviewOnly.some((trigger) => triggers[trigger]());
}

/** Leaves a merchant out of the review, or takes it back in. */
export function exclude(
  { requireMode, excludedMerchants, ...settings }: ReviewSettings,
  merchant: string,
  is_excluded: boolean,
): ReviewSettings {
  const others = excludedMerchants.filter((name) => name !== merchant);
  if (!is_excluded) return { ...settings, requireMode, excludedMerchants: others };
  // The list of merchants has an effect only with these settings.
  const modes: Partial<Record<ReviewSettings['requireMode'], ReviewSettings['requireMode']>> = {
    ALL: 'ALL_EXCEPT_EXCLUDED_MERCHANTS',
    ALL_EXCEPT_RULE_APPLIED: 'ALL_EXCEPT_RULE_APPLIED_AND_EXCLUDED_MERCHANTS',
  };
  return { ...settings, requireMode: modes[requireMode] ?? requireMode, excludedMerchants: [...others, merchant] };
}
