import { Component, input, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import fingerprint from '@phosphor-icons/core/regular/fingerprint.svg';
import face from '@phosphor-icons/core/regular/scan-smiley.svg';
import * as auth from '../../../native/app-auth';
import { bioType } from '../../../native/lock/bio-type';
import { platform } from '../../../native/platform';
import { events } from '../../../shared/core/events';
import { Icon } from '../../../shared/display/icon';
import { isNativeIOS } from '../../../shared/util/platform';

const problems: Record<string, string> = {
  BIOMETRIC_DISMISSED: '',
  BIOMETRIC_NO_SECRET_FOUND: 'Your password is no longer stored on this phone. Please log in with it again.',
};

/** Signs in with credentials that are protected by the phone's biometrics. If there are none, nothing is shown. */
@Component({
  selector: 'quick-login',
  imports: [Icon, MatButton],
  template: `
    @if (bio_type(); as name) {
      <button
        matButton="tonal"
        type="button"
        [class.android]="platform === 'android'"
        [class.iosx]="platform === 'iosx'"
        (click)="LoginTouch()"
      >
        <qf-icon [src]="name.startsWith('Face') ? face : fingerprint" /> Log in with {{ name }}
      </button>
      @if (problem(); as text) {
        <p class="qf-message bad" role="alert">{{ text }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host:empty {
      display: none;
    }
    button {
      width: 100%;
    }
  `,
})
export class QuickLogin {
  readonly login = input.required<(email: string, password: string) => void>();

  protected readonly bio_type = signal('');
  protected readonly problem = signal('');
  protected readonly platform = platform();
  protected readonly face = face;
  protected readonly fingerprint = fingerprint;
  private _asking = false;

  constructor() {
    void this._Look();
  }

  private async _Look(): Promise<void> {
    try {
      await auth.checkAuthBiometric();
      this.bio_type.set(bioType(await auth.hasBiometric(), isNativeIOS()));
    } catch {
      // Members can still use the form above.
    }
  }

  async LoginTouch(): Promise<void> {
    if (this._asking) return;
    this._asking = true;
    this.problem.set('');
    events.emit('$native:lock:on');
    try {
      const { email = '', password = '' } = await auth.getAuthBiometric(null, null);
      this.login()(email, password);
    } catch (failure) {
      this.problem.set(problems[(failure as Error).message] ?? "That didn't work. Please log in with your password.");
    }
    events.emit('$native:lock:off');
    this._asking = false;
  }
}
