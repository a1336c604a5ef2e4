/*
 * Shows a card with a Premium offer whose button carries the price. The line on the button is
 * computed from the prices through closingLine. A click is first reported through the ad pixel,
 * then the upgrade opens with the view id of that ad. The card is left out on somebody else's
 * account and where /upgrade isn't a page.
 */
import { Component, computed, input } from '@angular/core';
import { toUpgrade } from '../../../shared/accounts/open-linking';
import { addressKind } from '../../../shared/core/address-kind';
import type { UpgradePrices } from '../../../shared/plans/plan-prices';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { PriceLine } from '../../../shared/premium/price-line';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { closingLine } from './closing-line';

/** An offer for Premium at the end of the page, after its benefits have been explained. */
@Component({
  selector: 'closing-offer',
  imports: [AdPixelViewDirective, PriceLine],
  template: `
    @if (can_upgrade) {
      <section class="qf-card" aria-labelledby="closing-title">
        <div class="qf-card-head">
          <h2 id="closing-title">Full protection with Premium</h2>
        </div>
        <p class="qf-support qf-muted">
          Dark web monitoring, credit lock and transaction alerts, and a specialist when you need one.
        </p>
        <button
          class="qf-button"
          type="button"
          ad-pixel
          #ad="adPixel"
          ad-type="upgrade"
          adview-section="identity-protection-premium"
          [addl-queries]="{ nickname: prices().upgradePlans.QUILLFIN_PREMIUM.nickname }"
          (click)="goToUpgrade(ad)"
        >
          <price-line [line]="line()" />
        </button>
      </section>
    }
  `,
  styleUrl: 'sections.scss',
})
export class ClosingOffer {
  readonly prices = input.required<UpgradePrices>();

  /**
   * Worked out once, when the component is created, and not computed again later.
   */
  protected readonly can_upgrade = isOnOwnAccount() && addressKind('/upgrade') === 'page';
  /**
   * The prices can't be null here, so the parent has to wait with this component until it has
   * them. New prices change the line by themselves.
   */
  protected readonly line = computed(() => closingLine(this.prices().upgradePlans.QUILLFIN_PREMIUM.price));

  protected async goToUpgrade(ad: AdPixelViewDirective): Promise<void> {
    // Awaited so that the call for the pixel has finished before the upgrade opens.
    await ad.TriggerClickPixel({ should_return: true });
    toUpgrade('/identity-protection', ad.viewId);
  }
}
