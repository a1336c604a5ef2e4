import type { AssetKind, NetWorthAccountEntry, NetWorthSection } from '../../../../contract/net-worth.ts';
import { AccountsChanged } from '../../../shared/accounts/accounts-changed';
import { link, linkingOffer, toUpgrade } from '../../../shared/accounts/open-linking';
import { planKey } from '../../../shared/data/plan-names';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { getSignOn } from '../../../shared/session/user-session';
import { AddAssetsOverlay } from './add-assets-overlay';
import { AssetDetailOv } from './asset-detail-ov';

/** The id of what has changed; true when it has none, null when nothing has. */
type Changed = string | true | null;
type Debts = NetWorthSection['data'];

const isAsset = (result: string): result is AssetKind => ['property', 'vehicle', 'other'].includes(result);

/** Loans that a home or a car can secure. */
const secured: Record<AssetKind, NetWorthAccountEntry['kind'][]> = {
  property: ['home', 'heloc'],
  vehicle: ['auto'],
  other: [],
};

const loansFor = (kind: AssetKind, debts: Debts): NetWorthAccountEntry[] =>
  Object.values(debts)
    .flatMap(({ data }) => data)
    .filter((one) => secured[kind].includes(one.kind) && one.monthsSinceClose === undefined);

export async function addToNetWorth(host: ngModalDialog, is_debt_screen: boolean, debts: Debts): Promise<Changed> {
  const data = { is_debt_screen, choice: 1 as const, ...(await linkingOffer(planKey(getSignOn()) === 'basic')) };
  let qfLoanType = '';
  const result = await host.Ask(AddAssetsOverlay, data, {
    classes: 'account-add-modal',
    opened: (component) =>
      void (component as AddAssetsOverlay).onSelectedAsset.subscribe(
        (kind) => (qfLoanType = kind === 'bank' ? 'Bank Account' : 'Investments'),
      ),
  });
  if (!result) return null;
  if (isAsset(result)) return editAsset(host, { kind: result }, debts);
  if (result === 'premium') {
    toUpgrade('/net-worth');
    return null;
  }
  if (result === 'finicity') return (await link(host, { getlinking: true, qfLoanType })) || null;
  AccountsChanged();
  return result;
}

/** Without an id it is a new one. */
export async function editAsset(
  host: ngModalDialog,
  asset: Partial<NetWorthAccountEntry>,
  debts: Debts,
): Promise<Changed> {
  const kind = asset.kind as AssetKind;
  const changed = await host.Ask(AssetDetailOv, { ...asset, kind, loanList: loansFor(kind, debts) });
  if (changed) AccountsChanged();
  return changed;
}
