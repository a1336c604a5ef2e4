/*
 * Edits a schedule without keeping a copy of it. The fields show what `schedule` contains, and
 * each choice is emitted as an object with only the changed field. The parent has to merge that
 * into its schedule and pass the result back. The chosen frequency decides which due days are
 * offered; without one, the due days and both dates are hidden.
 */
import { Component, computed, input, output } from '@angular/core';
import cancel from '@phosphor-icons/core/regular/x-circle.svg';
import type { Frequency, Recurrence } from '../../../../contract/transactions.ts';
import { DayInput } from '../../forms/day-input';
import { pageParts } from '../../forms/page-parts';
import { type DueDays, dueDays, frequencies } from './schedule-choices';

/** How often a transaction repeats, on which days, and in which period. */
@Component({
  selector: 'frequency-fields',
  imports: [DayInput, pageParts],
  template: `
    <ng-dropdown
      label="Recurring frequency"
      usemap
      [placeholder]="placeholder()"
      [items]="frequencies.labels"
      [itemsMap]="frequencies.values"
      [value]="schedule().subscriptionFrequency"
      (valueChange)="SetFrequency($event)"
    />
    @if (due(); as days) {
      <ng-dropdown
        label="Due Date"
        placeholder="Select"
        usemap
        [items]="days.labels"
        [itemsMap]="days.values"
        [value]="schedule()[days.field]"
        (valueChange)="SetDue(days.field, $event)"
      />
      @for (date of dates; track date.key) {
        @let id = 'rule-' + date.key;
        <field-frame [for]="id" [label]="date.text" [message]="date.key === 'endDate' ? mistake() : ''">
          <input type="date" [id]="id" [day]="schedule()[date.key]" (dayChange)="SetDate(date.key, $event ?? '')" />
          @if (schedule()[date.key]) {
            <button
              class="qf-icon-btn"
              type="button"
              [attr.aria-label]="'Clear ' + date.text"
              (click)="SetDate(date.key, '')"
            >
              <qf-icon [src]="cancel" />
            </button>
          }
        </field-frame>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qf-5);
    }
  `,
})
export class FrequencyFields {
  readonly schedule = input.required<Recurrence>();
  readonly placeholder = input('Select');
  /**
   * Holds just the changed field, so using it as the whole schedule would lose the others.
   */
  readonly changed = output<Recurrence>();

  protected readonly frequencies = frequencies;
  /**
   * The keys are names of schedule fields, used both to read a date and to emit it. `as const`
   * keeps them as exact names for the type check.
   */
  protected readonly dates = [
    { key: 'startDate', text: 'Start Date' },
    { key: 'endDate', text: 'End Date' },
  ] as const;
  protected readonly cancel = cancel;
  /**
   * Compares the dates as text, which works for dates with the year first: "2026-02-28" sorts
   * before "2026-03-01". The same day for both is accepted, and so is a missing date. This only
   * shows a message; the change is emitted anyway.
   */
  protected readonly mistake = computed(() => {
    const { startDate, endDate } = this.schedule();
    return startDate && endDate && endDate < startDate ? 'The end date is before the start date.' : '';
  });
  protected readonly due = computed(() => dueDays(this.schedule().subscriptionFrequency));

  /**
   * The field depends on the frequency: choosing Monday for a weekly schedule emits `{
   * subscriptionWeekDay: '1' }`.
   */
  protected SetDue(field: DueDays['field'], days: string): void {
    this.changed.emit({ [field]: days });
  }

  /**
   * An empty text clears the date.
   */
  protected SetDate(key: 'startDate' | 'endDate', day: string): void {
    this.changed.emit({ [key]: day });
  }

  /**
   * An empty choice becomes undefined, for which `dueDays` returns null.
   */
  protected SetFrequency(value: string): void {
    this.changed.emit({ subscriptionFrequency: (value || undefined) as Frequency | undefined });
  }
}
