/*
 * Renders one plan as a card from its `card` input, in which the price texts and the button's
 * label and action are already worked out. The card only reports clicks: the main button emits its
 * ad directive through `choose`, and the link under the short list emits `showAll`. The parent has
 * to act on these and then set `submitting` or `all` to change what the card shows.
 */
import { Component, computed, input, output } from '@angular/core';
import check from '@phosphor-icons/core/regular/check.svg';
import { pageParts } from '../../../shared/forms/page-parts';
import type { FeatureGroup } from '../../../shared/plans/plan-features';
import { priceParam } from '../../../shared/plans/plan-names';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import type { Pairs } from '../../../shared/pixels/pixel';
import { FeatureBenefits } from '../../../shared/premium/premium-feature-ov/feature-benefits';
import type { Choice, PriceLines } from './plan-choice';

export interface ShownCard {
  /**
   * Also forms the heading's id, so two cards with the same key on a page would clash. `basic` has
   * no † after its price, and `premium-express` gets the tonal button whatever its choice does.
   */
  key: 'basic' | 'premium' | 'premium_plus' | 'premium-express';
  name: string;
  price: PriceLines;
  /** The nickname of the price. */
  nickname?: string;
  /**
   * A `does` of null disables the button. Any value but `buy` sets `ad-disabled`, yet a click for
   * `change` or `pay` still emits `choose`.
   */
  choice: Choice;
  /** The most important features, in a few words each. */
  best: readonly string[];
  /** All features of the plan. */
  features: FeatureGroup[];
}

/** A plan with its price, its features, and a button to buy it or switch to it. */
@Component({
  selector: 'plan-card',
  imports: [AdPixelViewDirective, FeatureBenefits, pageParts],
  template: `
    <section class="qf-card" [attr.aria-labelledby]="'plan-' + card().key">
      <div class="qf-card-head">
        <h2 [id]="'plan-' + card().key">{{ card().name }}</h2>
        @if (card().price.badge; as text) {
          <span class="qf-tag good">{{ text }}</span>
        }
      </div>
      <ng-content />
      <div class="price">
        @if (card().price.list; as list) {
          <s class="qf-muted">{{ list }}</s>
        }
        <span class="qf-figure-lg">{{ card().price.amount }}</span>
        <span>{{ card().price.after }}{{ card().key === 'basic' ? '' : '†' }}</span>
      </div>
      <div class="qf-support qf-muted">{{ card().price.terms }}</div>
      <button
        #ad="adPixel"
        class="qf-button"
        ad-pixel
        type="button"
        ad-type="upgrade"
        [class.tonal]="card().choice.does === 'change' || card().key === 'premium-express'"
        [adview-section]="card().key + '-button'"
        [addl-queries]="queries()"
        [ad-disabled]="card().choice.does !== 'buy'"
        [disabled]="!card().choice.does"
        [busy]="submitting()"
        (click)="choose.emit(ad)"
      >
        {{ card().choice.label }}
      </button>
      @if (all()) {
        <feature-benefits [groups]="card().features" />
      } @else if (card().best.length) {
        <ul>
          @for (feature of card().best; track feature) {
            <li><qf-icon [src]="check" />{{ feature }}</li>
          }
        </ul>
        @if (card().features.length) {
          <button class="qf-link" type="button" (click)="showAll.emit()">View all features</button>
        }
      }
    </section>
  `,
  styleUrl: 'plan-card.scss',
})
export class PlanCard {
  readonly card = input.required<ShownCard>();
  /**
   * Replaces the short list with the full feature groups.
   */
  readonly all = input(false);
  readonly submitting = input(false);
  readonly choose = output<AdPixelViewDirective>();
  readonly showAll = output();

  /**
   * Templates can only reach members of the class, so the imported icon needs a field.
   */
  protected readonly check = check;
  protected readonly queries = computed((): Pairs => {
    const { nickname } = this.card();
    // A missing or empty nickname leaves the parameter out instead of sending it empty.
    return nickname ? { upgview_plan_id: priceParam(nickname) } : {};
  });
}
