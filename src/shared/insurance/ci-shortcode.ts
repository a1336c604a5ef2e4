/*
 * Asks for a ZIP code and whether the member is insured, then opens car insurance quotes. In the
 * browser, it first loads the visit's id into the pixel data and then releases the view pixel
 * through adview_ready. Submitting is independent of that: FindQuotes checks the ZIP code, and
 * GetQuote navigates if there is no error.
 */
import { Component, type OnInit, signal } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import type { Answers } from '../forms/toggles/radio-group';
import { ensureVisit } from '../http/http-module';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import type { Pairs } from '../pixels/pixel';
import { isServerRender } from '../util/platform';
import { uniqid } from '../util/uniqid';
import { CarInsuranceWidget } from './car-insurance-widget-base';
import { IsValidZip } from './quote-rules';

/**
 * Sent in any case; the session id is added to it once it is known.
 */
const seen = { adview_offer_type: 'Car_Insurance_Widget' };

/** The widget that editors put into articles about car insurance. */
@Component({
  selector: 'ci-shortcode',
  imports: [AdPixelViewDirective, pageParts],
  template: `
    <form
      #ad="adPixel"
      class="qf-card"
      ad-pixel
      novalidate
      [adview_extra]="adview_extra()"
      [ad-view-trigger]="adview_ready()"
      [attr.aria-labelledby]="id + 'title'"
      (submit)="$event.preventDefault(); FindQuotes(ad)"
    >
      <h2 [id]="id + 'title'">See What You Would Pay</h2>
      <qf-text-field
        label="ZIP Code"
        inputmode="numeric"
        maxlength="5"
        autocomplete="postal-code"
        [problem]="error_msg()"
        [(value)]="zip"
        (valueChange)="error_msg.set('')"
      />
      <radio-group question="Are you insured now?" [answers]="answers" [(value)]="insuredparam" />
      <button class="qf-button" type="submit">Compare Quotes</button>
    </form>
  `,
  styles: `
    h2 {
      margin: 0;
      font-size: 1.25rem;
      font-weight: 640;
    }
  `,
})
export class CIShortCode extends CarInsuranceWidget implements OnInit {
  /** True once the visit's id is known or couldn't be loaded. Only then may the view be counted. */
  protected readonly adview_ready = signal(false);
  protected readonly adview_extra = signal<Pairs>(seen);
  protected readonly answers: Answers<string> = [
    ['1', 'Yes'],
    ['0', 'No'],
  ];
  protected readonly zip = signal('');
  protected readonly insuredparam = signal('');
  /**
   * An article may hold several of these widgets, and each form must be labelled by its own
   * heading.
   */
  protected readonly id = uniqid('ci-');

  ngOnInit(): void {
    // On the server no visit is requested, so adview_ready stays false there.
    if (!isServerRender()) void this._GetSesId();
  }

  protected FindQuotes(ad: AdPixelViewDirective): void {
    const zip = this.zip().trim();
    // Sets or clears the message on each submit, and must run before GetQuote, which reads it.
    this.error_msg.set(IsValidZip(zip) ? '' : 'Enter the five digits of your ZIP code.');
    // No answer becomes undefined, but "No" is kept: '0' is a string that isn't empty, so it
    // counts as true.
    this.GetQuote({ type: 'car', zip, currently_insured: this.insuredparam() || undefined }, ad);
  }

  private async _GetSesId(): Promise<void> {
    try {
      const { qfid } = await ensureVisit();
      // Must be set before adview_ready, or the view would be reported without the session id.
      this.adview_extra.set({ ...seen, session_id: qfid });
    } catch (failure) {
      console.warn('could not get session id', failure);
    }
    // Reached after a failure too, so the view is then counted without a session id.
    this.adview_ready.set(true);
  }
}
