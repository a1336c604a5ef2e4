import type { PaymentPage } from '../../../../contract/credit-builder.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { GetCreditAccountMainPageData } from './credit-builder-data';

/** For the pages with payments. Members without a credit account are redirected to the page where they can open one. */
export class PaymentGuard extends RouteGuard<PaymentPage> {
  override readonly access = 'full';

  async onEnter(): Promise<PaymentPage> {
    const { creditAccountMainPageData } = await GetCreditAccountMainPageData();
    if (!creditAccountMainPageData) redirectTo('credit-builder');
    return accepted(await API.fetchV3({ method: 'GET', action: 'creditaccount/payment', retry: 1, silent: true }));
  }
}
