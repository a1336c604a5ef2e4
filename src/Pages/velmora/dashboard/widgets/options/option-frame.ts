/*
 * Lays out a dialog as a form around projected content. It saves nothing itself: submitting and
 * cancelling are only emitted, and the parent passes `problem` and `saving` back in. The browser's
 * own submit is prevented because it would load the page anew.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import { pageParts } from '../../../../../shared/forms/page-parts';

/** The heading, the content and the two buttons of a dialog. */
@Component({
  selector: 'option-frame',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); onSave.emit()">
      <h2>{{ title() }}</h2>
      <div class="content"><ng-content /></div>
      @if (problem()) {
        <field-message role="alert" [text]="problem()" />
      }
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="onCancel.emit()">Cancel</button>
        <button class="qf-button" [busy]="saving()">Save</button>
      </div>
    </form>
  `,
  styles: `
    .content {
      display: grid;
      gap: 12px;
    }
  `,
})
export class OptionFrame {
  readonly title = input.required<string>();
  /**
   * While this is empty, no alert is rendered.
   */
  readonly problem = input('');
  readonly saving = input(false, { transform: booleanAttribute });
  /**
   * Emitted on submit, so pressing Enter in a text field can save too.
   */
  readonly onSave = output();
  readonly onCancel = output();
}
