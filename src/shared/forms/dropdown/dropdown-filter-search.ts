import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import { BehaviorSubject, map, mergeMap, timer } from 'rxjs';
import { DropDownFilterBase } from './dropdown-filter';
import { FilterHead } from './filter-head';

/** A filter with many choices. The page gets the search text, and shows the choices that match. */
@Component({
  selector: 'ng-dropdown-filter-search',
  imports: [FilterHead, NgTemplateOutlet],
  template: `
    <filter-head [dropdown]="this" />
    <ng-template #list>
      <div class="qf-options">
        <div class="qf-field">
          <input
            #field
            type="search"
            [placeholder]="inputplaceholder()"
            [attr.aria-label]="inputplaceholder()"
            [value]="search"
            (input)="FilterInputSearch(field.value)"
          />
        </div>
        @if (!noselection()) {
          <button class="qf-link" type="button" (click)="removeSelected($event)">Clear the filter</button>
        }
        <ng-content />
        <ng-container *ngTemplateOutlet="template(); context: context()" />
      </div>
    </ng-template>
  `,
})
export class DropDownFilterSearch extends DropDownFilterBase {
  readonly inputplaceholder = input('Search...');

  private readonly _search = new BehaviorSubject('');
  // `timer` is already part of the first script. `delay` would make that script larger.
  readonly filterSearch = outputFromObservable(this._search.pipe(mergeMap((text) => timer(250).pipe(map(() => text)))));

  get search(): string {
    return this._search.value;
  }

  FilterInputSearch(text: string): void {
    this._search.next(text);
  }

  override controlList(event?: Event, force?: boolean): void {
    super.controlList(event, force);
    if (this.opened()) this._search.next('');
  }

  /** Keeps the panel open after a tap inside it that would close it. */
  KeepOpen(event?: Event): void {
    event?.stopPropagation();
    setTimeout(() => void this.open());
  }
}
