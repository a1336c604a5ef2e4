import type { AssetInput, AssetKind, AssetRecord, HomeAddress, HomeValue } from '../../../contract/assets.ts';
import type { Calls } from '../../../contract/calls.ts';
import type { AccountKind, BureauReport, LoanGroup } from '../../../contract/report.ts';
import { idOf, nameOf } from '../money/account';
import { API } from '../api/api';
import { ownId } from '../api/own-id';
import type { Once } from '../change/change';
import { openAccounts } from '../credit/analysis';
import { DataModule } from '../data/data-module';

/** What the member owns besides accounts, the newest last. */
export const GetAssets = (): Promise<AssetRecord[]> =>
  DataModule.ResponseAsk('assets', () =>
    API.fetchV3({ method: 'GET', action: 'budgeting/assets', retry: 1, silent: true }),
  );

/** Asks what a home is worth. With `assetId`, an asset that uses the valuation is updated too. */
export async function GetHomeValue(home: HomeAddress, assetId?: string): Promise<HomeValue> {
  const data = { action: 'get_home_value' as const, ...home, ...(assetId ? { assetId } : { save: false as const }) };
  return await API.fetch({ data, encryptprops: Object.keys(home), events: false, ...ownId() });
}

export async function DeleteAsset(id: string, once: Once): Promise<void> {
  await API.fetchV3({ method: 'DELETE', action: 'budgeting/assets/:id', params: { id }, ...once });
}

export async function SaveAsset(
  id: string,
  data: Calls['POST budgeting/assets/:id']['data'],
  once: Once,
): Promise<void> {
  const action = 'budgeting/assets/:id';
  await API.fetchV3({ method: 'POST', action, params: { id }, data, ...once });
}

/** Returns the new asset's id. */
export async function AddAsset(data: AssetInput & { kind: AssetKind }, once: Once): Promise<string> {
  const action = 'budgeting/assets';
  const { id } = await API.fetchV3({ method: 'POST', action, data, ...once });
  return id;
}

export interface AssetLoan {
  id: string;
  name: string;
}

const secured: Record<AssetKind, (LoanGroup & AccountKind)[]> = {
  property: ['home', 'heloc'],
  vehicle: ['auto'],
  other: [],
};

/** The loans for which a home or a vehicle can be the security, whether or not the credit report knows them. */
export const loansFor = (kind: AssetKind, report: BureauReport): AssetLoan[] =>
  secured[kind]
    .flatMap((group) => [...openAccounts(report, group), ...(report.accounts.other[group] ?? [])])
    .map((account) => ({ id: idOf(account), name: nameOf(account) }));
