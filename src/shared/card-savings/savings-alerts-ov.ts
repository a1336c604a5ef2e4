/*
 * Loads one alert when the overlay opens, and shows its calculation, an error with a retry button,
 * or placeholder lines. Retry does the loading: it fills theAlert, from which pick is derived, and
 * then sets failed. The template tests pick first, so the error appears only while there is no
 * matching card. GoToOffer and GoToCard close the dialog before they navigate.
 */
import { Component, computed, type OnInit, signal } from '@angular/core';
import type { SavingsAlertContent } from '../../../contract/card-savings.ts';
import { HttpFailure } from '../api/api';
import { addressOf, navigateTo } from '../core/navigate';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { fetchAlertData } from './inside-alert';
import { SavingsCalculation } from './savings-calculation';

export interface SavingsAlertsOvData {
  alert_id: string;
  /** The recommended card. */
  cardid: string;
  /** Closes this overlay, and opens the terms of the member's card. */
  editTrade: () => void;
}

/** Shows the figures behind one alert. */
@Component({
  selector: 'savings-alerts-ov',
  imports: [pageParts, SavingsCalculation],
  template: `
    <div class="qf-dialog">
      <h2>How Much You Save</h2>
      @if (pick(); as pick) {
        <savings-calculation
          [theAlert]="theAlert()!"
          [pick]="pick"
          (onCard)="GoToCard()"
          (onEdit)="data().editTrade()"
        />
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="GoToOffer()">See the Card's Offer</button>
        </div>
      } @else if (failed()) {
        <div role="alert">
          <p>Oops, something went wrong. Please try again later.</p>
          <button class="qf-button blue-brds" type="button" [busy]="saving_fields()" (click)="Retry()">Retry</button>
        </div>
      } @else {
        <div aria-busy="true">
          @for (line of [1, 2, 3, 4]; track line) {
            <span class="qf-skeleton"></span>
          }
        </div>
      }
    </div>
  `,
  styles: `
    h2 {
      margin-bottom: var(--qf-3);
    }
    .qf-skeleton {
      height: 40px;
      margin-top: 12px;
    }
  `,
})
export class SavingsAlertsOvComp extends OverlayContent<SavingsAlertsOvData> implements OnInit {
  protected readonly theAlert = signal<SavingsAlertContent | null>(null);
  protected readonly failed = signal(false);
  protected readonly saving_fields = signal(false);
  /**
   * Undefined until the alert is loaded, and also if the card isn't among the recommendations that
   * withCards has kept.
   */
  protected readonly pick = computed(() =>
    this.theAlert()?.recommendations.find(
      ({ recommendedCard }) => recommendedCard.creditCardData.id === this.data().cardid,
    ),
  );

  ngOnInit(): void {
    void this.Retry();
  }

  protected async Retry(): Promise<void> {
    // A second press during a request is ignored, so two answers can't overwrite each other.
    if (this.saving_fields()) return;
    // The failed flag isn't reset here, so the error and its busy button stay in view during a
    // retry.
    this.saving_fields.set(true);
    try {
      this.theAlert.set(await fetchAlertData(this.data().alert_id));
      // Must follow the line above, because pick is computed from the new alert. A null alert, or
      // one without this card, counts as failed although the request succeeded.
      this.failed.set(!this.pick());
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    } finally {
      this.saving_fields.set(false);
    }
  }

  /** Opens the page with everything that the card offers. */
  protected GoToOffer(): void {
    const { alert_id, cardid } = this.data();
    // Counts from zero in the filtered list: card 301 in second place gives 1_301 as the last part
    // of the address.
    const place = this.theAlert()?.recommendations.findIndex((pick) => pick === this.pick()) ?? 0;
    this.closeDialog?.();
    navigateTo(addressOf`/alerts/${alert_id}/card-savings/${`${place}_${cardid}`}`);
  }

  protected GoToCard(): void {
    // Without an id the dialog still closes, but the page stays the same.
    const id = this.theAlert()?.tradeLineLogicalId;
    this.closeDialog?.();
    if (id) navigateTo(addressOf`/accounts/${id}`);
  }
}
