import { Component, linkedSignal } from '@angular/core';
import { parseMoney } from '../../../../../shared/util/money';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';

@Component({
  selector: 'widget-option-goal',
  imports: [OptionFrame],
  template: `
    <option-frame
      title="Goal"
      [problem]="problem()"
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
  protected readonly goal = linkedSignal(() => String(this.data().widgetService.GetWidgetGoal() ?? ''));

  protected async Save(): Promise<void> {
    const typed = this.goal().trim();
    const cents = parseMoney(typed);
    if (typed && cents === null) return this.problem.set('Enter an amount such as 500');
    if (await this._Store({ goalAmount: cents ? cents / 100 : null }, true))
      this.data().widgetService.updates.next({ type: 'content' });
  }
}
