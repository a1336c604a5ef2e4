/*
 * Puts a label above a dropdown of plain texts and passes each new choice to the parent, which
 * owns the value.
 */
import { Component, input, output } from '@angular/core';
import { DropDown } from '../../shared/forms/dropdown';
import { uniqid } from '../../shared/util/uniqid';

/** A picker with a label above it. Its value is the label of an option. */
@Component({
  selector: 'picker-field',
  imports: [DropDown],
  template: `
    <label class="qf-label" [for]="id">{{ label() }}</label>
    <ng-dropdown
      placeholder="Choose"
      [id]="id"
      [items]="labels()"
      [value]="value()"
      (valueChange)="valueChange.emit($event)"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class PickerField {
  readonly label = input.required<string>();
  readonly labels = input.required<readonly string[]>();
  readonly value = input.required<string>();
  readonly valueChange = output<string>();

  /**
   * Links the label to its dropdown. It is generated per instance, because several pickers on one
   * page must not share an id.
   */
  protected readonly id = uniqid('picker-');
}
