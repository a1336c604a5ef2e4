import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import sparkle from '@phosphor-icons/core/fill/seal-check-fill.svg';
import type { BestOfProduct } from '../../../contract/best-of.ts';
import { CreditCard } from '../../shared/cards/credit-card';
import { PrequalStart } from '../../shared/data/prequal-data';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ngTruncate } from '../../shared/display/truncate/ng-truncate';
import { pageParts } from '../../shared/forms/page-parts';
import { ngProduct } from '../../shared/listing/ng-product';
import { comparedIn } from '../../shared/listing/product-compare-bar';
import { hasSession } from '../../shared/session/user-session';
import { isWeb } from '../../shared/util/platform';
import { BestCompany } from './best-company';
import { BestOffer } from './best-offer';
import { ProductSchema } from './product-schema';
import { getFeatureCallOut, isApplyButtonVisible } from './rules';

/** One of the editors' picks, of any kind of product. Their opinion of it is above its button. */
@Component({
  selector: 'best-card',
  imports: [BestCompany, BestOffer, ngProduct, NgTemplateOutlet, ngTruncate, pageParts, ProductSchema, TouchGestures],
  templateUrl: 'best-card.html',
  styleUrl: 'best-card.scss',
})
export class ngBestCard {
  readonly card = input.required<BestOfProduct>();
  /** 1: a row that expands; 2: the whole box. */
  readonly version = input<1 | 2>(2);
  /** The number of picks in the list. */
  readonly total_items = input<number>();
  readonly section = input('');

  private readonly _scroller = inject(ScrollerService);
  protected readonly sparkle = sparkle;
  protected readonly is_web = isWeb();
  protected readonly credit_card = computed(() => {
    const { card } = this.card();
    return card && new CreditCard(card);
  });
  protected readonly callout_content = computed(() => getFeatureCallOut(this.card()));
  protected readonly can_apply = computed(() => isApplyButtonVisible(this.card(), hasSession()));
  protected readonly folded = computed(() => this.version() === 1 || this.card().COLLAPSE_COMMENT === 'Y');
  protected readonly learn_more = computed(() => (this.can_apply() ? '' : (this.card().DETAILS_HTML_PAGE ?? '')));
  protected readonly compare_category = computed(() => comparedIn(this.card().PDT_TYPE) ?? { base: '' });

  /** Scrolls to the explanation of how the picks are chosen. */
  protected GoToMetho(): void {
    const target = document.getElementById('method');
    if (!target) return;
    target.focus({ preventScroll: true });
    void this._scroller.scrollTo({ target, offset: 68 });
  }

  /** If the reader comes back to ask for personal rates, the request names the view that it started from. */
  protected SetPrequalViewId(view: string): void {
    const { $product, QF_AFFILIATE_LINK, PREQUAL } = this.card();
    if ($product === 'prsn' && QF_AFFILIATE_LINK === 'Y' && PREQUAL === 'Y') PrequalStart.keep({ view });
  }
}
