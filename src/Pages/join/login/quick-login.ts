import { afterNextRender, Component, ElementRef, inject, input, signal } from '@angular/core';
import fingerprint from '@phosphor-icons/core/regular/fingerprint.svg';
import face from '@phosphor-icons/core/regular/scan-smiley.svg';
import * as auth from '../../../native/app-auth';
import { bioType } from '../../../native/lock/bio-type';
import { platform } from '../../../native/platform';
import { events } from '../../../shared/core/events';
import { captureException } from '../../../shared/core/report';
import { PinPad } from '../../../shared/forms/code/pin-pad';
import { pageParts } from '../../../shared/forms/page-parts';
import { isNativeIOS } from '../../../shared/util/platform';

const problems: Record<string, string> = {
  BIOMETRIC_DISMISSED: '',
  BIOMETRIC_NO_SECRET_FOUND: 'Your password is no longer stored on this phone. Please log in with it again.',
};

/** Signs in with the credentials that are saved on this phone, behind a PIN or its biometrics. */
@Component({
  selector: 'quick-login',
  imports: [pageParts, PinPad],
  template: `
    @if (way() === 'pin') {
      <p>
        Enter your PIN, or
        <button class="qf-link plain" type="button" (click)="give_up()('')">log in with your password</button>
      </p>
      <pin-pad [(pin)]="pin" [problem]="problem()" [busy]="busy()" (entered)="LoginPin($event)" />
    } @else {
      <button
        class="qf-button"
        type="button"
        [class.android]="platform === 'android'"
        [class.iosx]="platform === 'iosx'"
        [busy]="busy()"
        (click)="LoginTouch()"
      >
        <qf-icon [src]="bio_type().startsWith('Face') ? face : fingerprint" /> Log in with {{ bio_type() }}
      </button>
      @if (problem(); as text) {
        <p class="qf-message bad" role="alert">{{ text }}</p>
      }
      <button class="qf-link" type="button" (click)="give_up()('')">Log in with your password</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-4);
      scroll-margin-bottom: calc(var(--qf-4) + env(safe-area-inset-bottom));
    }
    p {
      margin: 0;
      text-align: center;
    }
  `,
})
export class QuickLogin {
  readonly way = input.required<'bio' | 'pin'>();
  readonly login = input.required<(email: string, password: string) => Promise<void>>();
  /** Called when the member wants to use the password, or has to. Then there is a reason. */
  readonly give_up = input.required<(why: string) => void>();

  protected readonly bio_type = signal('');
  protected readonly pin = signal('');
  protected readonly problem = signal('');
  protected readonly busy = signal(false);
  protected readonly platform = platform();
  protected readonly face = face;
  protected readonly fingerprint = fingerprint;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // On a small phone, or with large text, the last keys would be below the edge of the screen.
    afterNextRender(() => host.scrollIntoView({ block: 'nearest' }));
    auth.hasBiometric().then(
      (kind) => this.bio_type.set(bioType(kind, isNativeIOS())),
      () => undefined,
    );
  }

  async LoginTouch(): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    this.problem.set('');
    events.emit('$native:lock:on');
    const saved = await auth.getAuthBiometric(null, null).catch((failure: Error) => {
      this.problem.set(problems[failure.message] ?? "That didn't work. Please log in with your password.");
      return null;
    });
    events.emit('$native:lock:off');
    await this._Login(saved);
  }

  async LoginPin(pin: string): Promise<void> {
    this.busy.set(true);
    this.problem.set('');
    try {
      const is_right = await auth.passwordCheck(pin);
      if (!is_right) this.problem.set("That's not your PIN. Please try again.");
      await this._Login(is_right ? await auth.getAuth() : null);
      await auth.hasPasscode().catch(() => {
        this.give_up()('Invalid passcode, please log in using your email and password');
      });
    } catch (failure) {
      captureException(failure);
      this.problem.set("That didn't work. Please try again.");
      this.busy.set(false);
    }
  }

  private async _Login(saved: auth.Credentials | null): Promise<void> {
    const { email, password } = saved ?? {};
    if (email && password) await this.login()(email, password);
    this.pin.set('');
    this.busy.set(false);
  }
}
