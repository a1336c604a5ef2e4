/*
 * Holds the inputs, the output and the id that the `qp-` fields share, and draws the plain field
 * with one line. Data flows in a circle through the page: it binds `value`, typing only emits
 * `onInput`, and the page decides what to store and when to set `invalid`. Through `Heard`, a
 * subclass picks what the page gets, such as the text or the whole event.
 */
import { booleanAttribute, Component, Directive, input, output } from '@angular/core';
import { ToolTipComponent } from '../../display/tool-tip';
import { uniqid } from '../../util/uniqid';
import { FieldMessage } from '../field-message';

/** The base of fields for pages that store their texts and errors themselves. Signal forms use `qf-text-field`. */
@Directive()
export abstract class QpFieldBase<Heard> {
  readonly name = input('');
  readonly type = input('text');
  readonly placeholder = input('');
  readonly label = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * Marks the field as wrong even without a message. A message in `invalid_msg` stays hidden until
   * this is true.
   */
  readonly invalid = input(false, { transform: booleanAttribute });
  readonly invalid_msg = input('');
  readonly value = input('');
  readonly tooltip = input('');
  readonly onInput = output<Heard>();

  /**
   * Made once per instance, so a label finds its own box when a page has several fields.
   */
  readonly field_id = `fl-${uniqid()}`;
}

@Component({
  selector: 'qp-field',
  imports: [FieldMessage, ToolTipComponent],
  template: `
    <div class="qf-label">
      <label [for]="field_id">{{ label() }}</label>
      @if (tooltip()) {
        <tool-tip [popupcontent]="tooltip()" />
      }
    </div>
    <div class="qf-field" [class.bad]="invalid()">
      <input
        [id]="field_id"
        [name]="name()"
        [type]="type()"
        [placeholder]="placeholder()"
        [disabled]="disabled()"
        [value]="value()"
        [attr.aria-invalid]="invalid() ? true : null"
        [attr.aria-describedby]="invalid() ? field_id + '-message' : null"
        (input)="OnInput($event)"
      />
    </div>
    @if (invalid() && invalid_msg()) {
      <field-message [id]="field_id + '-message'" [text]="invalid_msg()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    tool-tip {
      margin-left: 6px;
    }
  `,
})
export class QpField extends QpFieldBase<string> {
  OnInput({ target }: Event): void {
    this.onInput.emit((target as HTMLInputElement).value);
  }
}
