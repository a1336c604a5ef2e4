/*
 * Joins a label, a dropdown and an optional error into one field. The choice isn't stored here: it
 * is emitted, and the parent has to pass it back through value for the field to show it.
 */
import { Component, input, output } from '@angular/core';
import { DropDown } from '../../shared/forms/dropdown/dropdown';
import { FieldMessage } from '../../shared/forms/field-message';
import { uniqid } from '../../shared/util/uniqid';

/** A question with several answers to choose from, and an error message below. */
@Component({
  selector: 'choice-field',
  imports: [DropDown, FieldMessage],
  template: `
    <span class="qf-label" [id]="id">{{ label() }}</span>
    <ng-dropdown
      placeholder="Please select"
      [labelledby]="id"
      [items]="items()"
      [value]="value()"
      [invalid]="!!problem()"
      (valueChange)="valueChange.emit($event)"
    />
    @if (problem(); as text) {
      <field-message [text]="text" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class ChoiceField {
  readonly label = input.required<string>();
  readonly items = input.required<readonly string[]>();
  readonly value = input<string | null>('');
  readonly problem = input<string>();
  readonly valueChange = output<string>();

  /**
   * Ties the dropdown to its label through labelledby. Each instance needs its own id, or several
   * questions on one page would share a label.
   */
  protected readonly id = uniqid('choice-');
}
