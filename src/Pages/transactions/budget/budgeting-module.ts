import { Component, computed, signal } from '@angular/core';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { PageHead } from '../../../shared/page/page-head';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { BudgetRow } from './budget-row';
import { dollars, hiddenLast, isShown } from './budget-rules';
import { MonthCard } from './month-card';
import { TransferList } from './transfer-list';

interface Budget {
  month: BudgetMonthData;
  first_name: string;
}

/** The month stands in the address, so that it is there again after a reload. */
class BudgetingGuard extends RouteGuard<Budget> {
  override readonly access = 'enhanced';

  async onEnter({ query }: Address): Promise<Budget> {
    const [month, first_name] = await Promise.all([
      API.fetchV3({ method: 'POST', action: 'budget/month', data: { yearMonth: query['month'] } }).then(accepted),
      // Only for a friendly word.
      ProfileFetch().then(
        ({ firstName }) => firstName,
        () => '',
      ),
    ]);
    return { month, first_name };
  }
}

/** The member's budget, one month at a time. */
@Component({
  selector: 'budgeting-page',
  imports: [BudgetRow, MonthCard, PageHead, TransferList],
  templateUrl: 'budgeting-page.html',
  styleUrl: 'budgeting-page.scss',
})
export class BudgetingPage extends VelmoraPage<Budget> {
  protected readonly month = computed(() => this.data().month);
  protected readonly dollars = dollars;

  protected readonly isShowingAllCatgories = signal(false);
  protected readonly income = computed(() => this.month().categories.filter((row) => row.isIncomeCategory));
  private readonly _spending = computed(() => this.month().categories.filter((row) => !row.isIncomeCategory));
  protected readonly rows = computed(() =>
    this.isShowingAllCatgories() ? hiddenLast(this._spending()) : this._spending().filter(isShown),
  );
  protected readonly has_hidden = computed(() => !this._spending().every(isShown));

  protected ToggleShowAllCategories(): void {
    this.isShowingAllCatgories.update((all) => !all);
  }
}

export const RoutePageModule = pageRoutes(BudgetingPage, BudgetingGuard);
