import type { AssetRecord, HomeValue } from '../../../../contract/assets.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { idOf } from './account-facts';

/** The home or car that this loan paid for. If there are several, it is the one added last. */
export const assetOf = (loan: TradelineRecord, assets: readonly AssetRecord[]): AssetRecord | undefined =>
  assets.findLast(({ loans }) => loans.includes(idOf(loan)));

/** The value of the asset. If it follows the automatic valuation, that is the latest estimate. */
export const valueNow = (
  asset: AssetRecord | undefined,
  zillow: HomeValue | null,
): { value: number; lastUpdated: string } =>
  asset?.estimated && typeof zillow?.value === 'number'
    ? { value: zillow.value, lastUpdated: zillow.lastUpdated }
    : (asset ?? { value: 0, lastUpdated: '' });
