/*
 * Renders one collapsible group of loan offers under a heading button. Its items exist in the page
 * just while the group is open, and whatever an item emits on applying is passed up together with
 * its offer.
 */
import { booleanAttribute, Component, input, linkedSignal, output } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import type { LenderRating, LoanOffer } from '../../../contract/offers.ts';
import { pageParts } from '../../shared/forms/page-parts';
import type { Pairs } from '../../shared/pixels/pixel';
import type { OfferGroup } from './car-loans';
import { type Application, LoanOfferItem } from '../../shared/listing/loan-offer';

/** Refinancing offers with the same term. The group can be collapsed. */
@Component({
  selector: 'offer',
  imports: [LoanOfferItem, pageParts],
  template: `
    <section class="qf-card">
      <h3>
        <button type="button" [attr.aria-expanded]="open()" (click)="open.set(!open())">
          {{ group().theadline }}
          <qf-icon [src]="caret" [class.up]="open()" />
        </button>
      </h3>
      @if (open()) {
        @for (offer of group().offers; track offer.offerId) {
          <loan-offer
            kind="car"
            [offer]="offer"
            [ratings]="ratings()"
            [position]="group().before + $index + 1"
            [queries]="queries()"
            [ask_first]="ask_first()"
            (applying)="applying.emit({ offer, ...$event })"
          />
        }
      }
    </section>
  `,
  styleUrl: 'groups.scss',
  styles: `
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: var(--qf-touch);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: left;
    }
    h3 {
      margin: -6px 0;
    }
    .up {
      rotate: 180deg;
    }
  `,
})
export class Offer {
  /**
   * `before` is the number of offers in earlier groups, which makes positions continue across
   * groups: with `before` 3, the second offer has index 1 and gets position 3 + 1 + 1 = 5.
   */
  readonly group = input.required<OfferGroup>();
  readonly ratings = input<Record<string, LenderRating>>({});
  readonly queries = input<Pairs>({});
  readonly expanded = input(false, { transform: booleanAttribute });
  /** See `loan-offer`. */
  readonly ask_first = input(false, { transform: booleanAttribute });
  /**
   * The item's event is merged with the offer, so a parent that listens to several groups needn't
   * look the offer up.
   */
  readonly applying = output<{ offer: LoanOffer } & Application>();

  /**
   * Starts from `expanded` and is then toggled by the button. A later change of `expanded`
   * overrides what the user chose.
   */
  protected readonly open = linkedSignal(() => this.expanded());
  protected readonly caret = caret;
}
