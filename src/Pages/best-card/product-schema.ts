/*
 * Writes a card's name, price, rate, issuer and rating as schema.org microdata in a hidden
 * element. Fee and rate arrive as free text, so `GetMaxPercentage` picks one number from each.
 */
import { Component, computed, input } from '@angular/core';
import type { CreditCard } from '../../shared/cards/credit-card';
import { GetMaxPercentage } from './rules';

/** Describes a card to search engines. Nothing of it is visible. */
@Component({
  selector: 'product-schema',
  template: `
    <meta itemprop="name" [attr.content]="card().getNameVO()" />
    <meta itemprop="annualPercentageRate" [attr.content]="rate()" />
    <span itemprop="offers" itemscope itemtype="https://schema.org/Offer">
      <meta itemprop="price" [attr.content]="price()" />
      <meta content="USD" itemprop="priceCurrency" />
      <span itemprop="offeredBy" itemscope itemtype="https://schema.org/Organization">
        <meta itemprop="name" [attr.content]="card().getIssuer()" />
      </span>
    </span>
    @if (card().getRating() > 0) {
      <span itemprop="aggregateRating" itemscope itemtype="https://schema.org/AggregateRating">
        <meta itemprop="ratingValue" [attr.content]="card().getRating()" />
        <meta itemprop="reviewCount" [attr.content]="card().getVotes() || 1" />
        <meta content="5" itemprop="bestRating" />
        <meta content="1" itemprop="worstRating" />
      </span>
    }
  `,
  host: { hidden: '', itemscope: '', itemtype: 'https://schema.org/CreditCard' },
})
export class ProductSchema {
  readonly card = input.required<CreditCard>();
  /**
   * The lowest fee counts: "None 1st yr, $95 after that" gives 0. A text without a number also
   * gives 0.
   */
  protected readonly price = computed(() => GetMaxPercentage(this.card().getAnnualFee(), 'min') ?? 0);
  /**
   * The highest rate counts: "14.99% - 24.99%" gives 24.99. Without a number the content is empty,
   * not 0.
   */
  protected readonly rate = computed(() => GetMaxPercentage(this.card().getRegularPurchaseApr()) ?? '');
}
