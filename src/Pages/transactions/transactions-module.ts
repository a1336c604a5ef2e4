import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { GetTransactionsReviewSettings } from '../../shared/budget/_utils';
import { LocalStorage } from '../../shared/core/stored';
import type { ReviewSettings } from '../../../contract/transactions.ts';
import { TransactionsPage } from './transactions-page';

/** Asked once: each change of the filter comes by here, and the settings are stored whenever they change. */
class TransactionPageResolver extends RouteGuard<ReviewSettings> {
  override readonly access = 'enhanced';

  async onEnter(): Promise<ReviewSettings> {
    return LocalStorage.get('tr_review_sett') ?? GetTransactionsReviewSettings();
  }
}

export const RoutePageModule = pageRoutes(TransactionsPage, TransactionPageResolver);
