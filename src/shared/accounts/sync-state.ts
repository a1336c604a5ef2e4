import type { TradelineRecord } from '../../../contract/report.ts';

/**
 * "manual": no bank knows it. "none": a bank does, and isn't linked. "expired": the bank wants the member to sign in again.
 * "bank-issue": the bank has a problem of its own, whatever else holds.
 */
export type SyncState = 'manual' | 'none' | 'synced' | 'expired' | 'bank-issue';

type Known = Pick<TradelineRecord, 'Key' | 'tradeLineUserData'>;

/** Whether an account still follows its bank. */
export function syncState({ Key, tradeLineUserData: { financialAccountUserData: link } }: Known): SyncState {
  if (link?.finicityDetails?.displayStatus === 'Bank Issue') return 'bank-issue';
  if (Key === 'cash') return 'manual';
  if (link?.connectLinkExpired) return 'expired';
  return link?.synced ? 'synced' : 'none';
}
