/*
 * Shows a short upgrade offer whose wording is refined once the price has loaded. The constructor
 * starts that request without waiting, so the general text stands until the reply sets `terms`. A
 * click is reported through the pixel directive on the button before the upgrade opens.
 */
import { Component, signal, viewChild } from '@angular/core';
import { linkingOffer, toUpgrade } from '../../accounts/open-linking';
import { priceText } from '../../plans/plan-prices';
import { AdPixelViewDirective } from '../../pixels/ad-pixel-view';
import { isMonth } from '../../plans/price-texts';

/** For members who add transactions manually because their plan doesn't include syncing. */
@Component({
  selector: 'sync-offer',
  imports: [AdPixelViewDirective],
  template: `
    Tired of adding transactions manually?
    <button
      class="qf-link plain"
      type="button"
      ad-pixel
      ad-type="upgrade"
      adview-section="upgrade"
      (click)="GoToUpgrade()"
    >
      Upgrade to Premium</button
    >{{ terms() }}
  `,
  host: { class: 'qf-support qf-muted' },
})
export class SyncOffer {
  private readonly _ad = viewChild.required(AdPixelViewDirective);
  protected readonly terms = signal(' to automatically sync your transactions. Cancel anytime.');

  constructor() {
    void this._LoadPrice();
  }

  protected async GoToUpgrade(): Promise<void> {
    const ad = this._ad();
    // Awaited so that the report is done before `toUpgrade` runs, and skipped if the directive has
    // already registered a click.
    if (!ad.is_clicked) await ad.TriggerClickPixel({ should_return: true });
    toUpgrade(location.pathname, ad.viewId);
  }

  private async _LoadPrice(): Promise<void> {
    const { upgrade_price = {} } = await linkingOffer(true);
    const price = priceText(upgrade_price.effectivePrice);
    // A free trial takes precedence, and its text names no price. A bare "$" means that there is
    // no amount to show, so the first text stays.
    if (upgrade_price.freeTrial) {
      const trial = isMonth(upgrade_price) ? '1 month' : '7-day';
      this.terms.set(` to automatically sync your transactions. Free ${trial} trial. Cancel anytime.`);
    } else if (price !== '$')
      this.terms.set(` to automatically sync your transactions for just ${price}/month. Cancel anytime.`);
  }
}
