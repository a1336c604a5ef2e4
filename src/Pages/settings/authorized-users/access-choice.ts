/*
 * Offers two radio buttons that share one boolean: the first sets `edit` to false for viewing
 * only, the second sets it to true for viewing and changing.
 */
import { Component, model } from '@angular/core';
import { Radio } from '../../../shared/forms/toggles/radio';

/** What somebody may do on a shared account. */
@Component({
  selector: 'access-choice',
  imports: [Radio],
  template: `
    <fieldset>
      <legend class="qf-label">Access</legend>
      <ng-radio
        name="access"
        label="Can see everything"
        [value]="false"
        [selected]="edit()"
        (selectedChange)="edit.set(false)"
      />
      <ng-radio
        name="access"
        label="Can see and change everything"
        [value]="true"
        [selected]="edit()"
        (selectedChange)="edit.set(true)"
      />
    </fieldset>
  `,
  styles: `
    legend {
      padding: 0;
    }
    fieldset {
      margin: 0;
      padding: 0;
      border: 0;
    }
  `,
})
export class AccessChoice {
  /**
   * Required, so the parent has to bind it and thereby decides which button is selected at first.
   */
  readonly edit = model.required<boolean>();
}
