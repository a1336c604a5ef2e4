import type { SyncStatusRecord } from '../../../../contract/accounts.ts';
import { API } from '../../api/api';
import { onForget } from '../../core/forget';
import { dataChanged } from '../../core/revision';
import { accepted } from '../../data/data-module';
import { isTestGroup } from '../../session/user-session';

/** The last answer, as text. */
let last = '';
onForget(() => (last = ''));

/**
 * How far the syncing of the linked accounts is. Syncing ends by itself, so progress counts as a change of the data.
 */
export async function FetchTradelineSyncStatus(): Promise<SyncStatusRecord> {
  const status = accepted(
    await API.fetchV3({ method: 'GET', action: 'budgeting/accounts/sync-status', events: false }),
  );
  const text = JSON.stringify(status);
  if (last && last !== text) dataChanged();
  last = text;
  return status;
}

type Status = Pick<SyncStatusRecord, 'accounts' | 'transactionRefreshFlag'>;

export const accountsSyncing = (status: Partial<Status>): boolean =>
  (status.accounts ?? []).some(({ finicityRefreshStatus }) => finicityRefreshStatus !== 'FINISHED');

export const isSyncing = (status: Partial<Status>): boolean =>
  accountsSyncing(status) || !!status.transactionRefreshFlag;

/**
 * What a banner shows once the service was asked again. A problem that was solved meanwhile is gone, but the end of
 * syncing leaves a button to load what has arrived. `news` is null if there is nothing to show.
 */
export const nextBanner = <T extends Partial<Status>>(shown: T | null, news: T | null): T | null =>
  news ?? (shown && isSyncing(shown) ? shown : null);

/**
 * For testing: shows each message of the banner without a sync, on every page that has it, with
 * `?show-tradeline-sync-status=true&tradeline-sync-message=4`. Otherwise, it is 0.
 */
export function testMessage(): number {
  const query = new URLSearchParams(location.search);
  if (!isTestGroup() || query.get('show-tradeline-sync-status') !== 'true') return 0;
  return Math.max(1, Number(query.get('tradeline-sync-message')) || 1);
}
