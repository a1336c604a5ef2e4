import { Component, signal } from '@angular/core';
import { form, FormField, FormRoot, validate } from '@angular/forms/signals';
import { API, HttpFailure } from '../api/api';
import { settings } from '../core/settings';
import { accepted } from '../data/data-module';
import { Busy } from '../directives/busy';
import { TouchGestures } from '../directives/touch-gestures';
import { TextField } from '../forms/text-field';
import { OverlayContent } from '../overlay/overlay-content';
import { isPhoneNumber, phoneDigits } from '../util/phone-number';

/** Sends a link to the app to a phone, for visitors on another device. */
@Component({
  selector: 'ng-store-ovelay',
  imports: [Busy, FormField, FormRoot, TextField, TouchGestures],
  template: `
    <form class="qf-dialog" [formRoot]="fields" zing-url-container>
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
          [formField]="fields.phone"
          [problem]="problem()"
        />
      }
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" [class.grey-dark]="!done()" (click)="closeDialog?.()">Close</button>
        @if (!done()) {
          <button class="qf-button" [busy]="fields().submitting()">Text me the link</button>
        }
      </div>
    </form>
  `,
  styles: `
    p {
      margin: 8px 0 20px;
    }
  `,
})
export class ngStoreOvelay extends OverlayContent<{ android: boolean }> {
  protected readonly stores = settings.stores;
  protected readonly sent = signal(false);
  /** Too many links were already sent to this number. */
  protected readonly refused = signal(false);
  protected readonly done = (): boolean => this.sent() || this.refused();
  protected readonly problem = signal('');

  private readonly _typed = signal({ phone: '' });
  protected readonly fields = form(
    this._typed,
    (path) =>
      validate(path.phone, ({ value }) =>
        isPhoneNumber(phoneDigits(value()))
          ? null
          : { kind: 'phone', message: 'Please enter a valid US mobile phone number.' },
      ),
    { submission: { action: () => this._Send() } },
  );

  private async _Send(): Promise<void> {
    this.problem.set('');
    try {
      const data = { phone: phoneDigits(this._typed().phone), android: this.data().android };
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'app/link',
        data,
        needs_session: false,
        events: false,
      });
      if (answer.error && answer.message === 'limit exceeded') this.refused.set(true);
      else {
        accepted(answer);
        this.sent.set(true);
      }
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message === 'phone invalid' ? "We can't send texts to this number." : failure.message);
    }
  }
}
