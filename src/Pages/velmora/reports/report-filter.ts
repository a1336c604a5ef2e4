import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { addressKind } from '../../../shared/core/address-kind';
import { navigateTo } from '../../../shared/core/navigate';
import { DropDownFilter } from '../../../shared/forms/dropdown/dropdown-filter';
import { mayEdit } from '../../../shared/session/user-session';
import { uniqid } from '../../../shared/util/uniqid';
import {
  BudgetingModeOptions,
  defaultReportFilter,
  DisplayColumnsOptions,
  PeriodOptions,
  type ReportFilter,
} from './_reports_utils';
import { NgDatePickerComponent } from './ng-date-picker';
import { type DateRange, startFilter, tagText, withLabel } from './report-filter-rules';

export type FilterItem = 'period' | 'labels' | 'display_columns' | 'budgeting_mode' | 'merchant_name';

/** Milliseconds to wait after the last key before searching for the name. */
const typing = 400;

/** The filters of a report. Each change asks the page to load the report again. */
@Component({
  selector: 'report-filter',
  imports: [DropDownFilter, NgDatePickerComponent],
  templateUrl: 'report-filter.html',
  styleUrl: 'report-filter.scss',
})
export class ReportFilterComp {
  readonly visible_filter_items = input<Partial<Record<FilterItem, boolean>>>({});
  readonly initial_filter_value = input<ReportFilter>(defaultReportFilter);
  readonly report_loading = input(false);
  readonly runReport = output<ReportFilter>();

  private readonly _service = inject(TransactionsService);
  private readonly _dropdowns = viewChildren(DropDownFilter);
  private _filterTimer?: ReturnType<typeof setTimeout>;
  /** Comes back if the member chooses "Custom period", but no dates. */
  private _period = defaultReportFilter.period;

  /** The last key in the open list; empty once an option was tapped. */
  protected key = '';
  protected readonly filter = signal<ReportFilter>(defaultReportFilter);
  protected readonly group = uniqid('report-filter-');
  protected readonly labelItems = computed(() => this._service.GetLabels());
  protected readonly can_manage = mayEdit() && addressKind('/transactions/labels') !== 'none';
  protected readonly singles = computed(() => {
    const shown = this.visible_filter_items();
    return [
      { name: 'period', placeholder: 'Report period', options: PeriodOptions, shown: shown.period },
      {
        name: 'display_column',
        placeholder: 'Display columns by',
        options: DisplayColumnsOptions,
        shown: shown.display_columns,
      },
      { name: 'budgeting_mode', placeholder: 'Budget', options: BudgetingModeOptions, shown: shown.budgeting_mode },
    ].filter((dropdown) => dropdown.shown) as {
      name: 'period' | 'display_column' | 'budgeting_mode';
      placeholder: string;
      options: typeof PeriodOptions;
    }[];
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this._filterTimer));
    afterNextRender(() => {
      this.filter.set(startFilter(this.initial_filter_value()));
      this._triggerFilterChange();
    });
  }

  protected tag(name: keyof ReportFilter): string {
    return tagText(this.filter(), name);
  }

  protected SetInput(value: string, name: keyof ReportFilter): void {
    this.filter.update((filter) => ({ ...filter, [name]: value }));
    // The dates of a custom period are chosen in the same list, so it stays open. It also does for the arrow keys, which
    // choose everything on the way to the wanted option.
    if (value !== 'CUSTOM_PERIOD' && !this.key) this._CloseAllDropdowns();
    this._triggerFilterChange(name === 'merchant_name' ? typing : 0);
  }

  protected ListClosed(): void {
    const filter = startFilter(this.filter(), this._period);
    if (filter.period === this.filter().period) return;
    this.filter.set(filter);
    this._triggerFilterChange();
  }

  protected SetDates(range: DateRange): void {
    this.filter.update((filter) => ({ ...filter, ...range }));
    this._triggerFilterChange();
  }

  protected SetCheckbox(value: boolean, id: string): void {
    this.filter.update((filter) => ({ ...filter, labels: withLabel(filter.labels, id, value) }));
    this._triggerFilterChange();
  }

  protected RemoveTag(name: keyof ReportFilter): void {
    this.filter.update((filter) => ({ ...filter, [name]: structuredClone(defaultReportFilter[name]) }));
    this._triggerFilterChange();
  }

  protected TapManage(): void {
    navigateTo('/transactions/labels');
  }

  private _CloseAllDropdowns(): void {
    for (const dropdown of this._dropdowns()) dropdown.close();
  }

  /** Emits the filter. A custom period needs both dates first. */
  private _triggerFilterChange(wait = 0): void {
    clearTimeout(this._filterTimer);
    const { period, startDate, endDate } = this.filter();
    if (period !== 'CUSTOM_PERIOD') this._period = period;
    else if (!startDate || !endDate) return;
    if (wait) this._filterTimer = setTimeout(() => this.runReport.emit(this.filter()), wait);
    else this.runReport.emit(this.filter());
  }
}
