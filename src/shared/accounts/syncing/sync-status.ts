import type { SyncStatusRecord } from '../../../../contract/accounts.ts';
import { API } from '../../api/api';
import { accepted } from '../../data/data-module';

/** How far the syncing of the linked accounts is. */
export const FetchTradelineSyncStatus = async (): Promise<SyncStatusRecord> =>
  accepted(await API.fetchV3({ method: 'GET', action: 'budgeting/accounts/sync-status', events: false }));

type Status = Pick<SyncStatusRecord, 'accounts' | 'transactionRefreshFlag'>;

export const accountsSyncing = (status: Partial<Status>): boolean =>
  (status.accounts ?? []).some(({ finicityRefreshStatus }) => finicityRefreshStatus !== 'FINISHED');

export const isSyncing = (status: Partial<Status>): boolean =>
  accountsSyncing(status) || !!status.transactionRefreshFlag;
