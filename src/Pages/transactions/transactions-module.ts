import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { defaultFilter } from '../../shared/money/_utils';
import { TransactionsService } from '../../shared/money/transactions-service';
import { pathOf } from '../../shared/core/navigate';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { today } from '../../shared/util/dates';
import { filterOfAddress, searchOf } from './filter/filter-address';
import { askAhead, askFirst } from './transaction-pages';
import { TransactionsPage } from './transactions-page';

class TransactionPageResolver extends RouteGuard<null> {
  override readonly access = 'enhanced';

  private readonly _service = inject(TransactionsService);
  private readonly _from = inject(Router).url;

  async onEnter({ query, url }: Address): Promise<null> {
    // If the page is already open, it loads its rows itself.
    if (pathOf(this._from) !== pathOf(url)) {
      const { filter, page } = filterOfAddress(query);
      await askFirst(searchOf({ ...defaultFilter, ...filter }, today()), page, this._service);
    }
    return null;
  }
}

/** Requests what the page shows first while another page is open. It needs an injection context. */
export const prepare = (): Promise<void> => askAhead(searchOf(defaultFilter, today()), inject(TransactionsService));

export const RoutePageModule = pageRoutes(TransactionsPage, TransactionPageResolver);
