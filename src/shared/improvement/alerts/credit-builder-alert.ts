import { Component, computed, viewChild } from '@angular/core';
import { navigateTo } from '../../core/navigate';
import { planKey } from '../../data/plan-names';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { AdPixelViewDirective } from '../../pixels/ad-pixel-view';
import { openUpsell } from '../../premium/open-upsell';
import { getSignOn, hasSession } from '../../session/user-session';
import { AlertFrame } from '../alert-frame';
import { alertViews, BrainAlert } from '../brain-alert';

/** Have rent, or phone and utility bills, reported to the bureau: what is paid anyway then counts. */
@Component({
  selector: 'credit-builder-alert',
  imports: [AdPixelViewDirective, AlertFrame, ngModalDialog],
  template: `
    <alert-frame [card]="this">
      <p>
        Quillfin ran a number of simulations on how you may build your credit faster using the VantageScore 3.0 credit
        score model. We discovered that you may
        {{ thinfile() ? 'be able to get a credit score' : 'reach a credit score of ' + content().creditScoreTo }} within
        six months by reporting your {{ bills() }} payments that you're already making, if you continue to responsibly
        manage all of your financial obligations.
      </p>
      <ol>
        <li>Connect the checking account that you pay from.</li>
        <li>Pick the bills that we report to TransUnion.</li>
        <li>Keep paying them on time.</li>
      </ol>
      @if (needs_premium()) {
        <p>
          Quillfin Credit Builder is part of
          <button
            #ad="adPixel"
            ad-pixel
            ad-type="upgrade"
            class="qf-link"
            type="button"
            [adview-section]="section()"
            (click)="GoToPremium(ad)"
          >
            Quillfin Premium</button
          >, which has a monthly membership fee.
        </p>
      }
      <button actions class="blue-brds" type="button" (click)="GoToCreditBuilder()">Go to Credit Builder</button>
    </alert-frame>
    <modal-dialog />
  `,
  styleUrl: 'alert.scss',
})
export class CreditBuilderAlert extends BrainAlert {
  private readonly _dialog = viewChild.required(ngModalDialog);

  protected readonly bills = computed(() =>
    this.braindata().alertType === 'reportRent6Months' ? 'rent' : 'phone or utility (gas, electric, water) bill',
  );
  protected readonly section = computed(() => `${alertViews[this.view()].source}-credit-builder`);
  protected readonly needs_premium = computed(() => hasSession() && planKey(getSignOn()) === 'basic');

  protected GoToCreditBuilder = (): void => navigateTo('/credit-builder');
  protected GoToPremium = (ad: AdPixelViewDirective): Promise<void> =>
    openUpsell(this._dialog(), 'Credit Builder', { ad, selected_plan: 'premium' });
}
