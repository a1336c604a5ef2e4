/*
 * Shows the price line it is given, a feature list that stays folded until asked for, and the
 * buttons projected by the parent. It emits nothing itself, so what happens next is up to those
 * buttons.
 */
import { Component, input, signal } from '@angular/core';
import { premiumFeatures } from '../../plans/plan-features';
import { PriceLine } from '../../premium/price-line';
import type { PriceText } from '../../plans/price-texts';

/**
 * For members whose plan doesn't include linking: its price, and what else they would get. The content holds the
 * buttons.
 */
@Component({
  selector: 'premium-link-offer',
  imports: [PriceLine],
  template: `
    <h2>Link your accounts with Premium</h2>
    <p><price-line [line]="line()" /></p>
    @if (show_premium_features()) {
      <ul>
        @for (feature of features; track feature.name) {
          <li>{{ feature.name }}</li>
        }
      </ul>
    } @else {
      <button class="qf-link" type="button" (click)="show_premium_features.set(true)">See All Features</button>
    }
    <div class="qf-dialog-actions">
      <ng-content />
    </div>
  `,
  styleUrl: 'add-account-overlay.scss',
})
export class PremiumLinkOffer {
  readonly line = input.required<PriceText>();
  protected readonly features = premiumFeatures;
  /**
   * Goes from false to true only: the list takes the place of the button that opened it, so it
   * can't be folded again.
   */
  protected readonly show_premium_features = signal(false);
}
