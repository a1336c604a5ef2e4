import { booleanAttribute, Component, input, signal } from '@angular/core';
import shown from '@phosphor-icons/core/regular/eye.svg';
import hidden from '@phosphor-icons/core/regular/eye-slash.svg';
import { Icon } from '../display/icon';
import { FieldMessage } from './field-message';

/**
 * The label and the message around a text field, which is the content. A password gets a button that makes it readable.
 *
 *     <field-frame for="pin" label="PIN" [message]="problem()"><input id="pin" /></field-frame>
 */
@Component({
  selector: 'field-frame',
  imports: [FieldMessage, Icon],
  template: `
    <label class="qf-label" [for]="for()">{{ label() }}</label>
    <div class="qf-field" [class.bad]="message()">
      <ng-content />
      @if (password()) {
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
      <field-message [id]="for() + '-message'" [text]="text" />
    }
    @if (longest(); as longest) {
      <div class="count qf-caption" [class]="length() > longest ? 'red-color' : 'qf-muted'">
        {{ multiline() ? longest - length() + ' left' : length() + '/' + longest }}
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .count {
      margin-top: 4px;
      text-align: right;
    }
  `,
})
export class FieldFrame {
  /** The id of the field. It refers to the message as `<id>-message`. */
  readonly for = input.required<string>();
  readonly label = input.required<string>();
  readonly message = input('');
  /** Shows how long the text is, and how long it may be. For texts of several lines, it shows how much is left. */
  readonly longest = input<number>();
  readonly length = input(0);
  readonly multiline = input(false);
  readonly password = input(false, { transform: booleanAttribute });

  readonly readable = signal(false);
  protected readonly shown = shown;
  protected readonly hidden = hidden;
}
