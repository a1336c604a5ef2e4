/*
 * Shows how a member's identity is protected and, where an upgrade is possible, the price of
 * Premium. Loading first fills the offer, then passes an empty data object to the base class and
 * emits 'dataset', since the price is the only thing fetched here. The plan, the kind of account
 * and the known addresses are separate facts for the template to combine.
 */
import { Component, computed, signal } from '@angular/core';
import { HttpFailure } from '../../../../../shared/api/api';
import { addressKind } from '../../../../../shared/core/address-kind';
import { planKey } from '../../../../../shared/plans/plan-names';
import { AdPixelViewDirective } from '../../../../../shared/pixels/ad-pixel-view';
import { PriceLine } from '../../../../../shared/premium/price-line';
import { getSignOn, isOnOwnAccount } from '../../../../../shared/session/user-session';
import { type PremiumOffer, premiumOffer } from '../parts/premium-offer';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

const home = 'home/identity-protection';
const features = 'home/identity-protection/premium-features';

/** How well the member is protected. On the free plan, it also lists what Premium would add. */
@Component({
  selector: 'identity-protection-widget',
  imports: [AdPixelViewDirective, PriceLine, WidgetCard],
  templateUrl: 'identity-protection-widget.html',
  styleUrl: 'identity-protection-widget.scss',
})
export class IdentityProtectionWidget extends WidgetBase<'#IDENTITY_PROTECTION' | '#IDENTITY_PROTECTION_SUMMARY'> {
  protected readonly offer = signal<PremiumOffer | null>(null);
  protected readonly plan = computed(() => planKey(getSignOn()));
  /**
   * Each plan key other than 'premium_plus' gives the second text, 'basic' included, so the value
   * only makes sense for paid plans.
   */
  protected readonly level = computed(() =>
    this.plan() === 'premium_plus' ? 'Premium+, monitoring 24/7' : 'Premium, monitoring 24/7',
  );
  protected readonly has_page = addressKind(`/${home}`) === 'page';
  /**
   * Read once when the card is created, like the fields around it, so a later change of account
   * doesn't reach an existing card.
   */
  protected readonly has_features = isOnOwnAccount() && addressKind(`/${features}`) === 'page';
  protected readonly can_upgrade = isOnOwnAccount() && addressKind('/upgrade') === 'page';

  /** Only members on the free plan need the price. */
  override async _GetData(): Promise<void> {
    try {
      if (this.plan() === 'basic' && this.can_upgrade) this.offer.set(await premiumOffer());
    } catch (failure) {
      // The card also works without the price.
      if (!(failure instanceof HttpFailure)) throw failure;
    }
    // Reached with or without an offer. An error other than HttpFailure leaves the method earlier,
    // and then no 'dataset' event is sent.
    this._SetData({ data: {} });
    this.event.emit({ type: 'dataset', id: this.widgetService.widgetId });
  }

  protected goToIdentityProtection = (): void => this._Open(home);
  protected goToFeatures = (): void => this._Open(features);

  protected async goToUpgrade(ad: AdPixelViewDirective): Promise<void> {
    // Has to finish before the address is built, because viewId and clickId are read from the
    // directive after it.
    await ad.TriggerClickPixel({ should_return: true });
    this._Open(`upgrade?upgview_id=${ad.viewId}&upgclick_id=${ad.clickId}`);
  }
}
