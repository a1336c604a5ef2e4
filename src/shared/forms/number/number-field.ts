import { Component, input } from '@angular/core';
import { Field, FieldInput } from '../field';
import { FieldMessage } from '../field-message';
import { NumberInput, type NumberOptions, type NumberStyle } from './number-input';

/**
 * A number with its label, which is the component's content, and its error message. See `Field` for how it gets its
 * value.
 */
@Component({
  selector: 'qf-number-field',
  imports: [FieldInput, FieldMessage, NumberInput],
  template: `
    <label class="qf-label" [for]="id"><ng-content /></label>
    <div class="qf-field" [class.bad]="message()">
      <input
        [field]="this"
        [nr-style]="look()"
        [nr-value]="now()"
        [nr-min]="min()"
        [nr-max]="max() ?? highest"
        [nr-options]="options()"
        (nrInput)="_Change($event)"
      />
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
export class NumberField extends Field<number | null> {
  /** The format. The default is dollars. */
  readonly look = input<NumberStyle>('dollarPos');
  readonly min = input<number | null>(null);
  readonly max = input<number | null>();
  readonly options = input<NumberOptions | null>(null);

  protected readonly highest = 999_999_999;
}
