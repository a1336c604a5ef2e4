/*
 * Lets the member rename a widget. The draft starts with the current name, uses `nameProblem` as
 * its check and sends the name together with `customName`. After a successful save, the dialog
 * closes and a `name` update goes out, not the `content` update that the goal and graph dialogs
 * send.
 */
import { Component } from '@angular/core';
import { draft } from '../../../../../shared/change/draft';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import type { OptionData } from './option-dialog';
import { OptionFrame } from './option-frame';

/** The error in a name; empty if there is none. Spaces count as characters, but a name needs more than that. */
export function nameProblem(name: string): string {
  // The length counts spaces, so "a" followed by two spaces passes. Three spaces alone need the
  // `trim` test, because the pattern below accepts whitespace.
  if (name.length < 3 || !name.trim()) return 'Name must be at least 3 characters';
  // The longest name that passes has 49 characters.
  if (name.length >= 50) return 'Name must be less than 50 characters';
  // The `i` flag covers capitals. The hyphen stands last in the brackets, so it is a plain
  // character and not a range.
  return /^[a-z\d'\s-]+$/i.test(name)
    ? ''
    : "Name can only contain letters, numbers and the following special characters - '";
}

@Component({
  selector: 'widget-option-name',
  imports: [OptionFrame, pageParts],
  template: `
    <option-frame
      title="Widget Name"
      [problem]="widget.problem()"
      [saving]="widget.busy()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <qf-text-field label="Name" [formField]="widget.fields.name" />
    </option-frame>
  `,
})
export class WidgetOptionName extends OverlayContent<OptionData, null> {
  protected readonly widget = draft({
    start: () => ({ name: this.data().widgetService.GetWidgetName() }),
    check: ({ name }) => ({ name: nameProblem(name) }),
    send: ({ name }, once) => this.data().widgetService.SaveWidgetChanges({ name, customName: true }, true, once),
    says: ({ name }) => [`“${name}”`, 'was changed'],
  });

  protected ChangeName(name: string): void {
    this.widget.patch({ name });
  }

  protected async Save(): Promise<void> {
    // After a failed attempt nothing is closed or announced, so the member can correct the name
    // and try again.
    if (!(await this.widget.send())) return;
    this.closeDialog?.(null);
    this.data().widgetService.updates.next({ type: 'name' });
  }
}
