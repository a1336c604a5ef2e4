import { booleanAttribute, Component, input, output } from '@angular/core';
import { uniqid } from '../../util/uniqid';
import { FieldMessage } from '../field-message';
import { NumberInput, type NumberOptions, type NumberStyle } from './number-input';

/** A number with its label, which is the component's content, and its error message. */
@Component({
  selector: 'qf-number-field',
  imports: [FieldMessage, NumberInput],
  template: `
    <label class="qf-label" [for]="id"><ng-content /></label>
    <div class="qf-field" [class.bad]="problem()">
      <input
        [id]="id"
        [placeholder]="placeholder()"
        [readOnly]="readonly()"
        [nr-style]="look()"
        [nr-value]="value()"
        [nr-min]="min()"
        [nr-max]="max()"
        [nr-options]="options()"
        [attr.aria-invalid]="problem() ? true : null"
        [attr.aria-describedby]="problem() ? id + '-message' : null"
        (nrInput)="valueChange.emit($event)"
        (blur)="left.emit()"
      />
    </div>
    @if (problem(); as text) {
      <field-message [id]="id + '-message'" [text]="text" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class NumberField {
  readonly value = input.required<number | null | undefined>();
  /** The format. The default is dollars. */
  readonly look = input<NumberStyle>('dollarPos');
  readonly placeholder = input('');
  readonly min = input<number | null>(null);
  readonly max = input<number | null>(null);
  readonly options = input<NumberOptions | null>(null);
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly problem = input<string | null | undefined>('');
  readonly valueChange = output<number | null>();
  /** Emits when the member leaves the field. */
  readonly left = output();

  protected readonly id = uniqid('number-');
}
