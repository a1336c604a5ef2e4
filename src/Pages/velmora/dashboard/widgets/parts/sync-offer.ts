import { Component, computed, inject, input } from '@angular/core';
import { onFreePlan } from '../../../../../shared/plans/plan-names';
import { AdPixelViewDirective } from '../../../../../shared/pixels/ad-pixel-view';
import { hasCreditReport, isOnOwnAccount } from '../../../../../shared/session/user-session';
import { AccountLinking } from '../account-linking';

/** Shown on a card of accounts or investments that has no data yet, with a button to link an account. */
@Component({
  selector: 'sync-offer',
  imports: [AdPixelViewDirective],
  template: `
    <p class="qf-muted"><ng-content /></p>
    @if (may_link) {
      <button
        class="qf-button blue-brds"
        type="button"
        ad-pixel
        #offer="adPixel"
        ad-type="upgrade"
        [adview-section]="section()"
        [ad-disabled]="!is_offer()"
        (click)="SyncAccount(offer.viewId)"
      >
        Sync Account
      </button>
    }
  `,
  styles: `
    p {
      margin: 0 0 12px;
    }
  `,
})
export class SyncOffer {
  /** The name of the card, for the pixels. */
  readonly section = input.required<string>();

  protected readonly may_link = hasCreditReport() && isOnOwnAccount();
  /** Linking accounts isn't included in the free plan. */
  protected readonly is_offer = computed(onFreePlan);
  private readonly _linking = inject(AccountLinking);

  protected SyncAccount(view_id: string): void {
    void this._linking.Open(undefined, false, view_id);
  }
}
