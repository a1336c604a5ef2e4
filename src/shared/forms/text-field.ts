import { Component, computed, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { FieldFrame } from './field-frame';

let fields = 0;

/**
 * A text field with its label and error message. The message appears after the member leaves the field or sends the
 * form.
 */
@Component({
  selector: 'qf-text-field',
  imports: [FieldFrame, FormField],
  template: `
    <field-frame #frame [for]="id" [label]="label()" [message]="message()" [password]="type() === 'password'">
      @if (rows()) {
        <textarea
          [id]="id"
          [rows]="rows()"
          [placeholder]="placeholder()"
          [formField]="field()"
          [attr.aria-invalid]="message() ? true : null"
          [attr.aria-describedby]="message() ? id + '-message' : null"
        ></textarea>
      } @else {
        <!-- Browsers remove blanks from the type "email", and the cursor would jump. -->
        <input
          [id]="id"
          [type]="frame.readable() || is_email() ? 'text' : type()"
          [placeholder]="placeholder()"
          [attr.autocomplete]="autocomplete()"
          [attr.inputmode]="is_email() ? 'email' : inputmode()"
          [attr.autocapitalize]="is_email() ? 'none' : null"
          [attr.spellcheck]="is_email() ? false : null"
          [formField]="field()"
          [attr.aria-invalid]="message() ? true : null"
          [attr.aria-describedby]="message() ? id + '-message' : null"
        />
      }
    </field-frame>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class TextField {
  readonly label = input.required<string>();
  readonly field = input.required<FieldTree<string>>();
  readonly type = input<'text' | 'date' | 'email' | 'password' | 'tel'>('text');
  readonly inputmode = input<'text' | 'decimal' | 'numeric' | 'tel'>();
  readonly autocomplete = input('off');
  readonly placeholder = input('');
  /** With a number of rows, it is a field for longer texts, which grows with its content. */
  readonly rows = input(0);
  /** The service's problem with this field. The form itself stays valid, so that the same text can be sent again. */
  readonly problem = input('');

  protected readonly id = `field-${fields++}`;
  protected readonly is_email = computed(() => this.type() === 'email');
  protected readonly message = computed(() => {
    const field = this.field()();
    return (field.touched() && field.errors()[0]?.message) || this.problem();
  });
}
