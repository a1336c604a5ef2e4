import type { ReviewSettings, ReviewTrigger } from '../../../../contract/transactions.ts';

/** The stored settings, in the form that the page uses. */
export interface ReviewChoices extends Record<ReviewTrigger, boolean> {
  /** Whether no new transactions need a review, only some of them, or all. */
  mode: 'none' | 'some' | 'all';
  excludeTransactionWithRule: boolean;
  excludeTransactionWithMerchant: boolean;
}

const triggers = ['newMerchant', 'transactionWithAlert', 'transcationWithUncategorized'] as const;

export function choicesOf({ requireMode, reviewOnly, excludedMerchants }: ReviewSettings): ReviewChoices {
  const has = (trigger: ReviewTrigger): boolean => reviewOnly?.includes(trigger) ?? false;
  return {
    mode: requireMode === 'NONE' ? 'none' : reviewOnly ? 'some' : 'all',
    newMerchant: has('newMerchant'),
    transactionWithAlert: has('transactionWithAlert'),
    transcationWithUncategorized: has('transcationWithUncategorized'),
    excludeTransactionWithRule: requireMode.includes('RULE_APPLIED'),
    // Without a review, this isn't stored. The merchants on the list are left out again when the next one begins.
    excludeTransactionWithMerchant:
      requireMode === 'NONE' ? excludedMerchants.length > 0 : requireMode.includes('EXCLUDED_MERCHANTS'),
  };
}

export function storedOf(choices: ReviewChoices): Omit<ReviewSettings, 'excludedMerchants'> {
  if (choices.mode === 'none') return { requireMode: 'NONE' };
  const { excludeTransactionWithRule: rule, excludeTransactionWithMerchant: merchant } = choices;
  const except = merchant ? 'ALL_EXCEPT_EXCLUDED_MERCHANTS' : 'ALL';
  const except_rule = merchant ? 'ALL_EXCEPT_RULE_APPLIED_AND_EXCLUDED_MERCHANTS' : 'ALL_EXCEPT_RULE_APPLIED';
  return {
    requireMode: rule ? except_rule : except,
    ...(choices.mode === 'some' && { reviewOnly: triggers.filter((trigger) => choices[trigger]) }),
  };
}

/**
 * Applies a change. "Some" needs at least one of the three triggers, so another is turned on when the last one is
 * turned off.
 */
export function changed<K extends keyof ReviewChoices>(
  before: ReviewChoices,
  field: K,
  value: ReviewChoices[K],
): ReviewChoices {
  const after = { ...before, [field]: value };
  if (after.mode !== 'some' || triggers.some((trigger) => after[trigger])) return after;
  return {
    ...after,
    [field === 'transcationWithUncategorized' ? 'newMerchant' : 'transcationWithUncategorized']: true,
  };
}
