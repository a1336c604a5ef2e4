/*
 * Shows a form that takes a US mobile number and has a link to the app texted to it. The `link`
 * draft holds the number, checks it and sends it, while the signals `sent` and `refused` pick
 * which of three views the template shows. Submitting runs `Send()`, which sets `sent` on success;
 * an exceeded limit sets `refused` from inside the draft instead. Either signal ends the dialog's
 * work, so just the Close button remains.
 */
import { Component, signal } from '@angular/core';
import { API } from '../api/api';
import { draft } from '../change/draft';
import { settings } from '../core/settings';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { isPhoneNumber, phoneDigits } from '../util/phone-number';

/** Sends a link to the app to a phone, for visitors on another device. */
@Component({
  selector: 'ng-store-ovelay',
  imports: [pageParts, TouchGestures],
  template: `
    <form class="qf-dialog" [formRoot]="link.fields" zing-url-container (submit)="Send()">
      @if (sent()) {
        <h2>Look at your phone</h2>
        <p role="status">The link to the app is on its way to you.</p>
      } @else if (refused()) {
        <h2>Get the app</h2>
        <p role="alert">
          Apologies, but we could not send you an SMS due to repeated attempts. Please go directly to the
          <a [href]="stores.ios.page">App Store</a> or <a [href]="stores.android.page">Google Play</a> and search for
          the Quillfin app.
        </p>
      } @else {
        <h2>Get the app</h2>
        <p>We text you a link to it in {{ data().android ? 'Google Play' : 'the App Store' }}.</p>
        <qf-text-field
          label="Mobile phone number"
          type="tel"
          inputmode="tel"
          autocomplete="tel"
          [formField]="link.fields.phone"
        />
        @if (link.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
      }
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" [class.grey-dark]="!done()" (click)="closeDialog?.()">Close</button>
        @if (!done()) {
          <button class="qf-button" [busy]="link.busy()">Text me the link</button>
        }
      </div>
    </form>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class ngStoreOvelay extends OverlayContent<{ android: boolean }> {
  protected readonly stores = settings.stores;
  protected readonly sent = signal(false);
  /** Too many links were already sent to this number. */
  protected readonly refused = signal(false);
  /**
   * Reads both signals at each call, so the template follows when either changes: the submit
   * button goes away and Close loses its grey style.
   */
  protected readonly done = (): boolean => this.sent() || this.refused();
  protected readonly link = draft({
    start: () => ({ phone: '' }),
    keep: () => 'phone for the app',
    // An empty text means the number is fine. The check runs on the output of `phoneDigits`, the
    // same form that `send` passes on, so both steps must keep using that function.
    check: ({ phone }) => ({
      phone: isPhoneNumber(phoneDigits(phone)) ? '' : 'Please enter a valid US mobile phone number.',
    }),
    send: ({ phone }, once): Promise<object> => {
      const data = { phone: phoneDigits(phone), android: this.data().android };
      return API.fetchV3({ method: 'POST', action: 'app/link', data, needs_session: false, ...once });
    },
    says: () => ['the link', 'was sent'],
    // An exceeded limit concerns no field, so it swaps the whole view and returns true. Other
    // refusals become the text at the phone field: 'phone invalid' gets its own wording, and the
    // rest show the server's message as it came.
    refused: ({ message }) => {
      if (message !== 'limit exceeded')
        return { phone: message === 'phone invalid' ? "We can't send texts to this number." : message };
      this.refused.set(true);
      return true;
    },
  });

  protected async Send(): Promise<void> {
    if (await this.link.send()) this.sent.set(true);
  }
}
