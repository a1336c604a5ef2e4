/*
 * Loads the spending figures for one period and lets the member switch periods, open an entry's
 * transactions and set the household size. The guard fetches the first data before the page
 * appears; later fetches go through GetData, which puts the result in _chosen. Computed values
 * read trimmer(), which prefers _chosen to the route's data, so a single set() updates them
 * together. chosen_month lives outside the class and carries the choice over to the guard's next
 * run.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import type { SpendingEntry, TrimmerData } from '../../../../contract/spending-trimmer.ts';
import { UpdatesPaused } from '../../../shared/accounts/syncing/updates-paused';
import { API, HttpFailure } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { onForget } from '../../../shared/core/forget';
import { navigateTo } from '../../../shared/core/navigate';
import { accepted } from '../../../shared/data/data-module';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { ngModalPopup } from '../../../shared/overlay/modal-popup';
import { CurrentPage } from '../../../shared/page/current-page';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn, mayEdit } from '../../../shared/session/user-session';
import { TransactionsLanding } from '../../../shared/transactions/landing/transactions-landing';
import { formatDay, today } from '../../../shared/util/dates';
import { formatTotal } from '../../../shared/util/money';
import { defaultReportFilter, SaveReportFilter } from '../reports/_reports_utils';
import { SpendingSlider } from './spending-slider';
import { SpendingTrimmerDatesPopup } from './spending-trimmer-dates-popup';

/**
 * Without a displayDate the server picks the period; the answer's own `period` tells which one it
 * is.
 */
const fetchData = async (displayDate?: string): Promise<TrimmerData> =>
  accepted(
    await API.fetchV3({ method: 'POST', action: 'spending-trimmer/data', data: { displayDate }, events: false }),
  );

/**
 * The month that the member has chosen. It is kept until they sign out, so that they find it again after the report.
 */
let chosen_month: string | undefined;
// A module variable outlives the page, so without this the next member to sign in could start with
// the month that the one before had chosen.
onForget(() => (chosen_month = undefined));

class SpendingTrimmerGuard extends RouteGuard<TrimmerData> {
  private readonly _service = inject(TransactionsService);

  /**
   * The three loads run at the same time, and if one fails, entering fails. Only the figures are
   * returned; the other two are awaited for their effect on the service.
   */
  async onEnter(): Promise<TrimmerData> {
    // The transactions behind a figure need the names of accounts and categories.
    const [data] = await Promise.all([
      fetchData(chosen_month),
      this._service.LoadAccounts(),
      this._service.LoadCategories(),
    ]);
    return data;
  }
}

const household_sizes = Array.from({ length: 8 }, (_, i) => ({
  value: i + 1,
  name: i ? `${i + 1} people` : 'Just me',
}));

/** Where the member could spend less: what has increased, what isn't necessary, and how much others spend. */
@Component({
  selector: 'spending-trimmer-page',
  imports: [ngModalPopup, pageParts, SpendingSlider, TransactionsLanding, UpdatesPaused],
  templateUrl: 'spending-trimmer-page.html',
  styleUrl: 'spending-trimmer-page.scss',
})
export class SpendingTrimmerPage extends VelmoraPage<TrimmerData> {
  private readonly _dialog = dialogHost();
  private readonly _popup = viewChild.required(ngModalPopup);

  protected readonly may_edit = mayEdit();
  private readonly _household = change({
    send: (size: number, once) =>
      API.fetchV3({ method: 'POST', action: 'spending-trimmer/household-size', data: { size }, ...once }),
    says: () => ['the size of your household', 'was saved'],
  });

  protected readonly down = down;
  protected readonly formatTotal = formatTotal;
  /** Whole dollars, in cents. */
  protected readonly rounded = (cents: number): number => Math.round(cents / 100) * 100;
  protected readonly formatDay = formatDay;
  protected readonly today = today;
  /** The data for a period that the member has chosen on this page. */
  private readonly _chosen = signal<TrimmerData | null>(null);
  protected readonly trimmer = computed(() => this._chosen() ?? this.data());
  protected readonly selected_period = computed(() => this.trimmer().period);
  protected readonly fetchingdata = signal(false);
  protected readonly had_fail = signal(false);
  /**
   * The displayDate of the latest request, which may still be loading or have failed. Undefined
   * until GetData is first called with a name.
   */
  private _wanted: string | undefined;

  protected readonly show_sync_screen = computed(() => !getSignOn()?.has_transactions);
  /** Whether nothing was entered for the period, or the plan no longer includes what the banks know about its end. */
  protected readonly is_incomplete = computed(() => {
    const last = getSignOn()?.last_synced;
    return !this.trimmer().current || (!!last && last < this.selected_period().currentEndDate);
  });
  /** A bar for each of the two periods. The larger one has the full length. */
  protected readonly totals = computed(() => {
    const { current, previous, period, hasPrevious } = this.trimmer();
    // The 1 avoids a division by zero when both totals are 0. With 30000 now and 40000 before, the
    // bars get 75 and 100 percent. A negative total counts by its size here but has a bar of 0:
    // -5000 and 2000 give 0 and 40.
    const most = Math.max(Math.abs(current), Math.abs(previous), 1);
    return [
      { name: period.currentDateWithOutCurrentYear, cents: current, now: true },
      ...(hasPrevious ? [{ name: period.previousDateWithOutCurrentYear, cents: previous, now: false }] : []),
    ].map((total) => ({ ...total, progress: (Math.max(total.cents, 0) / most) * 100 }));
  });
  protected readonly text_contents = computed(() => {
    const { previousDateWithOutCurrentYear, currentDateWithOutCurrentYear } = this.selected_period();
    return {
      largest_spending_increases: `One of the easiest ways to save money is to review your spending in major categories — especially those where you've spent more compared to ${previousDateWithOutCurrentYear}.`,
      largest_nice_to_have_expenses: `Cutting back on your largest nice-to-have expenses is an easy way to save money. Below are the merchants with the highest optional spending from ${currentDateWithOutCurrentYear}.`,
    };
  });

  constructor() {
    super();
    inject(CurrentPage)
      .renewed.pipe(takeUntilDestroyed())
      .subscribe(() => {
        // A chosen period hides the route's data, so it has to be fetched again here. This is
        // silent because the member didn't ask for it.
        if (this._chosen()) void this.GetData(this._wanted, true);
      });
  }

  protected OpenDatePopup(): void {
    if (this.fetchingdata()) return;
    const popup = this._popup();
    if (popup.opened()) return popup.CloseThisPopup();
    const { periods, period } = this.trimmer();
    // Subscribed before opening and dropped at the first close, so handlers don't pile up. A close
    // without a choice gives no string and changes nothing, and neither does picking the period
    // already shown.
    const chosen = popup.onClose.subscribe((name) => {
      chosen.unsubscribe();
      if (typeof name === 'string' && name !== period.displayDate) void this.GetData(name);
    });
    popup.Open(
      SpendingTrimmerDatesPopup,
      { selected_date: period.displayDate, spending_periods: periods },
      { label: 'Period' },
    );
  }

  /** With `silent`, the old figures stay visible until the new ones arrive. */
  protected async GetData(displayDate = this._wanted, silent = false): Promise<void> {
    // Set before the request starts, since the checks below compare with it to tell whether this
    // call is still for the latest choice.
    this._wanted = displayDate;
    this.had_fail.set(false);
    this.fetchingdata.set(!silent);
    try {
      const data = await fetchData(displayDate);
      // The member has chosen another month in the meantime.
      if (displayDate !== this._wanted) return;
      this._chosen.set(data);
      // Tomorrow, the month that isn't over has another name or another end.
      chosen_month = data.period.fullMonth ? data.period.displayDate : undefined;
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (displayDate === this._wanted) this.had_fail.set(true);
    } finally {
      // This runs even after the early return above. If March was requested and then April,
      // March's answer must not end the loading state that belongs to April.
      if (displayDate === this._wanted) this.fetchingdata.set(false);
    }
  }

  protected async OpenDrawer(item: SpendingEntry): Promise<void> {
    const { SpTrimmerDrawerOv } = await import('./sp-trimmer-drawer-ov');
    const period = this.selected_period();
    // Looks the entry up in the newest data whenever it is called, so the drawer follows a
    // refresh. The kind must match too, as entries of different kinds could share an id.
    const entry = (): SpendingEntry | undefined => {
      const { increases, optional } = this.trimmer();
      return [...increases, ...optional].find(({ id, kind }) => id === item.id && kind === item.kind);
    };
    const renew = async (): Promise<void> => {
      await this.GetData(period.displayDate, true);
      // After a change to a transaction, the entry may have dropped out of both lists, and then
      // the drawer has nothing current to show. If the request failed, the old lists remain and
      // the drawer stays open.
      if (!entry()) await this._dialog.Close();
    };
    await this._dialog.Ask(SpTrimmerDrawerOv, { item: () => entry() ?? item, period, renew });
  }

  protected async OpenHouseholdSizeOverlay(): Promise<void> {
    const { SettingsPopup } = await import('../../../shared/overlay/settings-popup');
    const { householdSize, period } = this.trimmer();
    const size = await this._dialog.Ask(SettingsPopup<number>, {
      title: 'How many people live in your household?',
      options: household_sizes,
      chosen: householdSize,
    });
    if (!size || size === householdSize) return;
    // Only a saved size leads to a new fetch, which also brings the new householdSize into
    // trimmer().
    if (await this._household.run(size)) await this.GetData(period.displayDate);
  }

  protected ViewFullReport(event: Event): void {
    event.preventDefault();
    event.stopPropagation();
    // The range runs from the start of the previous period to the end of the current one, so the
    // report covers both sides of the comparison.
    const { previousStartDate: startDate, currentEndDate: endDate } = this.selected_period();
    SaveReportFilter('income-expenses', { ...defaultReportFilter, period: 'CUSTOM_PERIOD', startDate, endDate });
    navigateTo('/reports/income-expenses?scroll_to=table&came_from=spend-trimmer');
  }
}

export const RoutePageModule = pageRoutes(SpendingTrimmerPage, SpendingTrimmerGuard);
