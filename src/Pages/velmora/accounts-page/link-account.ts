import type { TradelineRecord } from '../../../../contract/report.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { findAccount, TuReportFetch } from '../../../shared/data/report-data';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import type { CurrentPage } from '../../../shared/page/current-page';
import { idOf, linkedFrom } from './account-facts';

/** Links the account of the open page with its bank, or repairs the link, and shows what has changed. */
export async function linkAccount(
  host: ngModalDialog,
  current: CurrentPage,
  account: TradelineRecord,
  options: { fix?: boolean; view_id?: string } = {},
): Promise<void> {
  const id = idOf(account);
  if (!(await openLinking(host, linkedFrom(account), { ...options, returnTo: `/accounts/${id}` }))) return;
  const report = await TuReportFetch().catch(() => null);
  // The account may be gone, because a linked one has replaced it.
  if (report && !findAccount(report, id)) current.BackTo('/accounts');
  else await current.DataRetry();
}
