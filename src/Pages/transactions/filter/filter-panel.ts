/*
 * Shows one filter or several in a dialog and collects the changes without touching the filter
 * that was passed in. The lists all read the same working filter, and each change replaces it as a
 * whole, so a later list builds on what an earlier one set. Apply closes the dialog with that
 * complete filter, while a request to link an account closes it with no filter at all.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { TransactionFilter } from '../../../../contract/transactions.ts';
import { defaultInvestmentFilter } from '../../../shared/money/_utils';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { type FilterName, filterNames, filters } from './choices';
import { differs } from './filter-address';
import { FilterList } from './filter-list';
import { namesOf, tagText } from './filter-rules';

export interface FilterPanelData {
  filter: TransactionFilter;
  /** The filter to show. If missing, all filters are shown. */
  name?: FilterName;
  /** Filters that don't apply to this member. */
  without?: FilterName[];
}

/** The new filter, or a request to link an account. */
export type FilterPanelResult = { filter: TransactionFilter } | { sync: true };

/** The filters on phones. They are changed on a copy, which only applies when the member confirms. */
@Component({
  selector: 'filter-panel',
  imports: [FilterList],
  template: `
    <div class="qf-dialog">
      <h2>{{ title() }}</h2>
      <div class="lists">
        @for (name of names(); track name) {
          @if (names().length > 1) {
            <details>
              <summary>
                <span>{{ filters[name].title }}</span>
                <span class="value qf-muted">{{ value(name) }}</span>
              </summary>
              <filter-list [name]="name" [filter]="tempFilter()" (filterChange)="Set($event)" (manage)="Sync()" />
            </details>
          } @else {
            <filter-list [name]="name" [filter]="tempFilter()" (filterChange)="Set($event)" (manage)="Sync()" />
          }
        }
      </div>
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" [disabled]="!changed()" (click)="ResetTempFilter()">
          Reset
        </button>
        <button class="qf-button" type="button" (click)="closeDialog?.({ filter: tempFilter() })">Apply</button>
      </div>
    </div>
  `,
  styleUrl: 'filter-panel.scss',
})
export class FilterPanel extends OverlayContent<FilterPanelData, FilterPanelResult> {
  protected readonly filters = filters;
  private readonly _names = namesOf(inject(TransactionsService));
  private readonly _edited = signal<TransactionFilter | null>(null);

  /**
   * Null means that nothing was changed yet, so the lists start from the filter that was passed
   * in.
   */
  protected readonly tempFilter = computed(() => this._edited() ?? this.data().filter);
  /**
   * The comparison is with the filter at opening, not with an empty one: a filter that was already
   * active doesn't enable Reset by itself.
   */
  protected readonly changed = computed(() => differs(this.tempFilter(), this.data().filter, defaultInvestmentFilter));
  protected readonly names = computed(() => {
    const { name, without = [] } = this.data();
    // The names come from the filter at opening, not from the edited one, so sections don't come
    // and go while the member is choosing. A requested name is shown even if it is in `without`.
    return name ? [name] : filterNames(this.data().filter).filter((filter_name) => !without.includes(filter_name));
  });
  protected readonly title = computed(() => {
    const { name } = this.data();
    return name ? filters[name].title : 'Filters';
  });

  protected value(name: FilterName): string {
    return tagText(this.tempFilter(), name, this._names);
  }

  protected Set(filter: TransactionFilter): void {
    this._edited.set(filter);
  }

  protected ResetTempFilter(): void {
    // Goes back to the filter at opening, so filters that were active then stay active.
    this._edited.set(null);
  }

  protected Sync(): void {
    // Changes that were not applied are lost here, because this result carries no filter.
    this.closeDialog?.({ sync: true });
  }
}
