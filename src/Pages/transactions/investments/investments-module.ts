import { inject } from '@angular/core';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { GetHoldingsData } from '../../../shared/data/holdings-data';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { InvestmentsPage } from './investments-page';

/** Every signed-in member may see it. The page asks for its list by itself, whatever the filter says. */
class InvestmentsPageResolver extends RouteGuard<null> {
  private readonly _service = inject(TransactionsService);

  onEnter(): Promise<null> {
    // For the symbols of the filter. Without them it offers none.
    GetHoldingsData(false, this._service).catch(() => undefined);
    return Promise.resolve(null);
  }
}

export const RoutePageModule = pageRoutes(InvestmentsPage, InvestmentsPageResolver);
