/*
 * Completes the page's description of the boxes for `input-split` and passes the value that it
 * reports on to the page. The definitions depend on `inputs` and `invalid`, so a change of either
 * rebuilds them.
 */
import { booleanAttribute, Component, computed, input } from '@angular/core';
import { uniqid } from '../../util/uniqid';
import type { InputDefinition } from '../code/boxes';
import { InputSplit } from '../code/input-split';
import { FieldMessage } from '../field-message';
import { QpFieldBase } from './qp-field';

const wrong = 'ng-qf-error';
const looks = ['textfield', 'full', 'validate', 'height40', 'qp-digit-input'];

/** A number with a box for each character. The page describes the boxes. */
@Component({
  selector: 'qp-digit',
  imports: [FieldMessage, InputSplit],
  template: `
    <div [id]="field_id">
      <div class="qf-label" [id]="mylabel">{{ label() }}</div>
      <input-split
        [inputs]="inputFileds()"
        [numeric]="numeric()"
        [disabled]="disabled()"
        [value]="value()"
        (valueChange)="onInput.emit($event.value)"
      />
      @if (invalid() && invalid_msg()) {
        <field-message [text]="invalid_msg()" />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class QpDigit extends QpFieldBase<string> {
  readonly inputs = input<readonly InputDefinition[]>();
  readonly numeric = input(false, { transform: booleanAttribute });

  readonly mylabel = `lbl-${uniqid()}`;
  /**
   * A selector for the first box, empty until the page describes the boxes. It finds something
   * only once they are rendered.
   */
  readonly focus_on = computed(() => (this.inputs() ? `#${this.field_id} input-split input:first-child` : ''));
  /**
   * Name and label always replace what the page gives, while its `type` is kept. The error class
   * depends on `invalid` alone: with `css: ['digit', 'ng-qf-error']` and `invalid` false, the
   * looks and 'digit' remain.
   */
  readonly inputFileds = computed<InputDefinition[]>(() =>
    (this.inputs() ?? []).map((box, i) => ({
      ...box,
      name: `${this._prefix}-${i}`,
      labelledby: this.mylabel,
      type: box.type || 'text',
      css: [...looks, ...(box.css ?? []).filter((name) => name !== wrong), ...(this.invalid() ? [wrong] : [])],
    })),
  );

  /**
   * Initialized after `inputFileds`, which works because a computed signal runs only when it is
   * first read.
   */
  private readonly _prefix = `i-${uniqid()}`;
}
