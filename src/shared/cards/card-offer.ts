import { computed, Directive, inject, output, type Signal } from '@angular/core';
import { heldVisit } from '../http/visit';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import type { Pairs } from '../pixels/pixel';
import { getSignOn } from '../session/user-session';
import { applyAddress } from './apply-address';
import type { CreditCard } from './credit-card';

/** For components that offer a card. It counts how often the offer was seen and tapped. */
export const adPixel = {
  directive: AdPixelViewDirective,
  inputs: ['adview-section', 'adview-queries', 'adview-totals', 'adview-position'],
};

/** The base of the components that offer a card. */
@Directive()
export abstract class CardOffer {
  abstract readonly card: Signal<CreditCard>;
  /** Tells the issuer where the offer was shown. */
  protected readonly utm: Signal<Pairs> = computed(() => ({}));

  readonly adView = inject(AdPixelViewDirective);
  protected readonly my_score = computed(() => getSignOn()?.score ?? null);
  readonly apply_url = computed(() => applyAddress(this.card(), this.adView, this.utm()));

  readonly applied = output();

  constructor() {
    this.adView.offer = () => ({
      adview_pid: this.card().getId(),
      adview_groupid: getSignOn()?.groupId,
      approval_odds: this.card().data.ApprovalOdds,
    });
  }

  /** The browser follows the link itself. */
  protected OnApply(): void {
    this.applied.emit();
    void this.adView.TriggerClickPixel({ should_return: true });
    const fields = { card_id: this.card().getId(), qfid: heldVisit()?.qfid ?? '' };
    void import('../../native/app-analytics').then(({ logEvent }) => logEvent('apply_cc', fields));
  }
}
