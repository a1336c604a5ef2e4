/*
 * Shows the position in a list and emits the wanted page through `go`, without changing its own
 * inputs. The parent has to pass the new `currentPage` back in; until then, the text and the
 * disabled buttons stay as they are.
 */
import { Component, input, output } from '@angular/core';
import { formatNumber } from '../util/numbers';

/** Links to the other pages of a list. Hidden if there is only one page. */
@Component({
  selector: 'listing-pager',
  template: `
    @if (totalPages() > 1) {
      <nav aria-label="Pages">
        <button
          class="qf-button tonal"
          type="button"
          [disabled]="currentPage() === 1"
          (click)="go.emit(currentPage() - 1)"
        >
          Previous
        </button>
        <span>Page {{ number(currentPage()) }} of {{ number(totalPages()) }}</span>
        <button
          class="qf-button tonal"
          type="button"
          [disabled]="currentPage() === totalPages()"
          (click)="go.emit(currentPage() + 1)"
        >
          Next
        </button>
      </nav>
    }
  `,
  styles: `
    nav {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 8px;
    }
    .qf-button {
      min-width: 104px;
      min-height: var(--qf-touch);
    }
  `,
})
export class ListingPager {
  /**
   * Counts from 1. On page 1 of 3, "Previous" is disabled and "Next" emits 2. On page 3, both
   * numbers are equal, which disables "Next".
   */
  readonly currentPage = input.required<number>();
  readonly totalPages = input.required<number>();
  readonly go = output<number>();

  protected readonly number = (value: number): string => formatNumber(value);
}
