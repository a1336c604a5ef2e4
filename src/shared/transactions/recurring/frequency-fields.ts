import { Component, computed, input, output } from '@angular/core';
import type { Frequency, Recurrence } from '../../../../contract/transactions.ts';
import { DropDown } from '../../forms/dropdown/dropdown';
import { type DueDays, dueDays, frequencies } from './schedule-choices';

/** How often something comes back, and on which days. */
@Component({
  selector: 'frequency-fields',
  imports: [DropDown],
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
  protected readonly due = computed(() => dueDays(this.schedule().subscriptionFrequency));

  protected SetDue(field: DueDays['field'], days: string): void {
    this.changed.emit({ [field]: days });
  }

  protected SetFrequency(value: string): void {
    this.changed.emit({ subscriptionFrequency: (value || undefined) as Frequency | undefined });
  }
}
