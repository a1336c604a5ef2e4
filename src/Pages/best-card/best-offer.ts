/*
 * Lays out one credit card: summary and rating, then the actions, then details that appear while
 * the card's `fulldetails()` is true. The terms and the opinion are written once, as the `facts`
 * template, and placed above the actions or, when folded, inside the details, so they never show
 * twice. The apply address and the handler for a click come from the base class.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, input, type TemplateRef } from '@angular/core';
import { CardActions } from '../../shared/cards/card-actions';
import { CardDetails } from '../../shared/cards/card-details';
import { adPixel, CardOffer } from '../../shared/cards/card-offer';
import { CardOdds } from '../../shared/cards/card-odds';
import { CardRating } from '../../shared/cards/card-rating';
import { CardSummary } from '../../shared/cards/card-summary';
import { CardTerms } from '../../shared/cards/card-terms';
import { cardCategory } from '../../shared/cards/compare/card-category';
import type { CreditCard } from '../../shared/cards/credit-card';
import { CompareCheck } from '../../shared/compare/compare-check';

/** A credit card among the picks: its costs and rewards, the editors' opinion, and a link to apply. */
@Component({
  selector: '[best-offer]',
  imports: [CardActions, CardDetails, CardOdds, CardRating, CardSummary, CardTerms, CompareCheck, NgTemplateOutlet],
  template: `
    <card-summary [card]="card()" />
    <div class="standing">
      <card-rating [card]="card()" />
      <card-odds hide_odds [card]="card()" />
    </div>
    @if (!folded()) {
      <ng-container [ngTemplateOutlet]="facts" />
    }
    <card-actions
      [card]="card()"
      [address]="can_apply() ? apply_url() : ''"
      [labels]="labels()"
      (applied)="OnApply()"
    />
    @if (card().fulldetails()) {
      @if (folded()) {
        <ng-container [ngTemplateOutlet]="facts" />
      }
      <card-details [card]="card()" />
    }
    <compare-check
      label="Compare"
      [category]="category"
      [item]="{ id: card().pid, name: card().getNameVO(), issuer: card().getIssuer() }"
    />

    <ng-template #facts>
      <card-terms brief with-fee [card]="card()" />
      <ng-container [ngTemplateOutlet]="thoughts()" />
    </ng-template>
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }
    .standing {
      display: grid;
      gap: 8px;
    }
    /* The tap target is taller than the visible control. */
    compare-check {
      margin: -8px 0;
    }
  `,
  hostDirectives: [adPixel],
  host: { '[attr.aria-label]': 'card().getNameVO()' },
})
export class BestOffer extends CardOffer {
  readonly card = input.required<CreditCard>();
  /**
   * The parent's template for the opinion. It is rendered inside `facts`, so it moves with the
   * terms when `folded` changes.
   */
  readonly thoughts = input.required<TemplateRef<unknown>>();
  /**
   * When false, the actions get an empty address in place of the apply link; the rest of the box
   * stays the same.
   */
  readonly can_apply = input(true);
  /** Moves the facts and the editors' opinion into the expandable details. */
  readonly folded = input(false, { transform: booleanAttribute });

  /**
   * A template can read members of its class but not imports, hence this field.
   */
  protected readonly category = cardCategory;
  /**
   * The first text is for closed details and the second for open ones. Folded, the first mentions
   * the editor's thoughts, because they are hidden until the details open.
   */
  protected readonly labels = computed(() =>
    this.folded()
      ? ["Editor's Thoughts & More Details", 'Show Less']
      : ['Pros, Cons & More Details', 'Hide Card Details'],
  );
}
