import { inject } from '@angular/core';
import type { ReviewSettings } from '../../../contract/transactions.ts';
import { defaultFilter, GetTransactionsReviewSettings } from '../../shared/budget/_utils';
import { TransactionsService } from '../../shared/budget/transactions-service';
import { LocalStorage } from '../../shared/core/stored';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { today } from '../../shared/util/dates';
import { filterOfAddress, searchOf } from './filter/filter-address';
import { askFirst } from './transaction-pages';
import { TransactionsPage } from './transactions-page';

/** Asked once: each change of the filter comes by here, and the settings are stored whenever they change. */
class TransactionPageResolver extends RouteGuard<ReviewSettings> {
  override readonly access = 'enhanced';

  private readonly _service = inject(TransactionsService);

  async onEnter({ query }: Address): Promise<ReviewSettings> {
    const kept = LocalStorage.get('tr_review_sett');
    if (kept) return kept;
    // What the page shows is asked for at the same time: the first visit takes no longer than the next.
    const { filter, page } = filterOfAddress(query);
    askFirst(searchOf({ ...defaultFilter, ...filter }, today()), page);
    void this._service.LoadAccounts();
    void this._service.LoadCategories();
    return GetTransactionsReviewSettings();
  }
}

export const RoutePageModule = pageRoutes(TransactionsPage, TransactionPageResolver);
