import { Component, computed, input } from '@angular/core';
import { DayInput } from './day-input';
import { Field, FieldInput } from './field';
import { FieldFrame } from './field-frame';

/** A text, or a day such as "2026-12-21", with its label and its error message. See `Field` for how it gets its value. */
@Component({
  selector: 'qf-text-field',
  imports: [DayInput, FieldFrame, FieldInput],
  template: `
    <field-frame
      #frame
      [for]="id"
      [label]="label()"
      [message]="message()"
      [length]="now()?.length ?? 0"
      [longest]="longest()"
      [multiline]="rows() > 0"
      [password]="type() === 'password'"
    >
      @if (rows()) {
        <textarea
          #box
          [field]="this"
          [rows]="rows()"
          [attr.maxlength]="maxlength()"
          [value]="now() ?? ''"
          (input)="_Change(box.value)"
        ></textarea>
      } @else if (type() === 'date') {
        <input
          type="date"
          [field]="this"
          [min]="min() ?? ''"
          [max]="max() ?? ''"
          [day]="now()"
          (dayChange)="_Change($event ?? '')"
        />
      } @else {
        <!-- Browsers remove blanks from the type "email", and the cursor would jump. -->
        <input
          #line
          [field]="this"
          [type]="frame.readable() || is_email() ? 'text' : type()"
          [attr.autocomplete]="autocomplete()"
          [attr.inputmode]="is_email() ? 'email' : inputmode()"
          [attr.autocapitalize]="is_email() ? 'none' : null"
          [attr.spellcheck]="is_email() ? false : null"
          [attr.maxlength]="maxlength()"
          [value]="now() ?? ''"
          (input)="_Change(line.value)"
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
export class TextField extends Field<string> {
  readonly label = input.required<string>();
  readonly type = input<'text' | 'date' | 'email' | 'password' | 'tel' | 'url'>('text');
  readonly inputmode = input<'text' | 'decimal' | 'numeric' | 'tel'>();
  readonly autocomplete = input('off');
  readonly maxlength = input<number | string>();
  /** Counts the characters up to this number. Members can type more, which the form then calls wrong. */
  readonly longest = input<number>();
  /** The first and the last day that can be chosen. */
  readonly min = input<string>();
  readonly max = input<string>();
  /** With a number of rows, it is a field for longer texts, which grows with its content. */
  readonly rows = input(0);

  protected readonly is_email = computed(() => this.type() === 'email');
}
