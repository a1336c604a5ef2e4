/*
 * Renders what follows the last row of a list. It reads the shared TransactionPages: a failed
 * attempt to load more shows a message whose Retry calls that store directly, and page buttons
 * appear once the store's left count has reached zero. A click on a page button loads nothing
 * here; it only hands the key to the parent.
 */
import { Component, inject, input, output } from '@angular/core';
import type { PagerButton } from './pager';
import { TransactionPages } from './transaction-pages';

/** The end of a list: links to its other pages, or an error if the next rows couldn't be loaded. */
@Component({
  selector: 'list-end',
  template: `
    @if (pages.more_failed()) {
      <p role="alert">
        The next transactions couldn't be loaded.
        <button class="qf-link" type="button" (click)="pages.More()">Retry</button>
      </p>
    }
    @if (pages.left() <= 0 && buttons().length) {
      <nav aria-label="Pages">
        @for (button of buttons(); track button.key) {
          <button
            class="qf-chip"
            type="button"
            [class.on]="button.disabled"
            [disabled]="button.disabled"
            [attr.aria-current]="button.disabled ? 'page' : null"
            (click)="paginate.emit(button.key)"
          >
            {{ button.title }}
          </button>
        }
      </nav>
    }
  `,
  styles: `
    p {
      text-align: center;
    }
    nav {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: 8px;
      margin-top: 24px;
    }
  `,
})
export class ListEnd {
  readonly buttons = input.required<PagerButton[]>();
  /**
   * Passes 'prev' and 'next' on unchanged, so the receiver has to turn them into a number relative
   * to its current page.
   */
  readonly paginate = output<PagerButton['key']>();

  protected readonly pages = inject(TransactionPages);
}
