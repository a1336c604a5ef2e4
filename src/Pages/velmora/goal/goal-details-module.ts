/*
 * Loads one goal by the id in the address and shows its progress, account and latest transactions.
 * The guard loads goals, accounts and categories first, then hands over the goal, with suggestions
 * if it is an unfinished goal about the score. The page looks the goal up in the shared service by
 * the same id, and its texts and flags are computed from that one signal. Edits ask for the data
 * again through `DataRetry`, while a deletion goes back to the list of goals.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import more from '@phosphor-icons/core/regular/dots-three-vertical.svg';
import type { GoalRecord } from '../../../../contract/goals.ts';
import type { ImprovementAlertRecord } from '../../../../contract/programme.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { TuReportFetch } from '../../../shared/data/report-data';
import { HistoryChartComp } from '../../../shared/display/history-chart/history-chart';
import { amountText, dueText, isDone, isSavings, monthText, progressOf } from '../../../shared/goals/goal-rules';
import { GoalTransfers } from '../../../shared/goals/goal-transfers';
import { HelpfulTools } from '../../../shared/goals/helpful-tools';
import { openGoal } from '../../../shared/goals/open-goal';
import { EventsFetch } from '../../../shared/improvement/fitness-data';
import { QMImprove } from '../../../shared/improvement/qm-improve';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { mayEdit } from '../../../shared/session/user-session';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatMoney, formatTotal } from '../../../shared/util/money';

interface GoalDetails {
  /**
   * The goal as it was on entry. The page falls back to it when the service finds none with this
   * id, for instance after it was removed there.
   */
  goal: GoalRecord;
  goalId: string;
  /** Suggestions for a goal about the score. */
  alerts: ImprovementAlertRecord[];
  /**
   * Open credit cards from the report. Empty for goals that get no suggestions, and when the
   * suggestions couldn't be loaded.
   */
  cards: TradelineRecord[];
}

export class GoalDetailsPageResolver extends RouteGuard<GoalDetails> {
  override readonly access = 'enhanced';
  private readonly _service = inject(TransactionsService);

  async onEnter({ params }: Address): Promise<GoalDetails> {
    const goalId = String(params['id']);
    // The requests run side by side, but all must finish before `FindGoal` looks for the goal
    // among those just loaded. If one of them rejects, the page isn't entered with partial data.
    await Promise.all([
      this._service.LoadGoals(false, true),
      // The rows need names and icons from the service.
      this._service.LoadAccounts(),
      this._service.LoadCategories(),
    ]);
    // An id that matches no goal leads to the list. The lines below use `goal` as a record, so
    // they count on `redirectTo` not returning.
    const goal = this._service.FindGoal(goalId) ?? redirectTo('goals');
    // A score goal that is done, or a goal with another reason, gets empty lists and causes no
    // further requests.
    const wants_score = goal.goalReason === 'increase-credit' && !isDone(goal);
    return { goal, goalId, ...(wants_score ? await suggestions() : { alerts: [], cards: [] }) };
  }
}

/** The page also works without suggestions. */
async function suggestions(): Promise<Pick<GoalDetails, 'alerts' | 'cards'>> {
  try {
    // The two belong together: if one request fails, the result of the other is dropped as well.
    const [{ creditImprovementAlerts: alerts }, report] = await Promise.all([EventsFetch(), TuReportFetch()]);
    return { alerts, cards: report.accounts.tradelines.opened['credit-card'] ?? [] };
  } catch (failure) {
    // Only failed requests are tolerated. Other errors, such as a TypeError from a report in an
    // unexpected shape, are thrown on.
    if (!(failure instanceof HttpFailure)) throw failure;
    return { alerts: [], cards: [] };
  }
}

/**
 * Labels for goals that don't collect savings. `label` uses "Saved so far" for a reason that isn't
 * listed here.
 */
const leading = { 'increase-credit': 'Your credit score', 'pay-debt': 'Paid off so far' };

/** A goal with its progress and transactions. */
@Component({
  selector: 'goal-details-page',
  imports: [GoalTransfers, HelpfulTools, HistoryChartComp, pageParts, QMImprove, TransactionItemComp],
  templateUrl: 'goal-details-page.html',
  styleUrl: 'goal-details-page.scss',
})
export class GoalDetailsPage extends VelmoraPage<GoalDetails> {
  private readonly _page = inject(CurrentPage);
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();
  protected readonly more = more;
  protected readonly maxTransactions = 2;
  protected readonly may_edit = mayEdit();
  /** The id of a transaction that the page opens at first. */
  protected readonly opened: unknown = inject(ActivatedRoute).snapshot.queryParams['transfer'];

  /** The service's current version of the goal, so that the page follows all changes. */
  protected readonly goal = computed(() => this._service.FindGoal(this.data().goalId) ?? this.data().goal);
  protected readonly is_savings = computed(() => isSavings(this.goal().goalReason));
  protected readonly is_score = computed(() => this.goal().goalReason === 'increase-credit');
  protected readonly done = computed(() => isDone(this.goal()));
  protected readonly label = computed(() => leading[this.goal().goalReason as keyof typeof leading] ?? 'Saved so far');
  protected readonly amount = computed(() => progressOf(this.goal()).amount);
  protected readonly target = computed(() => amountText(this.goal()));
  /** What belongs below the progress: this month's savings, or the date. */
  protected readonly until = computed(() => monthText(this.goal()) || dueText(this.goal()));
  protected readonly account = computed(() => this._service.GetAccountName(this.goal().accountId));
  /** Whether the account with the savings was deleted, or all accounts with the debts. */
  protected readonly has_lost_account = computed(() => {
    // A savings goal has lost its account when it has no `accountId`. Otherwise only an empty list
    // of tradelines counts, and only until the goal is done: a goal without any list compares
    // undefined with 0, which is false.
    const { accountId, tradelineLogicalIds } = this.goal();
    return this.is_savings() ? !accountId : !this.done() && tradelineLogicalIds?.length === 0;
  });
  /**
   * Both zero and an absent amount give an empty text, not a formatted zero.
   */
  protected readonly missing = computed(() => {
    const { missing } = this.goal();
    return missing ? formatMoney(cents(missing)) : '';
  });

  protected readonly last_updated_content = computed(() => {
    const { goalReason, currentDebt, historyFormatted } = this.goal();
    // The last entry is taken as the newest, so the history must be in ascending order. Without
    // entries there is no date to name, and the result is null.
    const newest = historyFormatted.at(-1);
    if (!newest) return null;
    // This text is built for every goal before one is chosen, so a goal without a debt needs the
    // 0.
    const owed = `You owe ${formatTotal(cents(currentDebt ?? 0))}`;
    const what = { 'pay-debt': owed, 'increase-credit': 'Your score' }[goalReason] ?? 'Balance';
    return `${what} as of ${DateToText(newest.date, { shortM: true })}`;
  });

  protected readonly showMoreTransactions = signal(false);
  /**
   * With five transactions, this gives the first two, and all five once `showMoreTransactions` is
   * set. The order is the one in the record.
   */
  protected readonly recent = computed(() => {
    const { transactions } = this.goal();
    return this.showMoreTransactions() ? transactions : transactions.slice(0, this.maxTransactions);
  });
  /**
   * Turns false by itself when the whole list is shown, and is false from the start for two
   * transactions or fewer.
   */
  protected readonly has_more = computed(() => this.recent().length < this.goal().transactions.length);

  /**
   * Savings goals and other goals are deleted through different actions, which also name the id
   * differently: `goalId` or `id`. The kind is read when the request is sent. `once` has to be
   * passed on to the request, since it comes from `change` for this call.
   */
  private readonly _deletion = change({
    send: (id: string, once): Promise<object> =>
      this.is_savings()
        ? API.fetchV3({ method: 'POST', action: 'budget/delete-savings-goal', data: { goalId: id }, ...once })
        : API.fetchV3({ method: 'POST', action: 'user/RemoveGoal', data: { id }, ...once }),
    says: () => [`“${this.goal().name}”`, 'was deleted'],
  });

  protected SeeAllTransctions(): void {
    this.showMoreTransactions.set(true);
  }

  /** The amount may have changed, or the transaction may not belong to the goal anymore. */
  protected async onTransactionEdit({ is_update }: TransactionRowEvent): Promise<void> {
    if (is_update) await this.DataRetry();
  }

  /** A higher score needs suggestions again. */
  protected async EditGoal(): Promise<void> {
    const id = await openGoal(this._dialog, { goal: this.goal(), mode: 'update', title: 'Edit Goal' });
    // Compared with null and not just tested for truth, so that an id of 0 would still count as
    // saved.
    if (id !== null) await this.DataRetry();
  }

  protected async DeleteGoal(): Promise<void> {
    // The dialog is imported on demand, when a deletion is first asked for.
    const { DeleteConfirmOv } = await import('../../../shared/overlay/delete-confirm-ov');
    const confirmed = await this._dialog.Ask(
      DeleteConfirmOv,
      {
        title: 'Are you sure you want to delete this goal?',
        deleteBtnText: 'Delete it',
        keepBtnText: 'Keep it',
        deleteBtnClass: 'red',
        keepBtnClass: 'blue',
        deleteBtnOrder: 1,
      },
      { withclose: false, classes: 'delete-confirm-modal' },
    );
    if (!confirmed) return;
    // The page is left only if the deletion reports success. Otherwise the member stays on the
    // goal. The id comes from the loaded data, so it doesn't depend on the service still having
    // the goal.
    if (await this._deletion.run(this.data().goalId)) this._page.BackTo('/goals');
  }
}

export const RoutePageModule = pageRoutes(GoalDetailsPage, GoalDetailsPageResolver);
