import type { HoldingRecord } from '../../../contract/holdings.ts';
import { openLinking, toUpgrade } from '../accounts/open-linking';
import { events } from '../core/events';
import { addressOf, navigateTo } from '../core/navigate';
import { onFreePlan } from '../plans/plan-names';
import type { ngModalDialog } from '../overlay/modal-dialog';
import { isOnOwnAccount, mayEdit } from '../session/user-session';
import type { HoldingRow } from './holdings';
import type { HoldingOv } from './holding-ov';

/** Opens the overlays for holdings, the same way on all pages. Most functions return whether anything has changed. */

export const stockAddress = (symbol: string): string => addressOf`/invest/s/${symbol.toLowerCase()}`;

const load = () =>
  import('./overlays').catch(() => {
    events.emit('$api:customFail');
    return null;
  });

/** Asks which account, if there are several. Returns null if the member goes back. */
export async function chooseAccount(
  host: ngModalDialog,
  { symbol, accountsList: accounts }: Pick<HoldingRow, 'symbol' | 'accountsList'>,
): Promise<string | null> {
  if (accounts.length < 2) return accounts[0]?.id ?? null;
  const overlays = await load();
  return overlays && host.Ask(overlays.HoldingAccOv, { symbol, accounts });
}

/** Opens the holding of a security in one account. */
export async function openHolding(host: ngModalDialog, holding: HoldingRecord, account: string): Promise<boolean> {
  const overlays = await load();
  if (!overlays) return false;
  let shown: HoldingOv | undefined;
  const opened = (component: unknown): void => void (shown = component as HoldingOv);
  const data = { holding, account, may_edit: mayEdit() };
  const result = await host.Ask(overlays.HoldingOv, data, { opened });
  if (result === 'account') navigateTo(addressOf`/accounts/${holding.accountId}`);
  // Changes to activities are saved at once, even if the member closes the overlay in another way.
  return result === 'updated' || shown?.has_update() === true;
}

export async function openRow(
  host: ngModalDialog,
  row: HoldingRow,
  records: readonly HoldingRecord[],
): Promise<boolean> {
  const id = await chooseAccount(host, row);
  const holding = records.find((record) => record.accountId === id && record.symbol === row.symbol);
  const account = row.accountsList.find((entry) => entry.id === id)?.name;
  return holding !== undefined && account !== undefined && openHolding(host, holding, account);
}

/** Adds a holding manually, or by linking the account that contains it. */
export async function addHolding(
  host: ngModalDialog,
  { returnTo, view_id }: { returnTo: string; view_id?: string },
): Promise<boolean> {
  if (!isOnOwnAccount()) return createHolding(host);
  const overlays = await load();
  if (!overlays) return false;
  const is_user_basic = onFreePlan();
  const way = await host.Ask(overlays.AddholdingOverlay, { is_user_basic });
  if (way === 'premium') toUpgrade(returnTo, view_id);
  if (way === 'finicity') return openLinking(host, { qfLoanType: 'Investments' }, { returnTo });
  return way === 'manual' && createHolding(host);
}

/** Adds a holding manually, to `accountId` if it is given. */
export async function createHolding(host: ngModalDialog, accountId?: string): Promise<boolean> {
  const overlays = await load();
  return !!overlays && (await host.Ask(overlays.CreateHoldingOv, { accountId }, { withclose: false })) === true;
}
