/*
 * Introduces partner loans with a short text and hands the groups, ratings and pixel values on to
 * the list below it. The text adapts to the data: it mentions approval odds if at least one offer
 * in some group has a rating, and it ends with a button instead of a full stop if `can_ask` is
 * set.
 */
import { Component, computed, input, output } from '@angular/core';
import type { OffersRecord } from '../../../contract/offers.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import type { Pairs } from '../../shared/pixels/pixel';
import { LoanGroups } from './loan-groups';

/** Loans that partners offer to everyone, without a request. */
@Component({
  selector: 'partner-loans',
  imports: [LoanGroups, TouchGestures],
  template: `
    <div>
      <h2>Picked for you</h2>
      <p class="qf-muted">
        We selected the following offers{{ has_odds() ? ' based on your likelihood of getting approved' : '' }}.
        Alternatively,
        <a zing-url href="/personal-loans?utm_action=view-all&amp;utm_page=offers">view all offers</a>
        available on Quillfin{{ can_ask() ? ' or ' : '.' }}
        @if (can_ask()) {
          <button class="qf-link plain" type="button" (click)="prequalify.emit()">see your prequalified offers</button>.
        }
      </p>
    </div>
    <loan-groups [groups]="offer().personalLoansEd" [ratings]="offer().ratings" [queries]="queries()" />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-3);
    }
    div {
      padding: 8px 4px 0;
    }
    h2 {
      margin: 0;
      font-size: 1.25rem;
      font-weight: 640;
      line-height: 1.3;
    }
    p {
      margin: 4px 0 0;
    }
    button {
      text-decoration: underline;
    }
  `,
})
export class PartnerLoans {
  /**
   * Supplies both the groups and the ratings. A single rated offer among all groups is enough to
   * change the introduction.
   */
  readonly offer = input.required<OffersRecord>();
  readonly queries = input<Pairs>({});
  /** Offers a button for checking which loans the member prequalifies for. */
  readonly can_ask = input(false);
  /**
   * Carries no value and leads nowhere by itself; the parent decides what follows a click on the
   * button, which exists just while `can_ask` is true.
   */
  readonly prequalify = output();

  /** Nobody knows how likely it is for members without a score. */
  protected readonly has_odds = computed(() =>
    this.offer().personalLoansEd.some(({ offers }) => offers.some(({ approvalOddsRating }) => approvalOddsRating)),
  );
}
