/*
 * Fills the place of a list that has no rows to show yet. One computed value decides between the
 * two views: a failure in the shared TransactionPages gives an error with a Retry button, and its
 * absence gives grey placeholder rows. The parent does the actual loading when retry is emitted.
 */
import { Component, computed, inject, output } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { problemOf } from '../../shared/page/page-problem';
import { TransactionPages } from './transaction-pages';

/** Shown instead of a list that is loading or has failed to load. */
@Component({
  selector: 'list-wait',
  imports: [pageParts],
  template: `
    @if (problem(); as why) {
      <div class="qf-state" role="alert">
        <qf-plume kind="broken" />
        <h2>{{ why.text }}</h2>
        <p>{{ why.reason }}</p>
        <button class="qf-button" type="button" [busy]="pages.isTransactionFetching()" (click)="retry.emit()">
          Retry
        </button>
      </div>
    } @else {
      <div class="loading" role="status">
        <span class="qf-skeleton totals"></span>
        <span class="qf-skeleton day"></span>
        <div class="qf-card qf-rows">
          @for (row of [1, 2, 3, 4, 5, 6]; track row) {
            <div class="qf-row">
              <span class="qf-skeleton tile"></span>
              <span class="qf-row-main"><span class="qf-skeleton text"></span></span>
              <span class="qf-skeleton amount"></span>
            </div>
          }
        </div>
        <span class="hint">Loading transactions</span>
      </div>
    }
  `,
  styleUrl: 'list-wait.scss',
})
export class ListWait {
  readonly retry = output();
  protected readonly pages = inject(TransactionPages);
  /**
   * Stays falsy while there is no failure, which sends the template to its placeholder branch. The
   * button's busy state is read separately, so the error can stay visible during a retry.
   */
  protected readonly problem = computed(() => {
    const failure = this.pages.failed();
    return failure && problemOf(failure);
  });
}
