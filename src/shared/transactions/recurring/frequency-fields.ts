import { Component, computed, input, output } from '@angular/core';
import cancel from '@phosphor-icons/core/regular/x-circle.svg';
import type { Frequency, Recurrence } from '../../../../contract/transactions.ts';
import { Icon } from '../../display/icon';
import { DayInput } from '../../forms/day-input';
import { DropDown } from '../../forms/dropdown/dropdown';
import { FieldMessage } from '../../forms/field-message';
import { type DueDays, dueDays, frequencies } from './schedule-choices';

/** How often a transaction repeats, on which days, and in which period. */
@Component({
  selector: 'frequency-fields',
  imports: [DayInput, DropDown, FieldMessage, Icon],
  template: `
    <div>
      <span class="qf-label" id="rule-frequency">Recurring frequency</span>
      <ng-dropdown
        labelledby="rule-frequency"
        usemap
        [placeholder]="placeholder()"
        [items]="frequencies.labels"
        [itemsMap]="frequencies.values"
        [value]="schedule().subscriptionFrequency"
        (valueChange)="SetFrequency($event)"
      />
    </div>
    @if (due(); as days) {
      <div>
        <span class="qf-label" id="rule-due">Due Date</span>
        <ng-dropdown
          labelledby="rule-due"
          placeholder="Select"
          usemap
          [items]="days.labels"
          [itemsMap]="days.values"
          [value]="schedule()[days.field]"
          (valueChange)="SetDue(days.field, $event)"
        />
      </div>
      @for (date of dates; track date.key) {
        <div>
          <label class="qf-label" [for]="'rule-' + date.key">{{ date.text }}</label>
          <div class="qf-field" [class.bad]="date.key === 'endDate' && ends_early()">
            <input
              type="date"
              [id]="'rule-' + date.key"
              [day]="schedule()[date.key]"
              (dayChange)="SetDate(date.key, $event ?? '')"
            />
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
          </div>
        </div>
      }
      @if (ends_early()) {
        <field-message role="alert" text="The end date is before the start date." />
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
  readonly changed = output<Recurrence>();

  protected readonly frequencies = frequencies;
  protected readonly dates = [
    { key: 'startDate', text: 'Start Date' },
    { key: 'endDate', text: 'End Date' },
  ] as const;
  protected readonly cancel = cancel;
  protected readonly ends_early = computed(() => {
    const { startDate, endDate } = this.schedule();
    return !!startDate && !!endDate && endDate < startDate;
  });
  protected readonly due = computed(() => dueDays(this.schedule().subscriptionFrequency));

  protected SetDue(field: DueDays['field'], days: string): void {
    this.changed.emit({ [field]: days });
  }

  protected SetDate(key: 'startDate' | 'endDate', day: string): void {
    this.changed.emit({ [key]: day });
  }

  protected SetFrequency(value: string): void {
    this.changed.emit({ subscriptionFrequency: (value || undefined) as Frequency | undefined });
  }
}
