import { Component, computed, input, signal } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import wrong from '@phosphor-icons/core/fill/warning-circle-fill.svg';
import shown from '@phosphor-icons/core/regular/eye.svg';
import hidden from '@phosphor-icons/core/regular/eye-slash.svg';
import { Icon } from '../display/icon';

let fields = 0;

/** Label, input and message as one. The message shows once the member has left the field or tried to send the form. */
@Component({
  selector: 'qf-text-field',
  imports: [FormField, Icon],
  template: `
    <label class="qf-label" [for]="id">{{ label() }}</label>
    <div class="qf-field" [class.bad]="message()">
      <input
        [id]="id"
        [type]="readable() ? 'text' : type()"
        [attr.autocomplete]="autocomplete()"
        [attr.inputmode]="inputmode()"
        [formField]="field()"
        [attr.aria-invalid]="message() ? true : null"
        [attr.aria-describedby]="message() ? id + '-message' : null"
      />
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
      <div class="qf-message bad" [id]="id + '-message'"><qf-icon [src]="wrong" />{{ text }}</div>
    }
  `,
  styles: `
    .qf-message qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class TextField {
  readonly label = input.required<string>();
  readonly field = input.required<FieldTree<string>>();
  readonly type = input<'text' | 'date' | 'email' | 'password' | 'tel'>('text');
  readonly inputmode = input<'text' | 'decimal' | 'numeric' | 'email' | 'tel'>();
  readonly autocomplete = input('off');

  protected readonly id = `field-${fields++}`;
  protected readonly wrong = wrong;
  protected readonly shown = shown;
  protected readonly hidden = hidden;
  protected readonly readable = signal(false);
  protected readonly message = computed(() => {
    const field = this.field()();
    return field.touched() ? field.errors()[0]?.message : undefined;
  });
}
