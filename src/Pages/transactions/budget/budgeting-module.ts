import { Component, computed, signal, viewChild } from '@angular/core';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { Icon } from '../../../shared/display/icon';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { PageHead } from '../../../shared/page/page-head';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { BudgetRow } from './budget-row';
import { dollars, hiddenLast, isShown } from './budget-rules';
import { MonthCard } from './month-card';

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
  imports: [BudgetRow, Icon, MonthCard, ngModalDialog, PageHead],
  templateUrl: 'budgeting-page.html',
  styleUrl: 'budgeting-page.scss',
})
export class BudgetingPage extends VelmoraPage<Budget> {
  protected readonly month = computed(() => this.data().month);
  protected readonly dollars = dollars;
  protected readonly right = right;

  protected readonly isShowingAllCatgories = signal(false);
  protected readonly income = computed(() => this.month().categories.filter((row) => row.isIncomeCategory));
  private readonly _spending = computed(() => this.month().categories.filter((row) => !row.isIncomeCategory));
  protected readonly rows = computed(() =>
    this.isShowingAllCatgories() ? hiddenLast(this._spending()) : this._spending().filter(isShown),
  );
  protected readonly has_hidden = computed(() => !this._spending().every(isShown));

  protected readonly transfers = computed(() => {
    const { length } = this.month().transfer_transactions;
    return length ? `${length} Transfer${length === 1 ? '' : 's'}` : '';
  });
  private readonly _drawer = viewChild.required<ngModalDialog>('drawer');

  /** A line by its key, or "transfers". */
  protected async OpenDrawer(line: string): Promise<void> {
    const { BudgetDrawer } = await import('./budget-drawer');
    this._drawer().Open(BudgetDrawer, { month: this.month, line });
  }

  protected ToggleShowAllCategories(): void {
    this.isShowingAllCatgories.update((all) => !all);
  }
}

export const RoutePageModule = pageRoutes(BudgetingPage, BudgetingGuard);
