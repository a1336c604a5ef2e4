/*
 * Offers another card in a panel fixed to the bottom of the screen, which appears after a delay.
 * Two signals control it: one for whether it is there at all, the other for whether it is
 * unfolded. The card comes from the `popup` input, while the address to apply at and the handler
 * for applying are inherited from CardOffer. A tap on the sponsored label is passed to the parent.
 */
import { Component, computed, DestroyRef, inject, input, output, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-up.svg';
import cross from '@phosphor-icons/core/regular/x.svg';
import type { CardRecord } from '../../../contract/cards.ts';
import { CardActions } from '../../shared/cards/card-actions';
import { CardArt } from '../../shared/cards/card-art';
import { adPixel, CardOffer } from '../../shared/cards/card-offer';
import { CardOdds } from '../../shared/cards/card-odds';
import { CardSummary } from '../../shared/cards/card-summary';
import { CardTerms } from '../../shared/cards/card-terms';
import { cardCategory } from '../../shared/cards/compare/card-category';
import { CreditCard } from '../../shared/cards/credit-card';
import { CompareBarService } from '../../shared/compare/compare-bar-service';
import { pageParts } from '../../shared/forms/page-parts';

/** Milliseconds until the popup appears. */
const popup_timer = 2000;

/** Suggests another card at the bottom of the screen if this card's issuer doesn't pay us. It expands when tapped. */
@Component({
  selector: 'non-aff-popup-box',
  imports: [CardActions, CardArt, CardOdds, CardSummary, CardTerms, pageParts],
  template: `
    @if (shown()) {
      <aside aria-label="Another card" [class.js-opened]="opened()" [class.raised]="compares()">
        <div class="header-container">
          <button class="title" type="button" [attr.aria-expanded]="opened()" (click)="opened.set(!opened())">
            @if (!opened()) {
              <card-art [card]="card()" />
            }
            <span>
              <span class="qf-caption qf-muted">Consider instead</span>
              @if (!opened()) {
                <b>{{ card().getNameVO() }}</b>
              }
            </span>
            <qf-icon [src]="caret" />
          </button>
          <button class="qf-icon-btn" type="button" aria-label="Close" (click)="shown.set(false)">
            <qf-icon [src]="cross" />
          </button>
        </div>
        @if (opened()) {
          <div class="more">
            <card-summary [card]="card()" />
            <card-odds hide_odds [card]="card()" />
            <card-terms brief [card]="card()" />
            <card-actions [card-details]="false" [card]="card()" [address]="apply_url()" (applied)="OnApply()" />
            @if (card().isAffiliateLink()) {
              <button class="qf-link qf-support" type="button" (click)="sponsoredClick()">Sponsored</button>
            }
          </div>
        }
      </aside>
    }
  `,
  styles: `
    aside {
      position: fixed;
      inset: auto 0 0;
      z-index: var(--qf-z-sticky);
      max-height: 80dvh;
      overflow: auto;
      padding-bottom: env(safe-area-inset-bottom);
      border-radius: var(--qf-r-card) var(--qf-r-card) 0 0;
      background: var(--qf-raised);
      box-shadow: var(--qf-shadow-over);
      animation: rise var(--qf-move) var(--qf-ease);
    }
    /* Leaves room for the comparison bar below it. */
    .raised {
      bottom: calc(64px + env(safe-area-inset-bottom));
      padding-bottom: 0;
    }
    @keyframes rise {
      from {
        translate: 0 100%;
      }
    }
    .header-container {
      display: flex;
      align-items: center;
      padding: 4px 6px 4px 16px;
    }
    .title {
      flex: 1;
      display: flex;
      align-items: center;
      gap: 12px;
      min-width: 0;
      min-height: 56px;
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: left;
    }
    .title card-art {
      align-self: center;
      width: 48px;
      margin: 0;
      border-radius: 5px;
    }
    .title > span {
      flex: 1;
      display: grid;
      min-width: 0;
      line-height: 1.25;
    }
    .js-opened .title qf-icon {
      rotate: 180deg;
    }
    .more {
      display: grid;
      gap: 16px;
      padding: 8px 20px 16px;
    }
    .more button {
      justify-self: start;
    }
  `,
  hostDirectives: [adPixel],
  host: { 'non-aff-popup-box': '' },
})
export class ngNonAffPopupBox extends CardOffer {
  /**
   * The raw record of the suggested card, not of the card whose page this is.
   */
  readonly popup = input.required<CardRecord>();
  /**
   * Tells the parent that the reader tapped "Sponsored". The popup itself explains nothing.
   */
  readonly onSponsoredClick = output();

  readonly card = computed(() => new CreditCard(this.popup()));
  protected readonly caret = caret;
  protected readonly cross = cross;
  /**
   * False until the timer fires, and again after the close button. The timer fires once, so a
   * closed popup stays away as long as this component lives.
   */
  protected readonly shown = signal(false);
  /**
   * Folded, the popup shows the card's picture and name in its header. Unfolded, both give way to
   * the summary, odds, terms and actions below.
   */
  protected readonly opened = signal(false);
  private readonly _compare = inject(CompareBarService);
  /**
   * A single saved card is enough to raise the popup by 64 pixels plus the safe area, clear of the
   * comparison bar. The popup then drops its own bottom padding, since it no longer touches the
   * screen's edge.
   */
  protected readonly compares = computed(() => this._compare.getSavedProducts(cardCategory).length > 0);

  constructor() {
    super();
    // The wait starts when the component is created, not when the page has finished rendering.
    const timer = setTimeout(() => this.shown.set(true), popup_timer);
    // A reader may leave within the two seconds, and the timer would then still run for a
    // destroyed component. Clearing it after it has fired does nothing.
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }

  protected sponsoredClick(): void {
    // Folds the popup before the parent is told. Unfolded it can cover up to 80% of the screen's
    // height, and would hide much of whatever the parent shows in response.
    this.opened.set(false);
    this.onSponsoredClick.emit();
  }
}
