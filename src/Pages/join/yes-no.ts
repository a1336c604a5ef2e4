/*
 * Shows a question with two radio buttons and the first error of its field. It reads the answer
 * from the field but never writes it: the parent has to store what picked emits.
 */
import { Component, input, output } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { FieldMessage } from '../../shared/forms/field-message';
import { Radio } from '../../shared/forms/toggles/radio';

/**
 * Shared by all instances, so the radio groups are named yes-no-0, yes-no-1 and so on. Browsers
 * group radios by name, and with a common name two questions in one form would clear each other's
 * answer.
 */
let questions = 0;

/** A question that has to be answered: neither side is chosen before. */
@Component({
  selector: 'yes-no',
  imports: [FieldMessage, Radio],
  template: `
    <fieldset>
      <legend class="qf-label">{{ question() }}</legend>
      @for (side of sides; track side) {
        <ng-radio
          [name]="name"
          [label]="side ? 'Yes' : 'No'"
          [value]="side"
          [selected]="field()().value()"
          (selectedChange)="picked.emit($event)"
        />
      }
      @if (field()().errors()[0]?.message; as text) {
        <field-message role="alert" [text]="text" />
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      margin: 0;
      padding: 0;
      border: 0;
    }
    legend {
      padding: 0;
      text-wrap: pretty;
    }
  `,
})
export class YesNo {
  readonly question = input.required<string>();
  /**
   * null means that the question is unanswered; it equals neither side, so no button is selected.
   */
  readonly field = input.required<FieldTree<boolean | null>>();
  readonly picked = output<boolean>();

  protected readonly name = `yes-no-${questions++}`;
  protected readonly sides = [true, false];
}
