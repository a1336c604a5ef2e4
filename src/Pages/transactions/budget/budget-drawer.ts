import { Component, computed, effect, inject, linkedSignal, type Signal, signal, untracked } from '@angular/core';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { accepted } from '../../../shared/data/data-module';
import { GoalTransfers } from '../../../shared/goals/goal-transfers';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { CurrentPage } from '../../../shared/page/current-page';
import { mayEdit } from '../../../shared/session/user-session';
import { isRowOpen } from '../../../shared/transactions/list/near-view';
import { totalText } from '../../../shared/transactions/row/row-texts';
import type { TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { cents } from '../../../shared/util/money';
import { BudgetAmount } from './budget-amount';
import { BudgetName } from './budget-name';
import { actualOf, dollars, figureOf, findLine, isPart, monthText, nameOf, progressOf, targetOf } from './budget-rules';
import { GoalFacts } from './goal-facts';
import { LineActions } from './line-actions';
import { LineHistory } from './line-history';
import { totalOf } from './merchant-groups';
import { PriorityLists } from './priority-lists';
import { TransactionGroups } from './transaction-groups';

export interface BudgetDrawerData {
  /** The month on the page. It changes while the drawer is open. */
  month: Signal<BudgetMonthData>;
  /** The key of a line, or "transfers". */
  line: string;
}

/** The details of a budget line, with its transactions. */
@Component({
  selector: 'budget-drawer',
  imports: [
    BudgetAmount,
    BudgetName,
    GoalFacts,
    GoalTransfers,
    LineActions,
    LineHistory,
    pageParts,
    PriorityLists,
    TransactionGroups,
  ],
  templateUrl: 'budget-drawer.html',
  styleUrl: 'budget-drawer.scss',
})
export class BudgetDrawer extends OverlayContent<BudgetDrawerData, void> {
  protected readonly month = computed(() => this.data().month());
  protected readonly month_text = computed(() => monthText(this.month().current_year_month));
  /**
   * If the line disappears because its last transaction was moved, the drawer keeps showing its last state.
   * `linkedSignal` is used because its computation can return the previous value.
   */
  protected readonly entry = linkedSignal<ReturnType<typeof findLine>, ReturnType<typeof findLine>>({
    source: () => findLine(this.month(), this.data().line),
    computation: (entry, before) => entry ?? before?.value ?? null,
  });
  protected readonly name = computed(() => {
    const line = this.entry()?.line;
    return line ? nameOf(line) : 'Transfers';
  });
  protected readonly target = computed(() => {
    const line = this.entry()?.line;
    return line ? targetOf(line) : {};
  });
  protected readonly may_edit = mayEdit();
  protected readonly can_rename = computed(() => {
    const { row, line } = this.entry() ?? {};
    if (!this.may_edit || !row?.isOwnChoice || !line) return false;
    // "Everything else" has no name of its own. A category can only be renamed on its own line.
    return !isPart(line) || (!row.isBucket && line.userSubcategoryId !== line.userCategoryId);
  });

  /** How much of the budget is used; null if the drawer only lists transactions. */
  protected readonly progress = computed(() => {
    const { row, line } = this.entry() ?? {};
    if (!row || !line) return null;
    const { amount, label, is_left } = figureOf(line, row, this.month());
    const actual = actualOf(line, row);
    const { progressInGreen, progressInRed } = progressOf(line, row);
    return {
      line,
      label: label[0]?.toUpperCase() + label.slice(1),
      cents: cents(amount),
      used: progressInRed ? 1 : progressInGreen,
      has_budget: line.editable || line.amount !== 0,
      // If the main figure is what is left, this one says how much has been spent: "$96 spent so far".
      so_far: is_left ? `${dollars(actual.amount)} ${actual.label} so far` : '',
    };
  });

  private readonly _loaded = signal<readonly TransactionRecord[]>([]);
  protected readonly upcoming = signal<readonly TransactionRecord[]>([]);
  protected readonly transactions = computed(() =>
    this.entry() ? this._loaded() : this.month().transfer_transactions,
  );
  protected readonly pending = computed(() => this.transactions().filter(({ status }) => status === 'pending'));
  protected readonly posted = computed(() => this.transactions().filter(({ status }) => status !== 'pending'));
  protected readonly pendingTotal = computed(() => totalText(totalOf(this.pending())));
  /**
   * Groups transactions by merchant. That makes no sense for debts, goals and transfers, or if the line itself is a
   * merchant.
   */
  protected readonly by_merchant = computed(() => {
    const row = this.entry()?.row;
    return !!row && !row.isDebtCategory && !row.isGoal && !this.target().merchantName;
  });
  /** Only spending can be divided into needs and wants. What has no category could be the rent. */
  protected readonly has_priorities = computed(() => {
    const row = this.entry()?.row;
    return !!row?.isOwnChoice && !row.isIncomeCategory;
  });
  protected readonly goal = computed(() => this._service.FindGoal(this.target().goalId ?? ''));
  protected readonly merchants = computed(() => [
    ...new Set(this._loaded().map(({ userDisplayMerchantName }) => userDisplayMerchantName)),
  ]);
  /** The month of the transactions, as "YYYY-MM". */
  private _listed = '';
  protected readonly isLoading = signal(true);
  protected readonly failed = signal(false);

  private readonly _service = inject(TransactionsService);
  private readonly _current = inject(CurrentPage);

  constructor() {
    super();
    // After each change, also on another device, the page has new data.
    effect(() => {
      const { current_year_month } = this.month();
      untracked(() => {
        // Another month doesn't have the row that the member may be typing in.
        if (current_year_month === this._listed || !isRowOpen()) void this.Load();
      });
    });
  }

  protected async Load(): Promise<void> {
    this.failed.set(false);
    const line = this.entry()?.line;
    const month = this.month();
    const data = { ...(line && targetOf(line)), yearMonth: (this._listed = month.current_year_month) };
    try {
      const [answer] = await Promise.all([
        line && API.fetchV3({ method: 'POST', action: 'budget/line-transactions', data, events: false }),
        // The rows need names and icons from there.
        this._service.LoadCategories(),
        this._service.LoadAccounts(),
        this.target().goalId && this._service.LoadGoals(false),
      ]);
      // A newer list is on its way.
      if (month !== this.month()) return;
      if (answer) {
        const { transactions, upcoming } = accepted(answer);
        this._loaded.set(transactions);
        this.upcoming.set(upcoming);
      }
    } catch {
      // The error would take the place of an open row, and of what was typed there.
      this.failed.set(!isRowOpen());
    }
    this.isLoading.set(false);
  }

  protected Refresh(): Promise<void> {
    return this._current.DataRetry();
  }

  /** The transaction may belong to another line now. */
  protected async onTransactionEdit({ is_update }: TransactionRowEvent): Promise<void> {
    if (!is_update) return;
    await this.Refresh();
    if (this.entry() && !findLine(this.month(), this.data().line)) this.closeDialog?.();
  }
}
