import { Component, signal } from '@angular/core';
import { formValue } from '../../../../../shared/forms/form-value';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';

/** The error in a name; empty if there is none. Spaces count as characters, but a name needs more than that. */
export function nameProblem(name: string): string {
  if (name.length < 3 || !name.trim()) return 'Name must be at least 3 characters';
  if (name.length >= 50) return 'Name must be less than 50 characters';
  return /^[a-z\d'\s-]+$/i.test(name)
    ? ''
    : "Name can only contain letters, numbers and the following special characters - '";
}

@Component({
  selector: 'widget-option-name',
  imports: [OptionFrame],
  template: `
    <option-frame
      title="Widget Name"
      [problem]="problem()"
      [saving]="saving()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <div class="qf-field" [class.bad]="error()">
        <input
          aria-label="Widget Name"
          [value]="name()"
          [attr.aria-invalid]="error() ? true : null"
          aria-describedby="widget-name-error"
          (input)="ChangeName($any($event.target).value)"
        />
      </div>
      <div class="qf-message bad" id="widget-name-error">{{ error() }}</div>
    </option-frame>
  `,
})
export class WidgetOptionName extends OptionDialog {
  protected readonly name = formValue(() => this.data().widgetService.GetWidgetName());
  protected readonly error = signal('');

  protected ChangeName(name: string): void {
    this.name.set(name);
  }

  protected async Save(): Promise<void> {
    const name = this.name();
    this.error.set(nameProblem(name));
    if (this.error()) return;
    if (await this._Store({ name, customName: true }, true)) this.data().widgetService.updates.next({ type: 'name' });
  }
}
