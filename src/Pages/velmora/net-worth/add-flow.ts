/*
 * Takes the member from the dialog to the finished change. The result of the dialog decides what
 * follows: the form for an asset, the way to the upgrade, linking, or nothing more if it is
 * already an id or true. Null tells the caller that nothing has changed.
 */
import type { AssetKind } from '../../../../contract/assets.ts';
import { link, linkingOffer, toUpgrade } from '../../../shared/accounts/open-linking';
import { addAsset } from '../../../shared/assets/add-asset';
import { onFreePlan } from '../../../shared/plans/plan-names';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { AddAssetsOverlay } from './add-assets-overlay';

/** The id of the changed account; true if something without an id has changed, null if nothing has. */
type Changed = string | true | null;

const isAsset = (result: string): result is AssetKind => ['property', 'vehicle', 'other'].includes(result);

export async function addToNetWorth(host: ngModalDialog, is_debt_screen: boolean): Promise<Changed> {
  const data = { is_debt_screen, choice: 1 as const, ...(await linkingOffer(onFreePlan())) };
  let qfLoanType = '';
  const result = await host.Ask(AddAssetsOverlay, data, {
    classes: 'account-add-modal',
    // The kind arrives through an output before the dialog closes, so it is kept in `qfLoanType`
    // for linking. It stays empty if no such kind was picked.
    opened: (component) =>
      void (component as AddAssetsOverlay).onSelectedAsset.subscribe(
        (kind) => (qfLoanType = kind === 'bank' ? 'Bank Account' : 'Investments'),
      ),
  });
  if (!result) return null;
  if (isAsset(result)) return addAsset(host, result, { came_from: 'networth' });
  if (result === 'premium') {
    toUpgrade('/net-worth');
    return null;
  }
  // An empty result of linking becomes null, so that it counts as no change.
  if (result === 'finicity') return (await link(host, { getlinking: true, qfLoanType })) || null;
  return result;
}
