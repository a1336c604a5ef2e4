/*
 * Shows an alert whose wording depends on the alert data that the base class supplies as signals.
 * The component passes itself to the alert frame as the card. The alert type picks rent or utility
 * wording for the body and the projection alike, and a thin file replaces the promised score with
 * the chance of getting one. A paragraph with an upsell link and its ad pixel appears when premium
 * is needed; the start button depends on the sign-on instead, which is read once when the
 * component is created.
 */
import { Component, computed } from '@angular/core';
import { navigateTo } from '../../core/navigate';
import { onFreePlan } from '../../plans/plan-names';
import { dialogHost } from '../../overlay/modal-dialog';
import { AdPixelViewDirective } from '../../pixels/ad-pixel-view';
import { openUpsell } from '../../premium/open-upsell';
import { planPairs } from '../../premium/plan-pairs';
import { getSignOn } from '../../session/user-session';
import { areOwn } from '../alert-calls';
import { AlertFrame } from '../alert-frame';
import { alertViews, BrainAlert } from '../brain-alert';

/** Suggests having rent, phone and utility bills reported to the bureau, so that they count for the score. */
@Component({
  selector: 'credit-builder-alert',
  imports: [AdPixelViewDirective, AlertFrame],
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
            [addl-queries]="pairs() ?? {}"
            [ad-view-trigger]="pairs() !== null"
            (click)="GoToPremium(ad)"
          >
            Quillfin Premium</button
          >, which has a monthly membership fee.
        </p>
      }
      <p class="qf-caption qf-muted">
        Utilizing Quillfin's Credit Builder is optional and does not guarantee an improved credit score. Not all bills
        or payments are eligible. Credit score impact may vary. Quillfin Credit Builder currently reports eligible
        payments, such as rent, phone, electric, gas, and water bills, to TransUnion for inclusion in your credit file.
      </p>
      @if (can_start) {
        <button actions class="qf-button blue-brds" type="button" (click)="GoToCreditBuilder()">Get Started</button>
      }
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class CreditBuilderAlert extends BrainAlert {
  private readonly _dialog = dialogHost();

  /**
   * An alert type other than 'reportRent6Months' gets the phone and utility wording. Both the
   * bills and the projection read this signal, so the sentence and the assumptions in the small
   * print cannot disagree.
   */
  private readonly _is_rent = computed(() => this.braindata().alertType === 'reportRent6Months');
  /**
   * The template puts "payments" straight after this text, so it has to read as a modifier, as in
   * "your rent payments".
   */
  protected readonly bills = computed(() =>
    this._is_rent() ? 'rent' : 'phone or utility (gas, electric, water) bill',
  );
  /**
   * The leading asterisk is dropped for a thin file, because the body then names no target score.
   * With a rent alert and a normal file the text starts with "* " and assumes $1,500 on a new rent
   * tradeline; the other alert types assume $100 on a utility one.
   */
  override readonly projection = computed(() => {
    const [payment, tradeline] = this._is_rent() ? ['$1,500', 'rent'] : ['$100', 'utility'];
    return `${this.thinfile() ? '' : '* '}Credit score projections assume that your TransUnion credit report does not change in a material way. This simulation is based solely on the VantageScore 3.0 model and assumes on-time payments of ${payment} on a new ${tradeline} tradeline over a 6-month period. Your actual credit score impact may vary based on your actual monthly payment amount and other changes or information on your credit report.`;
  });
  /** Only the owner of an account can have bills reported. */
  protected readonly can_start = !getSignOn()?.authUser;
  /**
   * Puts the source of the current view in front, and follows the view when it changes.
   */
  protected readonly section = computed(() => `${alertViews[this.view()].source}-credit-builder`);
  /**
   * While this is null, the template passes an empty object as the queries and keeps the view
   * trigger false, so the view is not triggered before the pairs are there.
   */
  protected readonly pairs = planPairs(() => 'credit-builder');
  /**
   * Both conditions must hold for the premium paragraph to show. The start button does not test
   * this, so it can appear together with the paragraph.
   */
  protected readonly needs_premium = computed(() => areOwn() && onFreePlan());

  protected GoToCreditBuilder = (): void => navigateTo('/credit-builder?tab=credit_reporting');
  /**
   * The template hands over the pixel directive of the clicked link, so the upsell receives the
   * same ad that was shown.
   */
  protected GoToPremium = (ad: AdPixelViewDirective): Promise<void> =>
    openUpsell(this._dialog, 'credit-builder', { ad });
}
