import { API, HttpFailure } from '../api/api';
import type { Once } from '../change/change';
import type { TransactionsService } from '../money/transactions-service';
import { hiddenOf } from './category-tree';

/**
 * Changes which categories are hidden. The service expects the complete list, so the newest one is loaded first: somebody
 * else may have changed other categories meanwhile.
 */
export async function saveHidden(
  service: TransactionsService,
  change: (hidden: readonly number[]) => readonly number[],
  once: Once,
): Promise<object> {
  if (!(await service.LoadCategories(false, true))) throw new HttpFailure(-1);
  const hiddenCategoriesIds = [...change(hiddenOf(service.GetCategoryData(undefined, false)))];
  const action = 'budgeting/categories/settings/update';
  return API.fetchV3({ method: 'POST', action, data: { hiddenCategoriesIds }, ...once });
}
