import type { AccountInput } from '../../../../contract/account-pages.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';

/** What the member says of an account that is linked or kept by hand. */
export async function saveUserData(id: string, data: AccountInput): Promise<void> {
  const action = 'budgeting/accounts/:id/user-data';
  accepted(await API.fetchV3({ method: 'POST', action, params: { id }, data, events: false }));
}
