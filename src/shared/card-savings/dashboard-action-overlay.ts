import { HttpFailure } from '../api/api';
import { events } from '../core/events';
import { TuReportFetch } from '../data/report-data';
import type { ngModalDialog } from '../overlay/modal-dialog';
import { getSignOn } from '../session/user-session';
import { TradeLineOverlay } from './tradeline-overlay';

/** Asks for the terms of one of the member's open credit cards. Returns true once they are saved. */
export async function present(
  host: ngModalDialog,
  tradeId: string,
  regularInterestRateText?: string,
): Promise<boolean> {
  try {
    const { accounts } = await TuReportFetch();
    const trade = accounts.tradelines.opened['credit-card']?.find(({ tradeLineLogicalId: id }) => id === tradeId);
    const data = trade && { trade, standing: getSignOn()?.standing, regularInterestRateText };
    if (data) return Boolean(await host.Ask(TradeLineOverlay, data));
  } catch (failure) {
    if (!(failure instanceof HttpFailure)) throw failure;
  }
  // The report couldn't be loaded, or doesn't contain the card.
  events.emit('$api:customFail');
  return false;
}
