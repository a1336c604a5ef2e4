import { Component, input, linkedSignal, output } from '@angular/core';
import pin from '@phosphor-icons/core/regular/map-pin.svg';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import { getLocation } from '../../shared/data/location-search';
import { AutoComplete } from '../../shared/forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../shared/forms/autocomplete/suggestion';
import { pageParts } from '../../shared/forms/page-parts';

/** A field for the place to search. Members can also type places that aren't suggested. */
@Component({
  selector: 'location-field',
  imports: [AutoComplete, pageParts],
  template: `
    <form role="search" (submit)="$event.preventDefault(); searchLocation(field.value)">
      <div class="qf-field">
        <qf-icon [src]="pin" />
        <input
          #field
          type="text"
          placeholder="City and state"
          aria-label="City and state"
          [value]="typed()"
          [ngAcSrc]="getLocation"
          (focus)="field.select()"
          (input)="typed.set(field.value)"
          (ngAcSelect)="_Take($event)"
        />
        <button class="qf-icon-btn" type="submit" aria-label="Search this place">
          <qf-icon [src]="search" />
        </button>
      </div>
    </form>
  `,
  styles: `
    .qf-field > qf-icon {
      margin-left: 16px;
      color: var(--qf-muted);
    }
    input {
      padding-left: 10px !important;
    }
  `,
})
export class LocationField {
  readonly location = input.required<string>();
  readonly locationChange = output<string>();

  protected readonly pin = pin;
  protected readonly search = search;
  protected readonly getLocation = getLocation;
  protected readonly typed = linkedSignal(() => this.location());

  protected _Take(place: Suggestion): void {
    this.typed.set(valueOf(place));
    this.searchLocation(valueOf(place));
  }

  protected searchLocation(place: string): void {
    if (place.trim() !== this.location()) this.locationChange.emit(place.trim());
  }
}
