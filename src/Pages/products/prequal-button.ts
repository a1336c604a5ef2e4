import { Component, input } from '@angular/core';
import { addressKind } from '../../shared/core/address-kind';
import { appLocation, navigateTo } from '../../shared/core/navigate';
import { PrequalStart, SuggestedAmount } from '../../shared/data/prequal-data';
import { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { getSignOn } from '../../shared/session/user-session';

const request = '/marketplace/loan-request';

/** Leads from the list to the form that asks several lenders at once. */
@Component({
  selector: 'prequal-button',
  imports: [AdPixelViewDirective],
  template: `
    @if (has_request) {
      <section #ad="adPixel" class="qf-card" ad-pixel [adview_extra]="pixel_params">
        <h2>See your own rates</h2>
        <p class="qf-muted">One request to several lenders. It doesn't affect your credit report.</p>
        <button class="qf-button tonal" type="button" ad-watch (click)="GoToPrequal(ad)">Check My Rates</button>
      </section>
    }
  `,
  styles: `
    h2,
    p {
      margin: 0 0 12px;
    }
    h2 {
      margin-bottom: 4px;
      font-size: 1.0625rem;
      font-weight: 640;
    }
    button {
      width: 100%;
    }
  `,
})
export class PrequalButton {
  /** The amount that the list is for; 0 if nobody has chosen any. */
  readonly amount = input(0);

  protected readonly has_request = addressKind(request) === 'page' && !getSignOn()?.authUser;
  protected readonly pixel_params = { adview_offer_type: 'Personal_Loan_PQ_Button' };

  /** Remembers this button, so that the request can name it as its start. */
  protected GoToPrequal(ad: AdPixelViewDirective): void {
    PrequalStart.keep({ view: ad.viewId, click: ad.clickId, type: '', adview_page: appLocation().pathname });
    void ad.TriggerClickPixel({ should_return: true });
    SuggestedAmount.keep(this.amount());
    navigateTo(request);
  }
}
