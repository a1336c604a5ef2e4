/*
 * Sets up the route for recurring payments and income. The guard loads the recurring rules,
 * accounts and categories through TransactionsService before the page opens, and passes null on,
 * so the page reads the rules back from that same service. There they are split into groups,
 * sorted, and cut to a few rows until the member expands a group. Creating a transaction from the
 * page ends in DataRetry.
 */
import { Component, computed, inject, signal } from '@angular/core';
import less from '@phosphor-icons/core/regular/caret-up.svg';
import more from '@phosphor-icons/core/regular/caret-down.svg';
import income from '@phosphor-icons/core/regular/coins.svg';
import inactive from '@phosphor-icons/core/regular/moon.svg';
import bills from '@phosphor-icons/core/regular/receipt.svg';
import subs from '@phosphor-icons/core/regular/repeat.svg';
import { HttpFailure } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { mayEdit } from '../../../shared/session/user-session';
import type { CreateTransactionData } from '../../../shared/transactions/create/create-transaction-ov';
import type { MoreAction } from '../../../shared/transactions/more-actions/entries';
import { MoreActions } from '../../../shared/transactions/more-actions/more-actions';
import { toggleItem } from '../../../shared/util/objects';
import { type GroupKey, groupOf, Rearrange } from './recurring-groups';
import { RecurringRow } from './recurring-row';

class RecurringGuard extends RouteGuard<null> {
  private readonly _service = inject(TransactionsService);

  async onEnter(): Promise<null> {
    // The three requests run side by side, so the wait is that of the slowest one. The first
    // answer is the one that is checked below; a rejection of any of them rejects the whole.
    const [rules] = await Promise.all([
      // Rules can be changed on many pages, and by the service itself, so they are loaded again.
      this._service.LoadRecurring(false, true),
      this._service.LoadAccounts(),
      this._service.LoadCategories(),
    ]);
    // Without an answer, the page must not say that there are none.
    if (!rules) throw new HttpFailure(0);
    return null;
  }
}

/**
 * The groups come out in this order. A rule is listed when groupOf gives one of these keys, so a
 * new key there needs an entry here too.
 */
const groups: { key: GroupKey; title: string; icon: string }[] = [
  { key: 'subs', title: 'Subscriptions', icon: subs },
  { key: 'bills', title: 'Bills', icon: bills },
  { key: 'income', title: 'Income', icon: income },
  { key: 'inactive', title: 'Inactive', icon: inactive },
];

/** The number of rows before a group is expanded. */
const limit = 5;

/** The member's recurring payments and income, with their next dates. */
@Component({
  selector: 'transactions-recurring-page',
  imports: [MoreActions, pageParts, RecurringRow],
  templateUrl: 'transactions-recurring-page.html',
  styleUrl: 'transactions-recurring-page.scss',
})
export class TransactionRecurring extends VelmoraPage<null> {
  protected readonly limit = limit;
  protected readonly may_edit = mayEdit();
  protected readonly icons = { less, more };

  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  /**
   * The keys of the expanded groups. It starts empty, so each group begins closed.
   */
  protected readonly show_more = signal<readonly GroupKey[]>([]);
  protected readonly groups = computed(() =>
    groups
      .map((group) => {
        const rules = this._service.GetRecurring().filter((rule) => groupOf(rule) === group.key);
        const is_open = this.show_more().includes(group.key);
        const sorted = Rearrange(rules, group.key);
        // Sorting comes before the cut, so a closed group shows the first rows in that order. With
        // 8 rules, count is 8 while rules holds 5; after expanding, it holds all 8. The count also
        // drops empty groups below.
        return { ...group, is_open, count: rules.length, rules: is_open ? sorted : sorted.slice(0, limit) };
      })
      .filter(({ count }) => count),
  );

  protected ToggleShowMoreLess(key: GroupKey): void {
    this.show_more.update((open) => toggleItem(open, key));
  }

  protected async Do(action: MoreAction): Promise<void> {
    if (action === 'add-transaction') await this.OpenTransactionAdd();
  }

  protected async OpenTransactionAdd(data: CreateTransactionData = {}): Promise<void> {
    // The dialog's code is imported when it is first needed, which keeps it out of the page's own
    // code.
    const { CreateTransactionOv } = await import('../../../shared/transactions/create/create-transaction-ov');
    const created = await this._dialog.Ask(CreateTransactionOv, data, { withclose: false });
    // A dialog that ends without a result, or with an empty one, leaves the page as it is.
    if (created?.length) await this.DataRetry();
  }
}

export const RoutePageModule = pageRoutes(TransactionRecurring, RecurringGuard);
