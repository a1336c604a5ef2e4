/*
 * Shows the way to a paid plan: buttons that open the upsell, and the price lines for several
 * kinds of offer. The buttons share one method and differ only in its arguments. The price lines
 * are worked out once, when the component is created, from sample prices that each stand for one
 * case.
 */
import { Component } from '@angular/core';
import type { Feature } from '../../../../contract/plan-features.ts';
import type { ShownPrice } from '../../../shared/plans/plan-prices';
import { dialogHost } from '../../../shared/overlay';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { offerLine, openUpsell, PriceLine } from '../../../shared/premium';
import type { GalleryEntry } from '../gallery-entry';

@Component({
  imports: [AdPixelViewDirective],
  template: `
    <button
      class="qf-button blue-brds"
      type="button"
      ad-pixel
      ad-type="upgrade"
      adview-section="gallery"
      #button="adPixel"
      (click)="Open('dark-web-monitoring', button)"
    >
      Dark Web Monitoring
    </button>
    <button class="qf-button grey-brds" type="button" (click)="Open('credit-lock')">Credit lock</button>
    <button class="qf-button grey-brds" type="button" (click)="Open(null, undefined, true)">Benefits</button>
  `,
  styles: `
    button {
      margin: 0 8px 8px 0;
    }
  `,
})
class Upsell {
  private readonly _dialog = dialogHost();

  /**
   * The first button passes its `adPixel` directive, not its element, because the template
   * variable names the export. "Benefits" has no feature and no ad, and passes undefined to reach
   * the third parameter.
   */
  protected Open(feature: Feature | null, ad?: AdPixelViewDirective, show_benefits = false): void {
    void openUpsell(this._dialog, feature, { ad, show_benefits });
  }
}

/**
 * The base of all the sample prices but the empty one, so those lines differ only in their offer.
 */
const year = { effectivePrice: '$6.49', listPrice: '$9.99' };

@Component({
  imports: [PriceLine],
  template: `
    @for (line of lines; track $index) {
      <p><price-line [line]="line" /></p>
    }
  `,
})
class Offers {
  /**
   * Has to stand above `lines`, since fields are initialized in order. The empty object at the end
   * is the case in which no price is known.
   */
  private readonly _prices: Partial<ShownPrice>[] = [
    { ...year, save: 35 },
    { ...year, monthlySave: 18 },
    { ...year, introOfferDiscounted: true, save: 35 },
    { ...year, introOffer: true, introPrice: 0.99, introDuration: 3 },
    { ...year, freeTrial: true, freeTrialDurationInDays: 31 },
    {},
  ];
  /**
   * Gives one line per price in the same order. The list doesn't change afterwards, so the
   * template can track by index.
   */
  protected readonly lines = this._prices.map((price) => offerLine(price, true));
}

export const entries: GalleryEntry[] = [
  { name: 'Upsell', component: Upsell },
  { name: 'Price lines', component: Offers },
];
