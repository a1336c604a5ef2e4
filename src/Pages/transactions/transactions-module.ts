import { inject } from '@angular/core';
import { type Params, Router } from '@angular/router';
import type { ReviewSettings } from '../../../contract/transactions.ts';
import { defaultFilter, GetTransactionsReviewSettings } from '../../shared/money/_utils';
import { TransactionsService } from '../../shared/money/transactions-service';
import { pathOf } from '../../shared/core/navigate';
import { LocalStorage } from '../../shared/core/stored';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { today } from '../../shared/util/dates';
import { filterOfAddress, searchOf } from './filter/filter-address';
import { askAhead, askFirst } from './transaction-pages';
import { TransactionsPage } from './transactions-page';

/**
 * The guard runs whenever the filter changes, so the settings come from storage after the first time. They are stored
 * again whenever they change.
 */
class TransactionPageResolver extends RouteGuard<ReviewSettings> {
  override readonly access = 'enhanced';

  private readonly _service = inject(TransactionsService);
  private readonly _from = inject(Router).url;

  async onEnter({ query, url }: Address): Promise<ReviewSettings> {
    const [settings] = await Promise.all([
      LocalStorage.get('tr_review_sett') ?? GetTransactionsReviewSettings(),
      // If the page is already open, it loads its rows itself.
      pathOf(this._from) === pathOf(url) ? undefined : this._AskRows(query),
    ]);
    return settings;
  }

  private _AskRows(query: Params): Promise<void> {
    const { filter, page } = filterOfAddress(query);
    return askFirst(searchOf({ ...defaultFilter, ...filter }, today()), page, this._service);
  }
}

/** Requests the first rows while another page is open. It needs an injection context. */
export const prepare = (): Promise<void> => askAhead(searchOf(defaultFilter, today()), inject(TransactionsService));

export const RoutePageModule = pageRoutes(TransactionsPage, TransactionPageResolver);
