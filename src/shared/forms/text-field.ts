import { Component, computed, input, signal } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import shown from '@phosphor-icons/core/regular/eye.svg';
import hidden from '@phosphor-icons/core/regular/eye-slash.svg';
import { Icon } from '../display/icon';
import { FieldMessage } from './field-message';

let fields = 0;

/**
 * A text field with its label and error message. The message appears after the member leaves the field or sends the
 * form.
 */
@Component({
  selector: 'qf-text-field',
  imports: [FieldMessage, FormField, Icon],
  template: `
    <label class="qf-label" [for]="id">{{ label() }}</label>
    <div class="qf-field" [class.bad]="message()">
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
        <input
          [id]="id"
          [type]="readable() ? 'text' : type()"
          [placeholder]="placeholder()"
          [attr.autocomplete]="autocomplete()"
          [attr.inputmode]="inputmode()"
          [formField]="field()"
          [attr.aria-invalid]="message() ? true : null"
          [attr.aria-describedby]="message() ? id + '-message' : null"
        />
      }
      @if (type() === 'password') {
        <button
          class="qf-icon-btn"
          type="button"
          [attr.aria-label]="readable() ? 'Hide password' : 'Show password'"
          (click)="readable.set(!readable())"
        >
          <qf-icon [src]="readable() ? hidden : shown" />
        </button>
      }
    </div>
    @if (message(); as text) {
      <field-message [id]="id + '-message'" [text]="text" />
    }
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
  readonly inputmode = input<'text' | 'decimal' | 'numeric' | 'email' | 'tel'>();
  readonly autocomplete = input('off');
  readonly placeholder = input('');
  /** With a number of rows, it is a field for longer texts, which grows with its content. */
  readonly rows = input(0);
  /** The service's problem with this field. The form itself stays valid, so that the same text can be sent again. */
  readonly problem = input('');

  protected readonly id = `field-${fields++}`;
  protected readonly shown = shown;
  protected readonly hidden = hidden;
  protected readonly readable = signal(false);
  protected readonly message = computed(() => {
    const field = this.field()();
    return (field.touched() && field.errors()[0]?.message) || this.problem();
  });
}
