import type { TradelineRecord } from '../../../contract/report.ts';

/**
 * "manual": no bank knows the account. "none": a bank knows it, but it isn't linked. "expired": the member must sign in
 * at the bank again. "bank-issue": the bank has a problem, whatever the state of the link.
 */
export type SyncState = 'manual' | 'none' | 'synced' | 'expired' | 'bank-issue';

type Known = Pick<TradelineRecord, 'Key' | 'tradeLineUserData'>;

/** Whether an account is still updated by its bank. */
export function syncState({ Key, tradeLineUserData: { financialAccountUserData: link } }: Known): SyncState {
  if (link?.finicityDetails?.displayStatus === 'Bank Issue') return 'bank-issue';
  if (Key === 'cash') return 'manual';
  if (link?.connectLinkExpired) return 'expired';
  return link?.synced ? 'synced' : 'none';
}
