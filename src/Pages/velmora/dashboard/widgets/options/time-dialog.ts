/*
 * Lets the member choose the period of a card and whether its figures are compared. One checkbox
 * stands for two different settings: the benchmark on investment performance, the previous period
 * on other cards. Saving sends the period and the matching setting in one request, and this dialog
 * sends nothing on `updates` itself.
 */
import { Component, computed } from '@angular/core';
import { ChoiceChips } from './choice-chips';
import { formValue } from '../../../../../shared/forms/form-value';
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
        {{ with_market() ? 'Compare to S&P 500' : 'Compare to previous period' }}
      </label>
    </option-frame>
  `,
})
export class WidgetOptionsTime extends OptionDialog {
  protected readonly periods = currentTimeOptions;
  /**
   * The first entry of `GetTimePeriod()` is the period; the second is the one to compare with, or
   * null for no comparison.
   */
  protected readonly period = formValue(() => this.data().widgetService.GetTimePeriod()[0]);
  /** Only the performance of investments can be compared with the market. */
  protected readonly with_market = computed(() => this.data().widgetService.widgetType === '#INVESTMENT_PERFORMANCE');
  /**
   * A benchmark setting that is missing counts as unchecked.
   */
  protected readonly compare = formValue(() => {
    const { widgetService } = this.data();
    return this.with_market()
      ? (widgetService.widgetSettings().includeBenchmark ?? false)
      : widgetService.GetTimePeriod()[1] !== null;
  });

  protected async Save(): Promise<void> {
    const compare = this.compare();
    // Only the setting that fits the card is included; the other is left out of the request. For a
    // spending card with 30 days and the box checked, this sends LAST_30_DAYS with
    // PREVIOUS_PERIOD; unchecked, it sends null for the latter, which clears the comparison.
    await this._Store({
      timeFrameOption: this.period(),
      ...(this.with_market()
        ? { includeBenchmark: compare }
        : { previousTimeFrameOption: compare ? 'PREVIOUS_PERIOD' : null }),
    });
  }
}
