import { signal } from '@angular/core';
import type { TradelineRecord } from '../../../contract/report.ts';
import { baseUrl } from '../core/addresses';
import { events } from '../core/events';
import { navigateTo } from '../core/navigate';
import { onFreePlan } from '../plans/plan-names';
import type { ngModalDialog } from '../overlay/modal-dialog';
import { withQuery } from '../pixels/pixel';
import type { AddAccountData } from './add-account/add-account-overlay';
import type { LinkingData } from './linking/linking-data';
import type { TradelineLinkingOverlay } from './linking/tradeline-linking-overlay';

/** The account from whose page the member started, if any. */
export type LinkedFrom = Pick<LinkingData, 'issuer' | 'tradelineLogicalId' | 'budgetingId' | 'qfLoanType'>;

const _linked = signal(0);
/** Counts how often accounts were linked, so that pages notice that their transactions are on the way. */
export const linked = _linked.asReadonly();

interface Options {
  /** The account's link to its bank must be repaired. */
  fix?: boolean;
  /** Skips the question whether to link the account or to enter it manually. */
  direct?: boolean;
  /** The page to return to after an upgrade. */
  returnTo?: string;
  /** Connects a purchase with the button that was tapped. */
  view_id?: string;
}

const offered = ({ Key, budgetingId }: TradelineRecord): boolean =>
  !budgetingId && Key !== 'collections' && Key !== 'unknown';

/**
 * Every way to link, repair or add an account starts here. Returns whether anything changed, so that the page loads its
 * data again.
 */
export async function openLinking(
  host: ngModalDialog,
  account: LinkedFrom = {},
  { fix = false, direct = true, returnTo = '/accounts', view_id }: Options = {},
): Promise<boolean> {
  const basic = onFreePlan();
  if (basic || !direct) {
    const added = await add(host, { direct, is_user_basic: basic, issuer: account.issuer, type: account.qfLoanType });
    if (added === 'premium') toUpgrade(returnTo, view_id);
    if (!added || added === 'premium' || added === 'manual') return false;
    if (added !== 'finicity') return true;
  }
  return link(host, { ...account, getlinking: !fix, fixlinking: fix, institutionId: fix ? account.budgetingId : '' });
}

export const toUpgrade = (returnTo: string, view_id?: string): void =>
  void window.open(withQuery(`${baseUrl()}/upgrade`, { ref: baseUrl() + returnTo, upgview_id: view_id }), '_top');

/** What linking costs members of the free plan. If the prices can't be loaded, the offer shows none. */
export async function linkingOffer(is_user_basic: boolean): Promise<AddAccountData> {
  const ask = async () => (await import('../data/account-data')).GetUpgradePrices();
  const prices = is_user_basic ? await ask().catch(() => null) : null;
  return { is_user_basic, upgrade_price: prices?.upgradePlans.QUILLFIN_PREMIUM.price };
}

/** Waits for an overlay that loads on demand. If it can't be loaded, the member sees an error. */
const late = <T>(load: Promise<T>): Promise<T | null> =>
  load.catch(() => {
    events.emit('$api:customFail');
    return null;
  });

async function add(host: ngModalDialog, options: AddAccountData): Promise<string | null> {
  const overlay = await late(import('./add-account/add-account-overlay'));
  if (!overlay) return null;
  const data = { ...options, choice: 1 as const, ...(await linkingOffer(!!options.is_user_basic)) };
  return host.Ask(overlay.AddAccountOverlay, data, { classes: 'account-add-modal' });
}

/** Opens the overlay. The credit report helps to match accounts, but they can be linked without it. */
export async function link(host: ngModalDialog, data: LinkingData): Promise<boolean> {
  const ask = async () => (await import('../data/report-data')).TuReportFetch();
  const [overlay, report] = await Promise.all([
    late(import('./linking/tradeline-linking-overlay')),
    ask().catch(() => null),
  ]);
  if (!overlay) return false;
  const { tradelines, other } = report?.accounts ?? {};
  const reportAccounts = data.changelinking || data.deletelinking ? tradelines?.opened : open(tradelines?.opened);
  let changed = false;
  const result = await host.Ask(
    overlay.TradelineLinkingOverlay,
    { ...data, reportAccounts, finicity: other },
    {
      classes: 'tradeline-linking-modal',
      label: 'Link your accounts',
      opened: (component) =>
        void (component as TradelineLinkingOverlay).OnChanged.subscribe(() => void (changed = true)),
    },
  );
  if (result?.status === 'error') return false;
  if (result?.status === 'match-change') {
    navigateTo('/accounts/matching');
    return false;
  }
  if (!changed && result?.status !== 'refresh') return false;
  _linked.update((times) => times + 1);
  return true;
}

const open = (groups: LinkingData['reportAccounts'] = {}): LinkingData['reportAccounts'] =>
  Object.fromEntries(Object.entries(groups).map(([group, accounts]) => [group, accounts.filter(offered)]));
