/*
 * Holds the requests for one merchant: loading its details and transactions, saving changes,
 * linking and unlinking, and asking for a review. The two loaders pass their response through
 * accepted() and return the data, whereas the three writes return the result of fetchV3 as it is
 * and take a once value from the change that runs them. Only the review request keeps state, a map
 * of the requests that are still running.
 */
import type { MerchantChange, MerchantDetails, MerchantKey } from '../../../../../contract/merchants.ts';
import type { TransactionRecord } from '../../../../../contract/transactions.ts';
import { API } from '../../../../shared/api/api';
import type { Once } from '../../../../shared/change/change';
import { ajaxUrl } from '../../../../shared/core/addresses';
import { accepted } from '../../../../shared/data/data-module';

/**
 * Shared by the two loaders only. The writes spell out their method and don't set events to false.
 */
const options = { method: 'POST', events: false } as const;

export const MerchantFetch = async (data: MerchantKey): Promise<MerchantDetails> =>
  accepted(await API.fetchV3({ ...options, action: 'budgetingsearch/merchant-details', data }));

/** The id of the category for debt payments. */
const debts = '2000015000';

export async function FetchTransactions(key: MerchantKey): Promise<TransactionRecord[]> {
  // Without an accountIdTo the inner spread adds nothing, so the category filter applies only to
  // keys that have one.
  const data = { ...key, ...(key.accountIdTo && { userCategoryId: debts }), inUniverse: true };
  return accepted(await API.fetchV3({ ...options, action: 'budgetingsearch/filter', data })).transactions;
}

/**
 * The change is spread after the key, so its value wins if both have a property of the same name.
 */
export const MerchantSave = (key: MerchantKey, change: MerchantChange, once: Once) =>
  API.fetchV3({
    method: 'POST',
    action: 'budgetingsearch/merchant-details/update',
    data: { ...key, ...change },
    ...once,
  });

export const MerchantLink = (key: MerchantKey, once: Once) =>
  API.fetchV3({ method: 'POST', action: 'budgeting/rules/link', data: { ...key, unlinked: false }, ...once });

export const MerchantUnlink = (key: MerchantKey, once: Once) =>
  API.fetchV3({
    method: 'POST',
    action: 'budgetingsearch/merchant-details/unlink',
    data: { ...key, unlinked: true },
    ...once,
  });

/**
 * Holds an entry only while its request runs. Answers aren't kept, so a later call asks again.
 */
const linkedMerchantReviewInFlight = new Map<number, Promise<boolean>>();

/**
 * Whether the member has reviewed this company; false if that can't be loaded. Calls during a running request share its
 * answer.
 */
export function GetLinkedMerchantReviewInfo(uid: number): Promise<boolean> {
  const running = linkedMerchantReviewInFlight.get(uid);
  if (running) return running;
  const headers = { 'Content-Type': 'application/x-www-form-urlencoded' };
  const data = { action: 'Reviews.CheckExisting', uid, pidtype: 'company' } as const;
  // The catch comes before the finally, so callers get false rather than an error and the entry is
  // removed either way.
  const answer = API.fetch({ url: ajaxUrl(), headers, data, events: false, retry: 2 })
    .then((review) => !review.error && Boolean(review.review_id))
    .catch(() => false)
    .finally(() => linkedMerchantReviewInFlight.delete(uid));
  // Runs in the same turn as the lookup above, so no second call can slip in between. The finally
  // callback runs later at the earliest, so it can't delete the entry before it is set.
  linkedMerchantReviewInFlight.set(uid, answer);
  return answer;
}
