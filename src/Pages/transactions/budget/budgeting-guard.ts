import type { BudgetMonthData } from '../../../../contract/budget.ts';
import type { Fields } from '../../../../contract/calls.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { type Address, RouteGuard } from '../../../shared/page/route-guard';
import { isMode } from './budget-rules';

export interface Budget {
  month: BudgetMonthData;
  first_name: string;
}

/** This only reads data, so the request can be repeated. If it fails, the page shows the error. */
export const MonthFetch = async (data: Fields<'POST budget/month'> = {}): Promise<BudgetMonthData> =>
  accepted(await API.fetchV3({ method: 'POST', action: 'budget/month', data, retry: 1, silent: true }));

/** The month is part of the address, so that it stays the same after a reload. */
export class BudgetingGuard extends RouteGuard<Budget> {
  override readonly access = 'enhanced';

  async onEnter({ query }: Address): Promise<Budget> {
    const mode: unknown = query['mode'];
    const [month, first_name] = await Promise.all([
      MonthFetch({ yearMonth: query['month'], budgetingMode: isMode(mode) ? mode : undefined }),
      // The first name is only used for a greeting.
      ProfileFetch().then(
        ({ firstName }) => firstName,
        () => '',
      ),
    ]);
    return { month, first_name };
  }
}
