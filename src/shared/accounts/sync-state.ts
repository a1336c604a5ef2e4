import type { TradelineRecord } from '../../../contract/report.ts';

/** "manual": no bank knows it. "none": a bank does, and isn't linked. "expired": the bank wants the member to sign in again. */
export type SyncState = 'manual' | 'none' | 'synced' | 'expired';

type Known = Pick<TradelineRecord, 'Key' | 'tradeLineUserData'>;

/** Whether an account still follows its bank. */
export function syncState({ Key, tradeLineUserData: { financialAccountUserData: link } }: Known): SyncState {
  if (Key === 'cash') return 'manual';
  if (link?.connectLinkExpired) return 'expired';
  return link?.synced ? 'synced' : 'none';
}
