/*
 * Shows a table through a chain of computed steps: the rows that match the search term, those rows
 * in order, and then the first ten or all of them. The reader's actions only set signals at the
 * start of the chain, and the rest follows. The download branches off before the cut, so it
 * doesn't depend on whether the table is expanded.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import type { EduTable } from '../../../contract/education.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { Toast } from '../../shared/overlay/toast';
import { plainText } from '../../shared/util/sanitize';
import { csvFile } from '../../shared/util/csv';
import { type Order, sortRows } from './sortable-table';

type Header = EduTable['list']['headers'][number];

/** A table that can be searched by one column and sorted by any. It is short until the reader expands it. */
@Component({
  selector: 'edu-table-search',
  imports: [pageParts],
  templateUrl: 'edu-table-search.html',
  styleUrl: 'edu-table-search.scss',
})
export class EduTableSearch {
  readonly items = input.required<EduTable['list']>();
  /** The index of the column that the search looks at. */
  readonly index = input(0);
  readonly download = input(false);

  protected readonly search = search;
  protected readonly limit = 10;
  protected readonly show_all = signal(false);
  protected readonly term = signal('');
  /**
   * Starts at the column that the data marks as sorted, or at -1 if there is none. A tap on a
   * header overrides it until new items arrive.
   */
  protected readonly sorted_by = linkedSignal(() => this.items().headers.findIndex((header) => header.sorted_by));
  protected readonly sorting = signal<Order>('asc');

  protected readonly search_label = computed(
    () => `Search by ${plainText(this.items().headers[this.index()]?.text).toLowerCase()}`,
  );
  /**
   * Cells are compared without markup or case, so "ohio" finds a bold "Ohio". An empty term is
   * part of every text and keeps all rows.
   */
  private readonly _matches = computed(() => {
    const term = this.term().trim().toLowerCase();
    return this.items().rows.filter((row) => plainText(row[this.index()]).toLowerCase().includes(term));
  });
  /**
   * At -1 the rows stay in the order of the data.
   */
  protected readonly itemsTable = computed(() => {
    const column = this.sorted_by();
    return column < 0 ? this._matches() : sortRows(this._matches(), (row) => plainText(row[column]), this.sorting());
  });
  protected readonly rows = computed(() =>
    this.show_all() ? this.itemsTable() : this.itemsTable().slice(0, this.limit),
  );
  private readonly _toast = inject(Toast);

  protected SortToggle(header: Header, column: number): void {
    // Must be worked out before sorted_by changes. A tap on another column sorts it ascending, a
    // second tap descending, a third ascending again.
    const again = this.items().headers.indexOf(header) === this.sorted_by();
    this.sorting.set(again && this.sorting() === 'asc' ? 'desc' : 'asc');
    this.sorted_by.set(column);
  }

  protected ToggleMore(): void {
    this.show_all.update((all) => !all);
  }

  /** Downloads all matching rows in their current order. */
  protected async DownloadCSV(): Promise<void> {
    const { saveFile } = await import('../../shared/data/save-file');
    // Takes itemsTable, not rows: with 25 matches and 10 on screen, the file gets the header row
    // and 25 more.
    const rows = [this.items().headers.map(({ text }) => text), ...this.itemsTable()];
    const file = csvFile(rows.map((row) => row.map(plainText)));
    await saveFile(file, 'quillfin-data.csv', 'text/csv').catch(() =>
      this._toast.Show('The file couldn’t be saved. Please try again.'),
    );
  }
}
