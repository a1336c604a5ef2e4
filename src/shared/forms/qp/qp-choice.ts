/*
 * Draws a radio button and a checkbox that share their label, their error message and the way they
 * report a change. Neither keeps the new state in a signal: the browser ticks the control, the DOM
 * event goes to the page, and the page passes the state back through `input` or `checked`.
 */
import { booleanAttribute, Component, computed, Directive, input } from '@angular/core';
import { CleanHTML } from '../../directives/clean-html';
import { FieldMessage } from '../field-message';
import { QpFieldBase } from './qp-field';

/** The base of fields that are ticked instead of filled in. Pages read the new state from the event. */
@Directive()
abstract class QpChoice extends QpFieldBase<Event> {
  /**
   * The value chosen in the group. A `qp-radio` is ticked if this equals its own `value`. An empty
   * `value` never counts as chosen, not even when both are empty.
   */
  readonly input = input('');
  readonly labeldetails = input('');

  /**
   * An empty text adds nothing, not even an empty span, which would take up a row of its own. Both
   * texts are inserted as markup, and the templates pass the result to `cleanHTML`.
   */
  readonly radiolabel = computed(() => {
    const [label, details] = [this.label(), this.labeldetails()];
    return (label && `<span class="bold-font">${label}</span>`) + (details && `<span>${details}</span>`);
  });

  OnInput(event: Event): void {
    this.onInput.emit(event);
  }
}

const styles = `
  span {
    display: grid;
  }
`;

@Component({
  selector: 'qp-radio',
  imports: [CleanHTML, FieldMessage],
  template: `
    <label class="qf-check">
      <input
        type="radio"
        [id]="field_id"
        [name]="name()"
        [value]="value()"
        [checked]="!!value() && input() === value()"
        [disabled]="disabled()"
        (input)="OnInput($event)"
      />
      <span [cleanHTML]="radiolabel()"></span>
    </label>
    @if (invalid() && invalid_msg()) {
      <field-message [text]="invalid_msg()" />
    }
  `,
  styles,
})
export class QpRadio extends QpChoice {}

@Component({
  selector: 'qp-checkbox',
  imports: [CleanHTML, FieldMessage],
  template: `
    <label class="qf-check">
      <input
        type="checkbox"
        [id]="field_id"
        [name]="name()"
        [value]="value()"
        [checked]="checked()"
        [disabled]="disabled()"
        (input)="OnInput($event)"
      />
      <span [cleanHTML]="radiolabel()"></span>
    </label>
    @if (invalid() && invalid_msg()) {
      <field-message [text]="invalid_msg()" />
    }
  `,
  styles,
})
export class QpCheckbox extends QpChoice {
  readonly checked = input(false, { transform: booleanAttribute });
}
