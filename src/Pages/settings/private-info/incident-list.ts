/*
 * Shows the entries it is given as rows of pickers and reports edits, removals and additions as
 * events; it stores no entries itself. An edit or a removal emits a whole new list through
 * `itemsChange`, and the rows follow once the parent passes that list back through `items`. `add`
 * carries no value, so the parent decides what a new entry contains.
 */
import { Component, input, output } from '@angular/core';
import remove from '@phosphor-icons/core/regular/trash.svg';
import type { DrivingIncident } from '../../../../contract/settings.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { months } from '../../../shared/util/dates';

/** A list of tickets, accidents or losses, with the kind and the date of each. */
@Component({
  selector: 'incident-list',
  imports: [pageParts],
  template: `
    <h3 class="qf-label">{{ title() }}</h3>
    @for (item of items(); track $index) {
      <div class="item" role="group" [attr.aria-label]="name() + ' ' + ($index + 1)">
        <ng-dropdown
          class="kind"
          placeholder="What happened"
          [items]="kinds()"
          [value]="item.type ?? ''"
          (valueChange)="_Change($index, { type: $event })"
        />
        <ng-dropdown
          placeholder="Month"
          usemap
          [items]="months"
          [itemsMap]="month_keys"
          [value]="item.month ? '' + item.month : ''"
          (valueChange)="_Change($index, { month: $event })"
        />
        <ng-dropdown
          placeholder="Year"
          [items]="years"
          [value]="item.year ? '' + item.year : ''"
          (valueChange)="_Change($index, { year: +$event })"
        />
        <button
          class="qf-icon-btn"
          type="button"
          [attr.aria-label]="'Remove ' + name().toLowerCase() + ' ' + ($index + 1)"
          (click)="itemsChange.emit(items().toSpliced($index, 1))"
        >
          <qf-icon [src]="remove" />
        </button>
      </div>
    } @empty {
      <p class="qf-support qf-muted">None</p>
    }
    <button class="qf-link" type="button" (click)="add.emit()">Add {{ name() }}</button>
  `,
  styles: `
    :host {
      display: block;
    }
    h3,
    p {
      margin: 0;
    }
    .item {
      display: grid;
      grid-template-columns: minmax(0, 1fr) minmax(0, 1fr) var(--qf-touch);
      gap: 8px;
      align-items: center;
      margin: 8px 0 16px;
    }
    .kind {
      grid-column: 1 / -1;
    }
    .qf-link {
      margin-top: 12px;
    }
  `,
})
export class IncidentList {
  readonly title = input.required<string>();
  /** The word for a single entry. */
  readonly name = input.required<string>();
  readonly kinds = input.required<readonly string[]>();
  readonly items = input.required<readonly DrivingIncident[]>();
  readonly itemsChange = output<DrivingIncident[]>();
  readonly add = output();

  protected readonly remove = remove;
  protected readonly months = months;
  /**
   * The month picker shows names but exchanges these keys, which start at "1". A month of 0 would
   * count as unanswered in the template, so the numbering can't start there.
   */
  protected readonly month_keys = months.map((_, i) => String(i + 1));
  /**
   * Computed once per component: seven texts from the current year backwards, so 2024 gives "2024"
   * to "2018". The template turns the picked text back into a number with `+`.
   */
  protected readonly years = Array.from({ length: 7 }, (_, i) => String(new Date().getFullYear() - i));

  /**
   * `change` holds just the edited field, so the entry's other fields, such as `incidentType`,
   * survive the copy. The input list and its entries are never mutated.
   */
  protected _Change(index: number, change: DrivingIncident): void {
    this.itemsChange.emit(this.items().map((item, i) => (i === index ? { ...item, ...change } : item)));
  }
}
