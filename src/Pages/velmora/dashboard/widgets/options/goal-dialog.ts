/*
 * Lets the member edit the goal amount of a widget. The draft starts from the goal that the widget
 * service holds, and saving sends it, closes the dialog and then announces a content change on
 * `updates`.
 */
import { Component } from '@angular/core';
import { draft } from '../../../../../shared/change/draft';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import type { OptionData } from './option-dialog';
import { OptionFrame } from './option-frame';

@Component({
  selector: 'widget-option-goal',
  imports: [OptionFrame, pageParts],
  template: `
    <option-frame
      title="Goal"
      [problem]="goal.problem()"
      [saving]="goal.busy()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <qf-number-field placeholder="$0" [formField]="goal.fields.goalAmount">Goal amount</qf-number-field>
      <p class="qf-support qf-muted">Leave it empty for no goal.</p>
    </option-frame>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class WidgetOptionGoal extends OverlayContent<OptionData, null> {
  protected readonly goal = draft({
    start: () => ({ goalAmount: this.data().widgetService.GetWidgetGoal() }),
    // `||` turns an empty amount into null, and 0 as well, so entering 0 also stores no goal.
    send: ({ goalAmount }, once) =>
      this.data().widgetService.SaveWidgetChanges({ goalAmount: goalAmount || null }, true, once),
    says: () => [`“${this.data().widgetService.GetWidgetName()}”`, 'was changed'],
  });

  protected async Save(): Promise<void> {
    // Without a successful send, the dialog stays open with what was typed, and the frame shows
    // the draft's problem.
    if (!(await this.goal.send())) return;
    this.closeDialog?.(null);
    this.data().widgetService.updates.next({ type: 'content' });
  }
}
