/*
 * Lets the member switch a graph between daily amounts and a running total. The choice starts from
 * the widget's current setting, and the tip below the chips follows it before anything is saved.
 * Saving goes through `_Store` of the base class, which sends the setting and closes the dialog.
 */
import { Component, computed } from '@angular/core';
import { ChoiceChips } from './choice-chips';
import { formValue } from '../../../../../shared/forms/form-value';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';

@Component({
  selector: 'widget-option-graph-display',
  imports: [ChoiceChips, OptionFrame],
  template: `
    <option-frame
      title="Graph Display"
      [problem]="problem()"
      [saving]="saving()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <choice-chips label="Graph display" [choices]="displays" [(value)]="display" />
      <p class="qf-support qf-muted">{{ tip() }}</p>
    </option-frame>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class WidgetOptionGraphDisplay extends OptionDialog {
  /**
   * `as const` keeps the values as literal types, so the chips work with exactly these two values
   * instead of any string.
   */
  protected readonly displays = [
    { value: 'DAILY', name: 'Daily' },
    { value: 'CUMMULATIVE', name: 'Running total' },
  ] as const;
  protected readonly display = formValue(() => this.data().widgetService.GetGraphDisplayOption());

  /**
   * An income widget set to DAILY reads "Shows each day's income as is."; every other widget type
   * is worded as spending.
   */
  protected readonly tip = computed(() => {
    const shown = this.data().widgetService.widgetType === '#INCOME_OVER_TIME' ? 'income' : 'spending';
    return this.display() === 'DAILY'
      ? `Shows each day's ${shown} as is.`
      : `Adds each day’s ${shown} to the previous days, so you see your total ${shown} growing over time.`;
  });

  protected async Save(): Promise<void> {
    if (await this._Store({ graphDisplayOption: this.display() }))
      this.data().widgetService.updates.next({ type: 'content' });
  }
}
