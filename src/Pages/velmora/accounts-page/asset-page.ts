/*
 * Loads the data for an asset's page and gives these pages a common base. `AssetPageGuard` finds
 * the asset by the id in the address, and `OtherAssetGuard` builds on its result and adds extras.
 * The base class then feeds the loaded data to the form.
 */
import { Directive } from '@angular/core';
import type { BalanceHistory } from '../../../../contract/account-pages.ts';
import type { AssetRecord } from '../../../../contract/assets.ts';
import { HttpFailure } from '../../../shared/api/api';
import { getPlans } from '../../../shared/assets/add-asset';
import { type AssetLoan, GetAssets, loansFor } from '../../../shared/assets/asset-data';
import { AssetForm } from '../../../shared/assets/asset-form';
import type { RetirementPlans } from '../../../shared/assets/retirement-value';
import { GetGlossary } from '../../../shared/data/quillmark-data';
import { TuReportFetch } from '../../../shared/data/report-data';
import { type Address, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { balancesOf } from './tradeline-page';

export interface AssetPageData {
  asset: AssetRecord;
  loans: AssetLoan[];
  history: BalanceHistory;
}

export class AssetPageGuard extends RouteGuard<AssetPageData> {
  async onEnter({ params }: Address): Promise<AssetPageData> {
    // `find` compares strictly, so the id has to be a string. A missing parameter becomes
    // “undefined”, which ends in the failure below unless an asset has that id.
    const id = String(params['id']);
    // The history is requested with the id from the address, before it is known whether the asset
    // exists. That way, it needn't wait for the list of assets.
    const [assets, report, history] = await Promise.all([GetAssets(), TuReportFetch(), balancesOf(id)]);
    const asset = assets.find((entry) => entry.id === id);
    if (!asset) throw new HttpFailure(200, { message: 'This asset isn’t here.' });
    return { asset, loans: loansFor(asset.kind, report), history };
  }
}

export interface OtherAssetData extends AssetPageData {
  plans: RetirementPlans | null;
  glossary: Partial<Record<string, string>>;
}

/** The data for pages of other assets. Retirement plans and explanations are extras. */
export class OtherAssetGuard extends RouteGuard<OtherAssetData> {
  async onEnter(address: Address): Promise<OtherAssetData> {
    // A failed glossary becomes an empty object, so the page opens without explanations. A
    // rejection from the base data or from `getPlans` isn't caught here and fails the whole page.
    const [base, plans, glossary] = await Promise.all([
      new AssetPageGuard().onEnter(address),
      getPlans(),
      GetGlossary().catch(() => ({})),
    ]);
    return { ...base, plans, glossary };
  }
}

/** The base of the pages for homes, vehicles and other assets. Their common parts are in `asset-layout`. */
@Directive()
export abstract class AssetPageBase<T extends AssetPageData = AssetPageData> extends VelmoraPage<T> {
  /**
   * The form gets a function instead of values, so each call reads the current data, also after it
   * was loaded again.
   */
  protected readonly form = new AssetForm(() => {
    const { asset, loans } = this.data();
    return { kind: asset.kind, loanList: loans, asset };
  });
}
