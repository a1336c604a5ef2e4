/*
 * Lets the member choose between a normal and a large card. The choice is stored as `width`
 * through the base class, which closes the dialog, and the `size` update then carries the new
 * value.
 */
import { Component } from '@angular/core';
import { ChoiceChips } from './choice-chips';
import { formValue } from '../../../../../shared/forms/form-value';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';

@Component({
  selector: 'widget-option-size',
  imports: [ChoiceChips, OptionFrame],
  template: `
    <option-frame
      title="Widget Size"
      [problem]="problem()"
      [saving]="saving()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <choice-chips label="Size" [choices]="sizes" [(value)]="size" />
    </option-frame>
  `,
})
export class WidgetOptionSize extends OptionDialog {
  protected readonly sizes = [
    { value: 'NORMAL', name: 'Normal' },
    { value: 'LARGE', name: 'Large' },
  ] as const;
  protected readonly size = formValue(() => this.data().widgetService.GetWidgetSize());

  protected async Save(): Promise<void> {
    // Read before the save, so the update announces the value that was sent, even if another chip
    // is chosen while the request runs.
    const value = this.size();
    if (await this._Store({ width: value }, true)) this.data().widgetService.updates.next({ type: 'size', value });
  }
}
