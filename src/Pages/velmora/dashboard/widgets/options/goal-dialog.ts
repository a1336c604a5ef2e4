import { Component, signal } from '@angular/core';
import { parseMoney } from '../../../../../shared/util/money';
import { formValue } from '../../../../../shared/forms/form-value';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';

@Component({
  selector: 'widget-option-goal',
  imports: [OptionFrame],
  template: `
    <option-frame
      title="Goal"
      [problem]="invalid() || problem()"
      [saving]="saving()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <div class="qf-field">
        <input
          aria-label="Goal amount"
          inputmode="decimal"
          placeholder="$0"
          [value]="goal()"
          (input)="goal.set($any($event.target).value)"
        />
      </div>
      <p class="qf-support qf-muted">Leave it empty for no goal.</p>
    </option-frame>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class WidgetOptionGoal extends OptionDialog {
  protected readonly goal = formValue(() => String(this.data().widgetService.GetWidgetGoal() ?? ''));

  protected readonly invalid = signal('');

  protected async Save(): Promise<void> {
    const typed = this.goal().trim();
    const cents = parseMoney(typed);
    this.invalid.set(typed && cents === null ? 'Enter an amount such as 500' : '');
    if (this.invalid()) return;
    if (await this._Store({ goalAmount: cents ? cents / 100 : null }, true))
      this.data().widgetService.updates.next({ type: 'content' });
  }
}
