import { afterNextRender, Component, ElementRef, inject, linkedSignal, signal } from '@angular/core';
import { focusWrong } from '../../../shared/forms/focus-wrong';
import { pageParts } from '../../../shared/forms/page-parts';
import { Recaptcha } from '../../../shared/outside/recaptcha';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { isNativeAndroid } from '../../../shared/util/platform';
import type { SaveOutcome } from './save-outcome';

export interface PasswordCheckData {
  /** `captcha` is a token, once the service has asked for one. */
  save: (password: string, captcha?: string) => Promise<SaveOutcome>;
  /** The phone has disabled its biometrics after too many attempts. */
  locked?: boolean;
}

/** Asks for the password before quick login is turned on, and before other changes that need it. */
@Component({
  selector: 'password-check-dialog',
  imports: [pageParts, Recaptcha],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().locked ? 'Not available now' : 'Enter your current password:' }}</h2>
      @if (data().locked) {
        <p>Biometric sign-in is currently unavailable on this device.</p>
        <p>
          Unlock your phone with your PIN, pattern, or password, then try again. If needed, re-enable
          {{ android ? 'Fingerprint Authentication' : 'Face ID' }} in device settings.
        </p>
      } @else if (failed()) {
        <p role="alert">Failed to store password using fingerprint authentication.</p>
        <p>
          For security reasons, please go to your device's settings, select "Security" and ensure fingerprint
          verification is set up before enabling this feature.
        </p>
      }
      @if (data().locked || failed()) {
        <div class="actions">
          <button class="qf-button" type="button" (click)="OpenSettings()">Open Device Settings</button>
          <button class="qf-button quiet" type="button" (click)="closeDialog?.()">Cancel</button>
        </div>
      } @else {
        <form class="actions" novalidate (submit)="$event.preventDefault(); Submit()">
          <qf-text-field
            label="Password"
            type="password"
            autocomplete="current-password"
            [problem]="problem()"
            [(value)]="password"
          />
          @if (captcha()) {
            <recaptcha (callback)="Submit($event)" />
          }
          <button class="qf-button" [busy]="busy()">Submit</button>
          <button class="qf-button quiet" type="button" [disabled]="busy()" (click)="closeDialog?.()">Cancel</button>
        </form>
      }
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
    }
    .actions {
      display: grid;
      gap: var(--qf-3);
      margin-top: var(--qf-5);
    }
  `,
})
export class PasswordCheckDialog extends OverlayContent<PasswordCheckData, { saved: true }> {
  protected readonly android = isNativeAndroid();
  protected readonly password = signal('');
  protected readonly problem = linkedSignal({ source: this.password, computation: () => '' });
  protected readonly busy = signal(false);
  protected readonly failed = signal(false);
  protected readonly captcha = signal(false);

  private readonly _focusWrong = focusWrong();

  constructor() {
    super();
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => element.querySelector('input')?.focus());
  }

  protected async Submit(token?: string): Promise<void> {
    if (this.busy()) return;
    if (!this.password()) return this._Tell('Please enter your current password.');
    this.busy.set(true);
    this.captcha.set(false);
    const { error, message = '' } = await this.data().save(this.password(), token);
    this.busy.set(false);
    if (!error) this.closeDialog?.({ saved: true });
    else if (message === 'invalid password') this._Tell('Password is invalid.');
    else if (message.startsWith('captcha')) this.captcha.set(true);
    else if (message) this._Tell(message);
    else this.failed.set(true);
  }

  private _Tell(problem: string): void {
    this.problem.set(problem);
    this._focusWrong();
  }

  protected async OpenSettings(): Promise<void> {
    const { open } = await import('../../../native/app-settings');
    await open({ action: this.android ? 'biometric' : 'application_details' });
    this.closeDialog?.();
  }
}
