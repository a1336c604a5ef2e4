/*
 * Draws the end of a payment form but keeps no state: the parent passes in everything that varies,
 * and learns of clicks through two outputs. The parent has to store the value from `termsChange`
 * and pass it back as `accepted_terms`, and to check the terms itself when `pay` fires. The host
 * has no box of its own, so the parent's layout places the parts directly.
 */
import { Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { FieldMessage } from '../../../shared/forms/field-message';
import { Checkbox } from '../../../shared/forms/toggles/checkbox';

/** What every payment ends with: the terms, what went wrong, and the button. */
@Component({
  selector: 'pay-end',
  imports: [Checkbox, FieldMessage, MatButton],
  template: `
    <div>
      <ng-checkbox
        label-with-links
        [label]="
          'I agree to the <a href=&quot;/settings/legal/terms&quot; target=&quot;_blank&quot;>Terms and Conditions</a>' +
          more_terms() +
          '.'
        "
        [checked]="accepted_terms()"
        (checkedChange)="termsChange.emit($event)"
      />
      @if (terms_error_msg(); as text) {
        <field-message role="alert" [text]="text" />
      }
    </div>
    @if (error_msg(); as text) {
      <field-message role="alert" [text]="text" />
    }
    <button
      matButton="filled"
      type="button"
      [disabled]="!ready()"
      [class.loadactive]="submitting()"
      [attr.aria-busy]="submitting()"
      (click)="pay.emit()"
    >
      {{ label() }}
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PayEnd {
  readonly label = input.required<string>();
  /** What else the member agrees to. */
  readonly more_terms = input('');
  readonly accepted_terms = input.required<boolean>();
  /**
   * Empty text hides the message, as it does for `error_msg`.
   */
  readonly terms_error_msg = input.required<string>();
  readonly error_msg = input.required<string>();
  readonly ready = input.required<boolean>();
  /**
   * Only marks the button as busy; `ready` is what disables it.
   */
  readonly submitting = input.required<boolean>();
  readonly termsChange = output<boolean>();
  readonly pay = output();
}
