/*
 * Shows progress and a line about the offers found so far. Each new total is compared with the one
 * before it, so the line can announce what was added rather than repeat the total.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import { foundLine } from '../../shared/listing/loan-texts';

/**
 * If more is true, count holds only the offers added since the previous total.
 */
interface Result {
  count: number;
  more: boolean;
}

/** Shown while lenders are being asked: the progress, and how many offers have arrived. */
@Component({
  selector: 'loan-loading',
  imports: [pageParts],
  template: `
    <div class="qf-card qf-ink">
      <h2>{{ progressPercent() < 100 ? 'Looking for your best offers' : 'All lenders have answered' }}</h2>
      <div
        role="progressbar"
        aria-label="Lenders that have answered"
        aria-valuemin="0"
        aria-valuemax="100"
        [attr.aria-valuenow]="progressPercent()"
      >
        <qf-quill-bar [share]="progressPercent() / 100" />
      </div>
      <p role="status">{{ line() }}</p>
    </div>
  `,
  styles: `
    .qf-card {
      display: grid;
      gap: 12px;
    }
    h2 {
      margin: 0;
      font-size: 1.25rem;
      font-weight: 640;
    }
    p {
      min-height: 1.5em;
      margin: 0;
      font-weight: 620;
    }
  `,
})
export class LoanLoading {
  readonly offers = input.required<number>();
  readonly progressPercent = input.required<number>();

  private readonly _result = linkedSignal<number, Result>({
    source: this.offers,
    // Totals of 0, 3 and 5 give 0, then 3, then 2 more. A previous total of 0 is treated like
    // none, so the first offers to arrive aren't called additional.
    computation: (offers, before) =>
      before?.source ? { count: offers - before.source, more: true } : { count: offers, more: false },
  });
  protected readonly line = computed(() => {
    const { count, more } = this._result();
    return count ? foundLine(count, more) : 'No offers yet. We’re still asking.';
  });
}
