import type { BestOfPageData } from '../../../contract/best-of.ts';
import { AppData } from '../../shared/http/app-data';
import { PageDataGuard } from '../../shared/page/page-data-guard';
import type { Address } from '../../shared/page/route-guard';
import { isNativeApp } from '../../shared/util/platform';

/** The data that an earlier screen left for this page, or the address to load it from. */
type StoredData = BestOfPageData & { json?: string };

export class DataGuard extends PageDataGuard<BestOfPageData> {
  override onEnter(address: Address): Promise<BestOfPageData> {
    const data = AppData.take('tools-best-card') as StoredData | undefined;
    if (data && !data.json && !isNativeApp()) return Promise.resolve(data);
    return super.onEnter({ ...address, url: data?.json ?? address.query['render'] ?? address.url });
  }
}
