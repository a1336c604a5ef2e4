import type { AssetRecord, HomeValue } from '../../../../contract/assets.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { assetsChanged } from '../../../shared/assets/asset-data';
import { LinkAssetWithLoan } from '../../../shared/data/account-data';
import { idOf } from './account-facts';

/** The newest home or car that this loan pays for. */
export const assetOf = (loan: TradelineRecord, assets: readonly AssetRecord[]): AssetRecord | undefined =>
  assets.findLast(({ loans }) => loans.includes(idOf(loan)));

/** What it is worth: as the valuation says now, if the asset follows it. */
export const valueNow = (
  asset: AssetRecord | undefined,
  zillow: HomeValue | null,
): { value: number; lastUpdated: string } =>
  asset?.estimated && typeof zillow?.value === 'number'
    ? { value: zillow.value, lastUpdated: zillow.lastUpdated }
    : (asset ?? { value: 0, lastUpdated: '' });

/** It pays for one at a time. */
export async function linkAsset(loan: TradelineRecord, asset_id: string, before?: AssetRecord): Promise<void> {
  const id = idOf(loan);
  try {
    await LinkAssetWithLoan(asset_id, [id]);
    if (before && before.id !== asset_id) await LinkAssetWithLoan(before.id, [], [id]);
  } finally {
    // The first may have been saved without the second.
    assetsChanged();
  }
}
