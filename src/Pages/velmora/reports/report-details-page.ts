/*
 * Shows one report and keeps its figures in step with its filter. The guard finds the report and
 * the filter to start with, TriggerRunReport takes each filter to run, and FetchReport stores the
 * answer together with the filter it was made for. The table, chart and period are computed from
 * that stored pair, so old figures are never described by a new filter. Cells open drawers and
 * dialogs, which renew the report through a silent FetchReport.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import download from '@phosphor-icons/core/regular/download-simple.svg';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import { endOfMonth, isDay, startOfMonth } from '../../../../contract/days.ts';
import type { ReportData, ReportSlug } from '../../../../contract/reports.ts';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { UpdatesPaused } from '../../../shared/accounts/syncing/updates-paused';
import { API, HttpFailure } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { events } from '../../../shared/core/events';
import { navigateTo } from '../../../shared/core/navigate';
import { accepted } from '../../../shared/data/data-module';
import { saveFile } from '../../../shared/data/save-file';
import { HistoryChartComp } from '../../../shared/display/history-chart/history-chart';
import { chooseGoal, openGoal } from '../../../shared/goals/open-goal';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { ngModalPopup } from '../../../shared/overlay/modal-popup';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn, hasSession, mayEdit } from '../../../shared/session/user-session';
import { TransactionsLanding } from '../../../shared/transactions/landing/transactions-landing';
import { csvFile } from '../../../shared/util/csv';
import { DateToText } from '../../../shared/util/dates';
import { addDollars, cents, formatMoney } from '../../../shared/util/money';
import { counted } from '../../../shared/util/numbers';
import { toggleItem } from '../../../shared/util/objects';
import { isNativeApp } from '../../../shared/util/platform';
import {
  ClearReportFilter,
  defaultReportFilter,
  FetchReportData,
  GetReportsPayload,
  GetSavedReportFilter,
  PeriodOptions,
  type ReportFilter,
  ReportTypes,
  SaveReportFilter,
} from './_reports_utils';
import { type FilterItem, ReportFilterComp } from './report-filter';
import { type ReportRow, sheetOf, type TableCell, tableOf, textAt, type TransferCell } from './report-table';

interface ReportDetails {
  page_name: string;
  page_slug: ReportSlug;
  initialFilterValue: ReportFilter;
  /**
   * Taken from the query of the address. The page acts only on the value 'table'.
   */
  scroll_to?: unknown;
}

export class DataGuard extends RouteGuard<ReportDetails> {
  /** Unknown reports are redirected to the list, even for visitors who aren't signed in. */
  override readonly access = 'any';
  private readonly _service = inject(TransactionsService);

  async onEnter({ url, params, query }: Address): Promise<ReportDetails> {
    // redirectTo runs only for an unknown slug and must not return, as the code below uses `type`
    // as a report.
    const type = ReportTypes.find((report) => report.url === params['slug']) ?? redirectTo('reports');
    if (!hasSession()) {
      events.emit('$api:invalid-session', url);
      // This promise never settles, so the page isn't entered without a session, and nothing is
      // loaded. The event has passed on the address that was asked for.
      return new Promise<never>(() => undefined);
    }
    // The filters need the names of labels, and the transactions need those of accounts and categories.
    await Promise.all([this._service.LoadLabels(), this._service.LoadAccounts(), this._service.LoadCategories()]);
    // The labels have to be loaded by now. GetSavedReportFilter turns saved ids into present names
    // and would drop those it can't find.
    const { from, to } = query;
    // Days written as "YYYY-MM-DD" sort like dates, so `<=` can compare the texts. A linked range
    // wins over the saved filter, and an incomplete or reversed one is ignored.
    const linked = isDay(from) && isDay(to) && from <= to;
    return {
      page_name: type.title,
      page_slug: type.url,
      initialFilterValue: linked
        ? { ...defaultReportFilter, period: 'CUSTOM_PERIOD', startDate: from, endDate: to }
        : (GetSavedReportFilter(type.url, this._service.GetLabels()) ?? defaultReportFilter),
      scroll_to: query['scroll_to'],
    };
  }
}

/**
 * The filters that each report offers. The Record type demands an entry for every slug, so a new
 * report can't be forgotten here.
 */
const filters: Record<ReportSlug, Partial<Record<FilterItem, boolean>>> = {
  'income-expenses': { period: true, display_columns: true, labels: true },
  'spending-label': { period: true, display_columns: true, labels: true },
  budget: { period: true, display_columns: true, budgeting_mode: true },
  'average-expenses': { period: true, display_columns: true, labels: true },
  'spending-merchant': { period: true, display_columns: true, labels: true, merchant_name: true },
};

/**
 * True for 2026-09-01 to 2026-11-30, but false for 2026-09-02 to 2026-11-30.
 */
const isWholeMonths = (from: string, to: string): boolean => from === startOfMonth(from) && to === endOfMonth(to);

/** A report with filters, a chart, and a table. The figures in the table open their transactions. */
@Component({
  selector: 'report-details-page',
  imports: [
    HistoryChartComp,
    ngModalPopup,
    NgTemplateOutlet,
    pageParts,
    ReportFilterComp,
    TransactionsLanding,
    UpdatesPaused,
  ],
  templateUrl: 'report-details-page.html',
  styleUrl: 'report-details-page.scss',
})
export class ReportDetailsPage extends VelmoraPage<ReportDetails> {
  private readonly _service = inject(TransactionsService);
  private readonly _toast = inject(Toast);
  private readonly _dialog = dialogHost();
  private readonly _switcher = viewChild.required(ngModalPopup);
  protected readonly down = down;
  protected readonly download = download;
  protected readonly can_download = !isNativeApp();
  protected readonly may_edit = mayEdit();

  /**
   * The filter that was asked for last. The one in `_answer` belongs to the figures on screen, and
   * the two differ while a new filter is loading or after it failed.
   */
  private readonly _filterValue = signal<ReportFilter | null>(null);
  private readonly _answer = signal<{ data: ReportData; filter: ReportFilter } | null>(null);
  /** Counts the requests, so that an answer to an older filter is ignored. */
  private _run = 0;
  private _scrolled = false;

  /**
   * True from the start, because the first request waits for a filter from TriggerRunReport.
   */
  protected readonly report_loading = signal(true);
  protected readonly report_failed = signal('');
  protected readonly subOpens = signal<ReadonlySet<string>>(new Set());
  protected readonly active_chart_action = signal('');

  protected readonly visible_filter_items = computed(() => filters[this.data().page_slug]);
  protected readonly table = computed(() => {
    const answer = this._answer();
    return answer && tableOf(this.data().page_slug, answer.data, answer.filter.display_column);
  });
  /**
   * False while there is no table, since an undefined length isn't 0.
   */
  protected readonly no_data = computed(() => this.table()?.tableRows.length === 0);
  protected readonly chart = computed(() => {
    const series = this.table()?.chart_action_list ?? [];
    // Falls back to the first series if none was chosen yet or the chosen one is missing from a
    // new answer.
    return series.find(({ slug }) => slug === this.active_chart_action()) ?? series[0];
  });
  /** The period of the report. It is based on the months in the answer, because there may be fewer than requested. */
  protected readonly period = computed(() => {
    const { data, filter } = this._answer() ?? {};
    const count = data?.months.length ?? 0;
    // This covers the present month and the year to date, which keep the titles of their options.
    if (filter && !filter.period.startsWith('LAST_') && filter.period !== 'CUSTOM_PERIOD')
      return PeriodOptions.find(({ slug }) => slug === filter.period)?.title ?? '';
    // Dates count only for a custom period. Otherwise both are undefined and the next check fails.
    const { startDate, endDate } = (filter?.period === 'CUSTOM_PERIOD' && filter) || {};
    // Budgets are monthly, so their report always has whole months.
    if (startDate && endDate && !isWholeMonths(startDate, endDate) && this.data().page_slug !== 'budget')
      return [startDate, endDate].map((day) => DateToText(day, { shortM: true })).join(' to ');
    if (filter?.period === 'LAST_MONTH' || filter?.period === 'LAST_YEAR' || filter?.period === 'CUSTOM_PERIOD') {
      // The months come newest first, so the text turns them around. If there is just one, its
      // label stands alone.
      const [newest, oldest] = [data?.months[0]?.label, data?.months.at(-1)?.label];
      return newest === oldest ? (newest ?? '') : `${oldest} to ${newest}`;
    }
    // If six months were asked for and the answer has four, the count is 4. Before the first
    // answer it is 0.
    return `Last ${counted(count, 'Month')}`;
  });

  /** What the average is based on, such as "The average of Sep 2026 to Nov 2026." */
  protected readonly averaged = computed(() => {
    const { from, to, once = 0 } = this._answer()?.data.averaged ?? { from: '', to: '' };
    const without = once ? `, without one-time payments of ${formatMoney(cents(once))}` : '';
    const days = [from, to].map((day) => DateToText(day, { shortM: true }));
    const months = [from, to].map((day) => DateToText(day, { shortM: true, noDate: true }));
    // Whole months are named without days. The Set drops a repeated name, so 2026-09-01 to
    // 2026-09-30 gives one month and not the same month twice.
    return isDay(from) && isWholeMonths(from, to)
      ? `The average of ${[...new Set(months)].join(' to ')}${without}.`
      : `Without a full month, the average is based on ${[...new Set(days)].join(' to ')}${without}.`;
  });
  /** Whether a purchase with several labels is in several rows. */
  protected readonly is_overlapping = computed(() => {
    const { expenses = [], totals } = this._answer()?.data ?? {};
    // A purchase of 40 with two labels counts in both rows, so they add up to 80 against a total
    // of 40. That difference is what shows the overlap.
    const sum = addDollars(...expenses.map(({ total }) => total.amount));
    return this.data().page_slug === 'spending-label' && sum !== totals?.expenses.total.amount;
  });
  protected readonly has_transactions = computed(() => getSignOn()?.has_transactions);
  protected readonly expenses_address = '/quillmark/spending/expenses';
  protected readonly month_tip =
    'The months of this period, up to today. It begins with the first month in which you have transactions.';
  protected readonly budget_type_tip =
    'The type that your budget had in that month. The filter "Budget" only changes how the report shows it.';

  constructor() {
    super();
    // A renewal of the page loads the figures silently. takeUntilDestroyed ends the subscription
    // with the page, and without an argument it has to be called in an injection context such as
    // this constructor.
    inject(CurrentPage)
      .renewed.pipe(takeUntilDestroyed())
      .subscribe(() => void this.FetchReport(true));
  }

  protected TriggerRunReport(filter: ReportFilter): void {
    // Has to come first, because FetchReport reads the filter from this signal.
    this._filterValue.set(filter);
    void this.FetchReport();
  }

  /**
   * Loads the report. With `silent`, the old figures stay visible until the new ones arrive, and also if loading fails.
   */
  protected async FetchReport(silent = false): Promise<{ success: boolean }> {
    // Read once, so that the answer is stored with the filter it was requested for, even if
    // another is chosen in the meantime.
    const filter = this._filterValue();
    if (!filter) return { success: false };
    const { page_slug } = this.data();
    // If a second call starts while the first is waiting, the first finds 2 in `_run` instead of
    // its own 1 and leaves the state alone.
    const run = (this._run += 1);
    if (!silent) this.report_loading.set(true);
    this.report_failed.set('');
    try {
      const data = await FetchReportData(GetReportsPayload(page_slug, filter));
      if (run !== this._run) return { success: false };
      this._answer.set({ data, filter });
      // A filter is kept only after it has brought an answer.
      SaveReportFilter(page_slug, filter, this._service.GetLabels());
      this._ScrollToTable();
      return { success: true };
    } catch (failure) {
      // Other errors are passed on, but the `finally` block still ends the loading state.
      if (!(failure instanceof HttpFailure)) throw failure;
      if (run !== this._run) return { success: false };
      // With nothing saved, the guard starts the report with the default filter the next time,
      // unless a later request succeeds.
      ClearReportFilter(page_slug);
      if (!silent) this.report_failed.set('Oops, there was a problem retrieving data');
      return { success: false };
    } finally {
      // This applies to silent runs too. One of them may have overtaken a run that had set the
      // loading state and can no longer reset it.
      if (run === this._run) this.report_loading.set(false);
    }
  }

  protected toggleSub(id: string): void {
    // A signal compares by identity, so a change inside the present Set would go unnoticed.
    this.subOpens.update((open) => new Set(toggleItem([...open], id)));
  }

  protected OpenDrawer({ title }: ReportRow, { place }: TableCell): void {
    const filter = this._answer()?.filter;
    // Cells without a place have no transactions to open.
    if (!place || !filter) return;
    // Uses the filter of the answer and not the latest one, so that the transactions match the
    // figure that was clicked.
    const data = { ...GetReportsPayload(this.data().page_slug, filter), place };
    // A function, so that the drawer can read the new amount from the table after a renewal.
    const amount = (): string => textAt(this.table(), place);
    void this._OpenReportDrawer(title, place.month, amount, async () => {
      const answer = await API.fetchV3({ method: 'POST', action: 'reports/transactions', data, events: false });
      return accepted(answer).transactions;
    });
  }

  protected async EditBudget({ title }: ReportRow, { budgetEdit }: TableCell): Promise<void> {
    if (!budgetEdit) return;
    const { target, amount, month } = budgetEdit;
    const { BudgetEditOv } = await import('./budget-edit-ov');
    const subtitle = this._answer()?.data.months.find(({ date }) => date === month)?.label ?? '';
    // The request takes the month without its day: "2026-09-01" becomes "2026-09".
    const data = { title, subtitle, amount, target, yearMonth: month.slice(0, 7) };
    // Cancelling gives no true, and the report isn't loaded again.
    if (await this._dialog.Ask(BudgetEditOv, data)) await this.FetchReport(true);
  }

  protected async OpenGoalTypeOv(): Promise<void> {
    const choice = await chooseGoal(this._dialog);
    if (!choice) return;
    const id = await openGoal(this._dialog, { type: choice.slug, title: choice.title });
    // Null means that no goal came out of the dialog, so the figures are still right.
    if (id !== null) await this.FetchReport(true);
  }

  protected OpenTransfers(column: number): void {
    // Looked up at each call, so that after a renewal both the amount and the list come from the
    // new table.
    const cell = (): TransferCell | undefined => this.table()?.transfersRows[column];
    const month = this.table()?.tablePreHeaders[column];
    // The column is matched to a month by its heading. A heading that isn't a month gives
    // undefined, and the drawer then names the whole period.
    const date = this._answer()?.data.months.find(({ label }) => label === month)?.date;
    void this._OpenReportDrawer(
      'Transfers',
      date,
      () => cell()?.text ?? '',
      () => Promise.resolve(cell()?.transfers ?? []),
    );
  }

  private async _OpenReportDrawer(
    title: string,
    month: string | undefined,
    amount: () => string,
    load: () => Promise<TransactionRecord[]>,
  ): Promise<void> {
    const { ReportTransactionOv } = await import('./report-transaction-ov');
    const subtitle = this._answer()?.data.months.find(({ date }) => date === month)?.label ?? this.period();
    // Silent, so that the report keeps its figures while the drawer is open.
    const renew = (): Promise<unknown> => this.FetchReport(true);
    await this._dialog.Ask(ReportTransactionOv, { title, subtitle, amount, load, renew });
  }

  protected async OpenReportPageList(): Promise<void> {
    const switcher = this._switcher();
    // Opening the list a second time closes it.
    if (switcher.opened()) return switcher.CloseThisPopup();
    const { ReportPageListPopup } = await import('./report-page-list-popup');
    const { page_slug } = this.data();
    // Subscribed before the popup opens and ended at the first close, so that handlers don't pile
    // up and navigate more than once.
    const chosen = switcher.onClose.subscribe((slug) => {
      chosen.unsubscribe();
      // Closing without a choice gives no text, and the report on screen needs no navigation.
      if (typeof slug === 'string' && slug !== page_slug) navigateTo(`/reports/${slug}`);
    });
    switcher.Open(ReportPageListPopup, { active_page: page_slug }, { label: 'Reports' });
  }

  protected DownloadReports(): void {
    const table = this.table();
    if (!table) return;
    // Exports the table from the last answer, so a filter that is still loading isn't in the file.
    // The budget report is saved as budget.csv.
    saveFile(csvFile(sheetOf(table)), `${this.data().page_slug}.csv`, 'text/csv').catch(
      () => void this._toast.Show("The report couldn't be downloaded. Please try again."),
    );
  }

  /** Scrolls to the table once, if a link asked for it. */
  private _ScrollToTable(): void {
    if (this.data().scroll_to !== 'table' || this._scrolled) return;
    // Set before scrolling, so that later renewals don't move the page away from where the member
    // is reading.
    this._scrolled = true;
    // The answer was set just before, and the table isn't in the document until Angular has
    // rendered it. The timeout lets that happen first.
    setTimeout(() => document.getElementById('report-table')?.scrollIntoView({ block: 'start' }));
  }
}

export const RoutePageModule = pageRoutes(ReportDetailsPage, DataGuard);
