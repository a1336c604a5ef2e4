import type { AccountInput } from '../../../../contract/account-pages.ts';
import { API, type Once } from '../../../shared/api/api';

/** Saves the member's own data about an account that is linked or was added manually. */
export async function saveUserData(id: string, data: AccountInput, once: Once): Promise<void> {
  const action = 'budgeting/accounts/:id/user-data';
  await API.fetchV3({ method: 'POST', action, params: { id }, data, ...once });
}
