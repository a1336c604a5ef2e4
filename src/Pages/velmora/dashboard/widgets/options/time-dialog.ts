import { Component, linkedSignal } from '@angular/core';
import { ChoiceChips } from './choice-chips';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';
import { currentTimeOptions } from './periods';

@Component({
  selector: 'widget-options-time',
  imports: [ChoiceChips, OptionFrame],
  template: `
    <option-frame
      title="Time Period"
      [problem]="problem()"
      [saving]="saving()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <choice-chips label="Time period" [choices]="periods" [(value)]="period" />
      <label class="qf-check">
        <input type="checkbox" [checked]="compare()" (change)="compare.set($any($event.target).checked)" />
        Compare to previous period
      </label>
    </option-frame>
  `,
})
export class WidgetOptionsTime extends OptionDialog {
  protected readonly periods = currentTimeOptions;
  protected readonly period = linkedSignal(() => this.data().widgetService.GetTimePeriod()[0]);
  protected readonly compare = linkedSignal(() => this.data().widgetService.GetTimePeriod()[1] !== null);

  protected async Save(): Promise<void> {
    await this._Store({
      timeFrameOption: this.period(),
      previousTimeFrameOption: this.compare() ? 'PREVIOUS_PERIOD' : null,
    });
  }
}
