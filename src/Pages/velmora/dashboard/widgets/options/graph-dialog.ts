import { Component } from '@angular/core';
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
      <p class="qf-support qf-muted">{{ tip_content[display()] }}</p>
    </option-frame>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class WidgetOptionGraphDisplay extends OptionDialog {
  protected readonly displays = [
    { value: 'DAILY', name: 'Daily' },
    { value: 'CUMMULATIVE', name: 'Running total' },
  ] as const;
  protected readonly tip_content = {
    DAILY: "Shows each day's spending as is.",
    CUMMULATIVE: 'Adds each day’s spending to the previous days, so you see your total spending growing over time.',
  };
  protected readonly display = formValue(() => this.data().widgetService.GetGraphDisplayOption());

  protected async Save(): Promise<void> {
    if (await this._Store({ graphDisplayOption: this.display() }))
      this.data().widgetService.updates.next({ type: 'content' });
  }
}
