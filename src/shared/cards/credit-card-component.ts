/*
 * Renders one offer from a raw record, with the odds, details, comparison check and advertising
 * note depending on the card and the inputs. The record becomes a CreditCard in a computed signal,
 * and the child components are handed that same object. Its fulldetails signal decides whether the
 * details are rendered and whether the host has the card-opened class. The address for applying
 * and the handling of a click come from the base class.
 */
import { booleanAttribute, Component, computed, input, numberAttribute } from '@angular/core';
import type { CardRecord } from '../../../contract/cards.ts';
import { CompareCheck } from '../compare/compare-check';
import type { Pairs } from '../pixels/pixel';
import { CardActions } from './card-actions';
import { CardDetails } from './card-details';
import { adPixel, CardOffer } from './card-offer';
import { CardOdds } from './card-odds';
import { CardRating } from './card-rating';
import { CardSummary } from './card-summary';
import { CardTerms } from './card-terms';
import { cardCategory } from './compare/card-category';
import { CreditCard } from './credit-card';

/**
 * The offer of a credit card, for any page.
 *
 *     <section credit-card [carddata]="record" [adview-totals]="3" [adview-position]="1"></section>
 */
@Component({
  selector: '[credit-card]',
  imports: [CardActions, CardDetails, CardOdds, CardRating, CardSummary, CardTerms, CompareCheck],
  template: `
    <card-summary [card]="card()" [noclick]="noclick()" [heading_level]="heading_level()" />
    <div class="standing">
      <card-rating [card]="card()" />
      @if (!card().isPrepaid()) {
        <card-odds [card]="card()" [my_score]="my_score()" [hide_odds]="hide_odds()" />
      }
    </div>
    <card-terms [card]="card()" />
    <card-actions
      [card]="card()"
      [address]="apply_url()"
      [card-details]="allow_details()"
      [labels]="labels()"
      (applied)="OnApply()"
    />
    @if (card().fulldetails()) {
      <card-details [card]="card()" />
    }
    @if (compare()) {
      <compare-check
        class="compare"
        label="Compare"
        [category]="category"
        [item]="{ id: card().pid, name: card().getNameVO(), issuer: card().getIssuer() }"
      />
    }
    @if (ad_note()) {
      <p class="qf-caption qf-muted">This is an advertisement: {{ card().getIssuer() }} may pay us when you apply.</p>
    }
  `,
  styleUrl: 'card-tile.scss',
  hostDirectives: [adPixel],
  host: { '[attr.aria-label]': 'card().getNameVO()', '[class.card-opened]': 'card().fulldetails()' },
})
export class CreditCardComponent extends CardOffer {
  readonly carddata = input.required<CardRecord>();
  /** More parameters for the link to apply. */
  readonly apply_click_param = input<Pairs>({}, { alias: 'apply-utm' });
  /**
   * As with the other switches here, the bare attribute means true and the text "false" means
   * false.
   */
  readonly allow_details = input(true, { alias: 'card-details', transform: booleanAttribute });
  /**
   * Makes no difference for prepaid cards, as their odds are not rendered at all.
   */
  readonly hide_odds = input(false, { alias: 'hide-odds', transform: booleanAttribute });
  /** For pages without a disclosure below the offers. */
  readonly ad_note = input(false, { alias: 'ad-note', transform: booleanAttribute });
  /** The card can be added to the comparison. The page must have the comparison bar. */
  readonly compare = input(false, { transform: booleanAttribute });
  /**
   * The attribute's text is turned into a number. Text that isn't one gives NaN, not the default
   * of 3.
   */
  readonly heading_level = input(3, { alias: 'heading-level', transform: numberAttribute });
  readonly noclick = input(false, { transform: booleanAttribute });
  /** The texts of the button that opens the details, and of the same button when it closes them. */
  readonly labels = input(['Show Details', 'Hide Details']);
  /**
   * Only the starting state: the card's own signal can change afterwards.
   */
  readonly force_show_details = input(false, { alias: 'force-show-details', transform: booleanAttribute });

  /**
   * A new record or a change of force_show_details makes a new card, and the details go back to
   * their starting state. Passing undefined keeps the constructor's default for the viewer, which
   * is taken from the session.
   */
  readonly card = computed(() => new CreditCard(this.carddata(), undefined, this.force_show_details()));
  protected readonly category = cardCategory;
  /**
   * Puts the parameters from apply-utm in place of the base class's value.
   */
  protected override readonly utm = computed(() => this.apply_click_param());
}
