import { inject } from '@angular/core';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { GetHoldingsData } from '../../../shared/data/holdings-data';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { InvestmentsPage } from './investments-page';

/** Open to every signed-in member. The page loads its list itself. */
class InvestmentsPageResolver extends RouteGuard<null> {
  private readonly _service = inject(TransactionsService);

  onEnter(): Promise<null> {
    // The filter needs the symbols. If they can't be loaded, it doesn't offer any.
    GetHoldingsData(false, this._service).catch(() => undefined);
    return Promise.resolve(null);
  }
}

export const RoutePageModule = pageRoutes(InvestmentsPage, InvestmentsPageResolver);
