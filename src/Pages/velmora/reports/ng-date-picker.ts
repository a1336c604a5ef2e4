/*
 * Lets the member choose a date range by a preset or by two date fields. A preset emits its range
 * straight away, while typed dates are kept in `typed` and emitted once both are there and
 * rangeProblem finds nothing wrong. The parent owns the range: what it passes in resets the fields
 * and decides which preset is marked.
 */
import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { shiftDays } from '../../../../contract/days.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { today } from '../../../shared/util/dates';
import { type DateRange, rangeProblem } from './report-filter-rules';

const presets = [
  { optionLabel: 'Last 30 days', days: 30 },
  { optionLabel: 'Last 90 days', days: 90 },
  { optionLabel: 'Last 365 days', days: 365 },
];

/**
 * Both ends count, so the shift is one day less than the length: 30 days up to 30 June shift by 1
 * - 30 = -29 and begin on 1 June.
 */
const lastDays = (days: number): DateRange => ({ startDate: shiftDays(today(), 1 - days), endDate: today() });

/** A choice between two custom dates and common periods up to today. */
@Component({
  selector: 'ng-date-picker',
  imports: [pageParts],
  template: `
    @if (dateDropDownOptions().length && !isShowStaticDefaultOptions()) {
      <div class="presets" role="group" aria-label="Ranges" [id]="defaultOptionId()">
        @for (option of dateDropDownOptions(); track option.optionLabel) {
          <button
            class="qf-tag"
            type="button"
            [class.plan]="option.isSelected"
            [attr.aria-pressed]="option.isSelected"
            (click)="updateSelection(option)"
          >
            {{ option.optionLabel }}
          </button>
        }
      </div>
    }
    <qf-text-field
      label="From"
      type="date"
      min="2000-01-01"
      [max]="today()"
      [value]="typed().startDate"
      (valueChange)="Set({ startDate: $event || null })"
    />
    <qf-text-field
      label="To"
      type="date"
      min="2000-01-01"
      [max]="today()"
      [value]="typed().endDate"
      (valueChange)="Set({ endDate: $event || null })"
    />
    @if (problem(); as problem) {
      <field-message role="alert" [text]="problem" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
      padding: 4px 16px 12px;
    }
    .presets {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
    .qf-tag {
      min-height: var(--qf-touch);
      padding: 0 12px;
      border: 0;
      color: inherit;
      font-family: inherit;
    }
    .qf-tag.plan {
      color: var(--qf-primary);
    }
  `,
})
export class NgDatePickerComponent {
  readonly range = input.required<DateRange>();
  readonly isShowStaticDefaultOptions = input(false);
  readonly defaultOptionId = input('date-ranges');
  readonly rangeChange = output<DateRange>();

  protected readonly today = today;
  /** The dates in the fields; null while they are incomplete. The report covers them once they are in order. */
  protected readonly typed = linkedSignal(() => {
    const { startDate, endDate } = this.range();
    return { startDate, endDate };
  });
  protected readonly problem = computed(() => rangeProblem(this.typed(), today()));
  protected readonly dateDropDownOptions = computed(() => {
    const { startDate, endDate } = this.range();
    return presets.map(({ optionLabel, days }) => {
      const last = lastDays(days);
      // Compared by value, so dates typed by hand also mark a preset if they match it.
      return { optionLabel, days, isSelected: endDate === last.endDate && startDate === last.startDate };
    });
  });

  protected updateSelection({ days }: { days: number }): void {
    // The fields aren't set here. They follow when the parent passes the new range back in.
    this.rangeChange.emit(lastDays(days));
  }

  protected Set(changes: Partial<DateRange>): void {
    // Each field reports just its own date, so the other one is kept. A cleared field arrives as
    // null.
    this.typed.update((typed) => ({ ...typed, ...changes }));
    const typed = this.typed();
    // `problem` is computed from `typed`, so it already judges the dates set above. While a date
    // is missing or wrong, nothing is emitted and the parent keeps its last range.
    if (typed.startDate && typed.endDate && !this.problem()) this.rangeChange.emit(typed);
  }
}
