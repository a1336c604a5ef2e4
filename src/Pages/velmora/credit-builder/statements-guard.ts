/*
 * Fetches the statements of the credit account named in the address before its page opens, and
 * hands the accepted answer to that page.
 */
import type { CreditAccountStatements } from '../../../../contract/credit-builder.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { type Address, RouteGuard } from '../../../shared/page/route-guard';

/** Loads a credit account with all of its statements. */
export class StatementsGuard extends RouteGuard<CreditAccountStatements> {
  override readonly access = 'full';

  async onEnter({ params }: Address): Promise<CreditAccountStatements> {
    const action = 'creditaccount/statements/:id';
    // The id fills the `:id` placeholder of the action, so the route needs a parameter of that
    // name.
    const answer = await API.fetchV3({ method: 'GET', action, params: { id: params['id'] }, retry: 1, silent: true });
    return accepted(answer);
  }
}
