/*
 * Draws the five fields of an address that belong to a form of the parent. Typing writes straight
 * into the parent's fields, and the component keeps no copy, validates nothing and sends nothing.
 * The apartment warning works in both directions: the parent switches it on, and the button in it
 * only reports the member's wish back.
 */
import { Component, input, output } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { pageParts } from '../../shared/forms/page-parts';

/**
 * These names serve the current and the new address alike. A parent with fields such as street2
 * and zip2 has to map them to street and zip.
 */
type Part = 'street' | 'aptno' | 'city' | 'state' | 'zip';

/** The fields of a home address, with a warning if the apartment number looks wrong. */
@Component({
  selector: 'home-address',
  imports: [pageParts],
  template: `
    <qf-text-field
      [label]="is_new() ? 'New street address' : 'Street address'"
      [autocomplete]="is_new() ? 'off' : 'address-line1'"
      [formField]="fields().street"
    />
    <qf-text-field
      [label]="is_new() ? 'New apartment (optional)' : 'Apartment (optional)'"
      [autocomplete]="is_new() ? 'off' : 'address-line2'"
      [formField]="fields().aptno"
    />
    @if (apt_warning()) {
      <p class="qf-banner warn" role="alert">
        <span>
          Please enter a valid apartment number. To continue anyway, please
          <button class="qf-link plain" type="button" (click)="bypass.emit()">click here</button>
        </span>
      </p>
    }
    <qf-text-field
      [label]="is_new() ? 'New city' : 'City'"
      [autocomplete]="is_new() ? 'off' : 'address-level2'"
      [formField]="fields().city"
    />
    <div class="pair">
      <qf-text-field
        [label]="is_new() ? 'New state' : 'State'"
        placeholder="NY"
        [autocomplete]="is_new() ? 'off' : 'address-level1'"
        [formField]="fields().state"
      />
      <qf-text-field
        [label]="is_new() ? 'New zip code' : 'Zip code'"
        inputmode="numeric"
        [autocomplete]="is_new() ? 'off' : 'postal-code'"
        [formField]="fields().zip"
      />
    </div>
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      margin: 0;
    }
    .pair {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--qf-3);
      align-items: start;
    }
  `,
})
export class HomeAddress {
  /**
   * All five parts are required, since the template binds each of them without a check. With
   * is_new set, the labels change and autocomplete is off, so that the browser isn't invited to
   * fill in a stored address.
   */
  readonly fields = input.required<Record<Part, FieldTree<string>>>();
  /** This is the address that the member has moved to. Their former one is asked for separately. */
  readonly is_new = input(false);
  /**
   * The parent decides when the number looks wrong. Emitting bypass doesn't hide the warning; it
   * stays until the parent sets this to false.
   */
  readonly apt_warning = input(false);
  /** The member says that the apartment number is right. */
  readonly bypass = output();
}
