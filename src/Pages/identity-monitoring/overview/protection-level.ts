/*
 * Shows the member's plan as a level of protection, next to the numbers of open alerts and
 * monitored items. Plan, prices and numbers all come from the parent. The plan also decides what
 * follows below: an upgrade button on the basic plan, a link to the Premium features on the
 * others. Either one appears only if its address is a page, and upgrading also requires the
 * member's own account.
 */
import { Component, computed, input } from '@angular/core';
import type { PlanKey } from '../../../shared/plans/plan-names';
import type { UpgradePrices } from '../../../shared/plans/plan-prices';
import { toUpgrade } from '../../../shared/accounts/open-linking';
import { addressKind } from '../../../shared/core/address-kind';
import { navigateTo } from '../../../shared/core/navigate';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { PriceLine } from '../../../shared/premium/price-line';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { offerLine } from '../../../shared/plans/price-texts';

/**
 * Shared by the check in has_features and the navigation in goToFeatures, so the button leads to
 * the very address that was checked.
 */
const features = '/identity-protection/premium-features';

/** How well the member is protected. On the free plan, it also lists what Premium would add. */
@Component({
  selector: 'protection-level',
  imports: [AdPixelViewDirective, PriceLine],
  template: `
    <section class="qf-card qf-ink" aria-label="Protection Level">
      <p class="qf-muted">Protection Level</p>
      <p class="level">{{ level() }}</p>
      <dl>
        <div>
          <dt>Open alerts</dt>
          <dd class="qf-figure-md">{{ alerts() }}</dd>
        </div>
        <div>
          <dt>Monitored items</dt>
          <dd class="qf-figure-md">{{ items() }}</dd>
        </div>
      </dl>
      @if (plan() === 'basic') {
        @if (can_upgrade) {
          @if (line(); as line) {
            <p class="offer"><price-line [line]="line" /></p>
          }
          <button
            class="qf-button"
            type="button"
            ad-pixel
            #ad="adPixel"
            ad-type="upgrade"
            adview-section="identity-protection-level"
            [addl-queries]="{ nickname: prices()?.upgradePlans?.QUILLFIN_PREMIUM?.nickname }"
            (click)="goToUpgrade(ad)"
          >
            Upgrade
          </button>
        }
      } @else if (has_features) {
        <button class="qf-link" type="button" (click)="goToFeatures()">Premium Features</button>
      }
    </section>
  `,
  styleUrl: 'protection-level.scss',
})
export class ProtectionLevel {
  readonly plan = input.required<PlanKey>();
  /**
   * Null is allowed. The price line is then left out, but the Upgrade button still works and the
   * pixel gets an undefined nickname.
   */
  readonly prices = input.required<UpgradePrices | null>();
  readonly alerts = input.required<number>();
  readonly items = input.required<number>();

  protected readonly can_upgrade = isOnOwnAccount() && addressKind('/upgrade') === 'page';
  protected readonly has_features = addressKind(features) === 'page';
  /**
   * A new plan needs a text here. The template singles out only the basic plan, so any other one
   * gets the link to the features.
   */
  protected readonly level = computed(
    () =>
      ({ basic: 'Basic', premium: 'Premium, monitoring 24/7', premium_plus: 'Premium+, monitoring 24/7' })[this.plan()],
  );
  /**
   * Null prices are passed through, and the template then shows no offer. Unlike closingLine, this
   * leaves the price's save value as it is and tells offerLine whether Premium is billed annually.
   */
  protected readonly line = computed(() => {
    const prices = this.prices();
    return prices && offerLine(prices.upgradePlans.QUILLFIN_PREMIUM.price, prices.is_qf_premium_annual);
  });

  protected async goToUpgrade(ad: AdPixelViewDirective): Promise<void> {
    // The click is reported before toUpgrade runs, and the upgrade gets the view id of the same
    // ad.
    await ad.TriggerClickPixel({ should_return: true });
    toUpgrade('/identity-protection', ad.viewId);
  }

  protected goToFeatures(): void {
    navigateTo(features);
  }
}
