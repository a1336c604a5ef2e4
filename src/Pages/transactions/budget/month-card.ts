import { Component, computed, DestroyRef, inject, input, linkedSignal, output } from '@angular/core';
import left from '@phosphor-icons/core/regular/caret-left.svg';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import type { BudgetMonthData } from '../../../../contract/budget.ts';
import { navigateTo } from '../../../shared/core/navigate';
import { Popup } from '../../../shared/directives/popup';
import { pageParts } from '../../../shared/forms/page-parts';
import { cents } from '../../../shared/util/money';
import { dollars, monthMessage, monthText, shiftMonth } from './budget-rules';
import { MonthsPopup } from './months-popup';

/** Milliseconds to wait after a tap, so that several quick taps cause a single request. */
const pause = 300;

/** The selected month with its main figure, and buttons for other months. */
@Component({
  selector: 'month-card',
  imports: [pageParts],
  templateUrl: 'month-card.html',
  styleUrl: 'month-card.scss',
  host: { class: 'qf-card qf-ink', role: 'region', 'aria-label': 'Month' },
})
export class MonthCard {
  readonly month = input.required<BudgetMonthData>();
  readonly first_name = input('');
  /** The whole month is being changed, so the member can't switch to another one. */
  readonly busy = input(false);
  /** The member wants to see the month's summary. */
  readonly opened = output();

  private readonly _loaded = computed(() => this.month().current_year_month);
  /**
   * The selected month. While the member switches months, it is ahead of the loaded data, whichever month arrives
   * meanwhile.
   */
  protected readonly current_year_month = linkedSignal<string, string>({
    source: this._loaded,
    computation: (loaded, selected) => (selected && this._timer !== undefined ? selected.value : loaded),
  });
  protected readonly current_year_month_text = computed(() => monthText(this.current_year_month()));
  protected readonly fetchingdata = computed(() => this.busy() || this.current_year_month() !== this._loaded());

  protected readonly left = left;
  protected readonly right = right;
  protected readonly dollars = dollars;

  protected readonly leading = computed(() => {
    const { active_month_type: type, leftToSpend, leftToSpendPerDay, actualAmount, leftover } = this.month();
    if (type === 'previous') return { label: 'Net income', amount: actualAmount, text: this._Message() };
    if (type === 'next') return { label: 'Remaining income', amount: leftover, text: this._Message() };
    const text = leftToSpend < 0 ? this._Message() : `${dollars(leftToSpendPerDay)} per day`;
    return { label: 'Left to spend', amount: leftToSpend, text };
  });
  /**
   * For future months, this is everything that is budgeted from the income, including goals. For others, it is the
   * spending budget.
   */
  protected readonly budgeted = computed(() => {
    const { active_month_type, budget_summary, leftover } = this.month();
    return active_month_type === 'next' ? budget_summary.budgetedIncome - leftover : budget_summary.budgeted;
  });
  protected readonly cents = computed(() => cents(this.leading().amount));
  protected readonly used = computed(() => {
    const { budgeted, actual } = this.month().budget_summary;
    return Math.min(1, Math.max(0, budgeted ? actual / budgeted : Number(actual > 0)));
  });

  private readonly _popup = new Popup();
  private _timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this._timer));
  }

  protected prevMonth(): void {
    this._Move(-1);
  }

  protected nextMonth(): void {
    this._Move(1);
  }

  protected async OpenMonthPopup(control: HTMLElement): Promise<void> {
    if (this.fetchingdata()) return;
    const data = { selected_month: this.current_year_month() };
    const chosen = await this._popup.Open(control, MonthsPopup, { data, label: 'Months' });
    if (typeof chosen === 'string') this._Show(chosen);
  }

  private _Move(months: number): void {
    if (this.busy()) return;
    this.current_year_month.update((month) => shiftMonth(month, months));
    clearTimeout(this._timer);
    this._timer = setTimeout(() => this._Show(this.current_year_month()), pause);
  }

  private _Show(month: string): void {
    this._timer = undefined;
    this.current_year_month.set(month);
    const is_today = month === this.month().real_year_month;
    navigateTo(is_today ? '/budget' : `/budget?month=${month}`, { method: 'replace' });
  }

  private _Message = (): string => monthMessage(this.month(), this.first_name());
}
