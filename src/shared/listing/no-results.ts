import { Component, input, output } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import type { FilterTag } from './filters';

/** Replaces an empty list. It says what was searched for, and can reset the filters. */
@Component({
  selector: 'no-results',
  imports: [pageParts],
  template: `
    <section class="qf-card" aria-label="No results">
      <div class="qf-state">
        <qf-plume kind="begin" />
        @if (unknown_place(); as place) {
          <p>We don’t know a place called “{{ place }}”. Please check the spelling.</p>
        } @else {
          <p>
            We're sorry, but after searching our extensive database, we were unable to locate any {{ type() }} that
            match the following criteria:
            @for (tag of tags(); track tag.id) {
              <b>{{ tag.text }}</b>{{ $last ? '' : ', ' }}
            } @empty {
              <b>{{ otherwise() }}</b>
            }
          </p>
        }
        <button class="qf-button" type="button" (click)="resetFilter.emit()">Reset Filters</button>
      </div>
    </section>
  `,
})
export class NoResults {
  /** The name of the listed products. */
  readonly type = input.required<string>();
  readonly tags = input.required<readonly FilterTag[]>();
  /** The text if no filter is set. */
  readonly otherwise = input('');
  /** The place that was searched, if there is none with this name. */
  readonly unknown_place = input('');
  readonly resetFilter = output();
}
