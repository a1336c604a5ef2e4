/*
 * Shows the budget of a single month and runs the dialogs that change it. The guard's result
 * arrives as data(); month is a writable copy of its month, and the rows, texts and flags on the
 * page are computed from that copy. Handlers load their dialog on demand and call DataRetry once
 * it reports a change, while amounts, orders and preferences are written through the shared
 * BudgetChanges. Two states steer what is visible: setup replaces null while questions are being
 * asked, and _is_new keeps categories without amounts on the screen until the member moves to
 * another month or budget type.
 */
import { Location } from '@angular/common';
import { afterNextRender, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import more from '@phosphor-icons/core/regular/dots-three-vertical.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import type { BudgetCategoryRow, BudgetingMode, BudgetMonthData } from '../../../../contract/budget.ts';
import { PageSyncing } from '../../../shared/accounts/syncing/page-syncing';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { chooseGoal, openGoal } from '../../../shared/goals/open-goal';
import { explain } from '../../../shared/overlay/explain';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { PlanOffer } from '../../../shared/premium/plan-offer';
import { hasCreditReport, isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { counted } from '../../../shared/util/numbers';
import { isMobile767 } from '../../../shared/util/platform';
import { BudgetChanges } from './budget-changes';
import { BudgetRow } from './budget-row';
import {
  dateForNew,
  guide,
  hiddenLast,
  isShown,
  leftoverText,
  modeNames,
  modeOptions,
  toggledRemain,
  waterfall,
} from './budget-rules';
import { BudgetSummary } from './budget-summary';
import { type Budget, BudgetingGuard } from './budgeting-guard';
import { MonthCard } from './month-card';
import { BudgetSetup } from './setup/budget-setup';
import { setupIn } from './setup/questions';

const tutorial = [
  'A budget says what you plan to earn and spend in a month. What you really spend is counted against it.',
  'Tap a budgeted amount to change it.',
  'Tap a category to see what you spent there.',
  '“Auto-calculate” in the menu suggests amounts that follow your usual spending. “Budget type” makes your budget simpler or more detailed.',
];

/**
 * Amounts are left out on purpose: a month that is loaded again after an edit still counts as the
 * same view, and _is_new relies on that.
 */
const isSameView = (a: BudgetMonthData, b: BudgetMonthData): boolean =>
  a.current_year_month === b.current_year_month && a.budgetingMode === b.budgetingMode;

/** The member's budget for one month at a time. */
@Component({
  selector: 'budgeting-page',
  imports: [BudgetRow, BudgetSetup, BudgetSummary, MonthCard, pageParts, PageSyncing, PlanOffer],
  providers: [BudgetChanges],
  templateUrl: 'budgeting-page.html',
  styleUrl: 'budgeting-page.scss',
})
export class BudgetingPage extends VelmoraPage<Budget> {
  protected readonly right = right;
  protected readonly plus = plus;
  protected readonly more = more;
  protected readonly modeNames = modeNames;

  /**
   * Provided by this component, so the page and the components in its template work with one
   * instance that lives as long as the page.
   */
  protected readonly changes = inject(BudgetChanges);
  private readonly _location = inject(Location);
  private readonly _dialog = dialogHost();

  /** The question that the setup begins with; null outside the setup. */
  protected readonly setup = signal(setupIn(inject(ActivatedRoute).snapshot.queryParams));
  /**
   * Writable, so that ToggleRemain can show a choice before it is stored. The next change of
   * data() replaces whatever was set here.
   */
  protected readonly month = linkedSignal(() => this.data().month);
  protected readonly may_edit = mayEdit();
  /** Members with a light account were never asked what they earn and spend. Without transactions, a draft is empty. */
  protected readonly can_draft = computed(() => hasCreditReport() || this.month().basis !== 'entered');
  protected readonly is_by_bucket = computed(() => this.month().budgetingMode === 'BY_BUCKET');
  /**
   * Empty for past and upcoming months and for members without a budget.
   */
  protected readonly leftover = computed(() => {
    const { active_month_type, is_budget_user, leftover } = this.month();
    return is_budget_user && active_month_type === 'current' ? leftoverText(leftover) : '';
  });
  /** True for a past month that used another way of budgeting. */
  protected readonly other_mode = computed(() => {
    const { active_month_type, originalBudgetingMode, currentBudgetingMode } = this.month();
    return active_month_type === 'previous' && originalBudgetingMode !== currentBudgetingMode;
  });

  protected readonly income = computed(() => this.month().categories.filter((row) => row.isIncomeCategory));
  protected readonly spending = computed(() => this.month().categories.filter((row) => !row.isIncomeCategory));
  /**
   * Goals don't count, and an amount of zero is treated like a missing one. Rows of 0, null and a
   * goal of 50 make an empty budget; a single category with 20 ends that. Without spending rows
   * the result is true as well, because every() holds for an empty list. Simple budgets are
   * excluded, since their rows have no amounts of their own.
   */
  private readonly _is_empty = computed(() => {
    const { is_budget_user, active_month_type, budgetingMode } = this.month();
    const can_begin = is_budget_user && active_month_type !== 'previous' && budgetingMode !== 'BY_SIMPLE';
    return can_begin && this.spending().every(({ isGoal, amount }) => isGoal || !amount);
  });
  /** A budget without amounts begins with all categories. They stay while the member fills it in. */
  private readonly _is_new = linkedSignal<BudgetMonthData, boolean>({
    source: this.month,
    // The old value carries over only within the same view. Say a budget starts empty and the
    // member enters 200 for one category: _is_empty turns false, but the value before was true and
    // the month and type are the same, so it stays true. In another month, only _is_empty decides.
    // A value written with set() is carried over in the same way.
    computation: (month, before) => this._is_empty() || (!!before?.value && isSameView(before.source, month)),
  });
  protected readonly isShowingAllCatgories = signal(false);
  /**
   * The first match wins. A new budget lists all spending except hidden rows that isShown rejects,
   * whatever the toggle says. Otherwise only the rows that pass isShown appear, until the member
   * asks for all of them. Buckets then keep their order, while in other views the hidden rows move
   * to the end.
   */
  protected readonly rows = computed(() => {
    if (this._is_new()) return this.spending().filter((row) => !row.isHidden || isShown(row));
    if (!this.isShowingAllCatgories()) return this.spending().filter(isShown);
    return this.is_by_bucket() ? this.spending() : hiddenLast(this.spending());
  });
  /**
   * False for a new budget, because its list doesn't depend on the toggle.
   */
  protected readonly has_hidden = computed(() => !this._is_new() && !this.spending().every(isShown));
  /**
   * Stays empty when there are no transfers, rather than counting zero.
   */
  protected readonly transfers = computed(() => {
    const { length } = this.month().transfer_transactions;
    return length ? counted(length, 'Transfer') : '';
  });
  /** Members on the free plan enter transactions manually. They are told that a paid plan can sync them. */
  protected readonly lacks_syncing = computed(() => isOnOwnAccount() && onFreePlan());

  /** The income that is left after each row, in the order on the screen. */
  protected readonly remainingIncomes = computed(() => {
    // A simple budget qualifies only once its month is over.
    const { showRemainingIncomeWaterFall, active_month_type, budgetingMode } = this.month();
    const is_over = active_month_type === 'previous';
    // The rows of a simple budget have no amounts of their own.
    const shown = showRemainingIncomeWaterFall && (is_over || budgetingMode !== 'BY_SIMPLE');
    // An empty list goes in when nothing should be shown, so callers needn't check the setting
    // again. Reading rows() here ties the result to the visible rows: it is worked out again when
    // the member shows all categories.
    return waterfall(shown ? [...this.income(), ...this.rows()] : [], is_over);
  });

  constructor() {
    super();
    // inject() works only while the page is being constructed, so the parameters are read here and
    // not in the callback below.
    const { utm_video } = inject(ActivatedRoute).snapshot.queryParams;
    // Waits for the first rendering, so that the dialog opens over a finished page. It runs once
    // for each time the page is created.
    afterNextRender(() => {
      // Members without a budget are told on the page what it is for.
      if (utm_video === 'true' && this.month().is_budget_user)
        void explain(this._dialog, 'How your budget works', tutorial);
    });
  }

  protected OpenSettings(): void {
    navigateTo('/budget/settings');
  }

  protected ToggleShowAllCategories(): void {
    this.isShowingAllCatgories.update((all) => !all);
  }

  /** Opens the details of a line by its key, or of "transfers". */
  protected async OpenDrawer(line: string): Promise<void> {
    const { BudgetDrawer } = await import('./budget-drawer');
    // The drawer gets the signal itself and not its current value, so it follows the month when
    // that is loaded again. Whether it fills the screen is decided once, at opening.
    this._dialog.Open(BudgetDrawer, { month: this.month, line }, { fullscreen: isMobile767() });
  }

  protected async OpenSummary(): Promise<void> {
    const { MonthSummaryOv } = await import('./month-summary-ov');
    this._dialog.Open(MonthSummaryOv, { month: this.month, first_name: this.data().first_name });
  }

  protected async OpenTransactionAdd(): Promise<void> {
    const { CreateTransactionOv } = await import('../../../shared/transactions/create/create-transaction-ov');
    const data = { date: dateForNew(this.month()) };
    // Leaving the dialog without a result skips the reload.
    if (await this._dialog.Ask(CreateTransactionOv, data, { withclose: false })) await this.DataRetry();
  }

  protected async AddCategory(): Promise<void> {
    const { NewCategoryOv } = await import('./new-category-ov');
    const { current_year_month: yearMonth, budgetingMode } = this.month();
    // A simple budget has no amounts for single rows, so the dialog doesn't ask for one there.
    const added = await this._dialog.Ask(NewCategoryOv, {
      yearMonth,
      with_amount: budgetingMode !== 'BY_SIMPLE',
      is_bucket: this.is_by_bucket(),
    });
    if (!added) return;
    // The new category has no amount yet and would be hidden otherwise.
    this.isShowingAllCatgories.set(true);
    // Comes after the switch above, so the list already includes rows without an amount when the
    // new one arrives.
    await this.DataRetry();
  }

  protected async AddAccount(): Promise<void> {
    const { AddAccountOverlay } = await import('../../../shared/accounts/add-account/add-account-overlay');
    const data = { account_add: true, show_manual_acc: true };
    if (!(await this._dialog.Ask(AddAccountOverlay, data, { classes: 'account-add-modal' }))) return;
    await this.DataRetry();
  }

  protected async AddGoal(): Promise<void> {
    // Two dialogs in a row: the first picks the kind of goal, the second fills it in. Leaving
    // either one ends here without a reload.
    const choice = await chooseGoal(this._dialog);
    if (!choice) return;
    const id = await openGoal(this._dialog, { type: choice.slug, title: choice.title });
    if (id !== null) await this.DataRetry();
  }

  /**
   * The view is switched through the address, where the guard finds both month and mode. For the
   * current type the mode is left out, and the guard then sends none.
   */
  protected changeViewWithBudgetingMode(view: 'original' | 'current'): void {
    const { current_year_month, originalBudgetingMode } = this.month();
    const mode = view === 'original' ? `&mode=${originalBudgetingMode}` : '';
    navigateTo(`/budget?month=${current_year_month}${mode}`, { method: 'replace' });
  }

  /**
   * Creates a budget with suggested amounts. Afterwards, the member either answers some questions or just sees an
   * introduction.
   */
  protected async BeginBudget(with_questions = false): Promise<void> {
    // Set before the request, so the questions appear while the suggested amounts are still being
    // made.
    if (with_questions) this.setup.set('categories');
    // With questions, the rest is left to FinishSetup, which calls _ShowAllAtFirst when the member
    // is done. A failed request also stops here, so the introduction never describes amounts that
    // weren't created.
    if (!(await this.changes.Regenerate()) || with_questions) return;
    this._ShowAllAtFirst();
    const { BudgetIntroOv } = await import('./budget-intro-ov');
    const answer = await this._dialog.Ask(BudgetIntroOv, { basis: this.month().basis }, { withclose: false });
    if (answer?.type === 'budget-type') await this.OpenSettingPopup();
  }

  protected async OpenSettingPopup(): Promise<void> {
    const { SettingsPopup } = await import('../../../shared/overlay/settings-popup');
    // This is the member's preference. It can differ from the type that a past month is shown in,
    // so budgetingMode would preselect the wrong option.
    const { currentBudgetingMode } = this.month();
    const saved = await this._dialog.Ask(SettingsPopup<BudgetingMode>, {
      title: 'Budget type',
      text: 'Budget how you want to by selecting your preferred type of budgeting.',
      guide,
      options: modeOptions,
      chosen: currentBudgetingMode,
      Save: (budgetingMode) => this.changes.SavePreference({ budgetingMode }),
    });
    // Choosing the same type again changes nothing on the page, so it isn't loaded again.
    if (saved && saved !== currentBudgetingMode) await this.DataRetry();
  }

  /** Unless full months are known, a draft can lack categories that the member needs. */
  private _ShowAllAtFirst(): void {
    const { basis, budgetingMode } = this.month();
    // Setting the flag is enough to keep it: the computation of _is_new carries it over while
    // month and type stay the same.
    if (basis !== 'months' && budgetingMode !== 'BY_SIMPLE') this._is_new.set(true);
  }

  protected FinishSetup(): void {
    this.setup.set(null);
    // Without a navigation, the page and its data stay in place. The parameters that started the
    // setup leave the address, so a reload doesn't begin it again. The history state is handed
    // back because replaceState would otherwise drop it.
    this._ShowAllAtFirst();
    this._location.replaceState('/budget', '', history.state);
  }

  /** Switches between the amounts that are left and those that are spent. The service stores the choice. */
  protected async ToggleRemain(): Promise<void> {
    const shown = toggledRemain(this.month());
    // The page changes before the request is sent, so the member sees the result at once.
    this.month.update((month) => ({ ...month, ...shown }));
    // The stored settings say what is hidden, the month says what is shown, hence the negation:
    // incomeShowRemain true is saved as hideRemainIncome false.
    const saved = await this.changes.SavePreference({
      hideRemainIncome: !shown.incomeShowRemain,
      hideRemainRest: !shown.restShowRemain,
    });
    // Goes back to the month as it was last loaded, which undoes the switch above.
    if (!saved) this.month.set(this.data().month);
  }

  protected async OpenOrder(): Promise<void> {
    const { BudgetOrderOv } = await import('./budget-order-ov');
    const ids = (rows: BudgetCategoryRow[]): number[] => rows.map(({ userCategoryId }) => userCategoryId);
    // Hidden rows can't be sorted in the dialog. They are added again when the order is saved.
    const shown = computed(() => this.spending().filter(({ isHidden }) => !isHidden));
    let changed = false;
    await this._dialog.Ask(BudgetOrderOv, {
      rows: computed(() => shown().map((row) => ({ id: row.userCategoryId, name: row.userCategoryName }))),
      SaveOrder: (order) => {
        // Set before the outcome is known, so a failed attempt also leads to AfterOrders.
        changed = true;
        const hidden = this.spending().filter(({ isHidden }) => isHidden);
        // Income always comes first.
        return this.changes.SaveOrder([...ids(this.income()), ...order, ...ids(hidden)], this.is_by_bucket());
      },
    });
    // Runs once after the dialog has closed, however many orders were saved in it.
    if (changed) await this.changes.AfterOrders();
  }

  protected async OpenBudgetResetConfirmPopup(type: 'AUTO_CALCULATE' = 'AUTO_CALCULATE'): Promise<void> {
    const { DeleteConfirmOv } = await import('../../../shared/overlay/delete-confirm-ov');
    const confirmed = await this._dialog.Ask(DeleteConfirmOv, {
      title: 'Budget Reset',
      content:
        'Are you sure you want to reset your budget? This will clear all budgeted amounts for the current and upcoming months.',
      deleteBtnText: 'Reset',
      deleteBtnClass: 'red',
      deleteBtnOrder: 1,
      keepBtnText: 'Cancel',
      keepBtnClass: 'grey-dark',
    });
    // Regenerate replaces amounts that the member may have typed in, so nothing is sent without a
    // confirmation.
    if (confirmed) await this.changes.Regenerate(type);
  }

  protected async OpenBudgetCalculatePopup(): Promise<void> {
    const { BudgetCalculatePopup } = await import('./budget-calculate-popup');
    const change = await this._dialog.Ask(BudgetCalculatePopup, {}, { withclose: false });
    // The order of the checks matters: Regenerate is called only if the member asked for it, and a
    // failure leaves _is_new as it was.
    if (change?.type !== 'regenerate' || !(await this.changes.Regenerate())) return;
    // The budget is filled in now, so categories without an amount can be hidden.
    this._is_new.set(this._is_empty());
  }
}

/**
 * Ties the page to its guard: the Budget that onEnter returns is the type that the page reads
 * through data().
 */
export const RoutePageModule = pageRoutes(BudgetingPage, BudgetingGuard);
