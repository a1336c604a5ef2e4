import { Component, DestroyRef, effect, inject, input, output, signal } from '@angular/core';
import close from '@phosphor-icons/core/regular/x.svg';
import * as auth from '../../native/app-auth';
import { OnBack } from '../../native/app-events';
import { askFromNowOn } from '../../shared/api/ask-from-now-on';
import { captureException } from '../../shared/core/report';
import { Hidden } from '../../shared/directives/hidden';
import { pageParts } from '../../shared/forms/page-parts';
import { Toast } from '../../shared/overlay/toast';
import { hasSession } from '../../shared/session/user-session';
import { isNativeIOS } from '../../shared/util/platform';
import { BioNotice } from './bio-notice';
import { bioType } from '../../native/lock/bio-type';
import { bioSign } from './bio-sign';
import { PinPad } from '../../shared/forms/code/pin-pad';
import { TopDialog } from './top-dialog';

/** After a sign-in with the password, asks how the member wants to open the app next time. */
@Component({
  selector: 'lock-setup',
  imports: [BioNotice, Hidden, pageParts, PinPad, TopDialog],
  templateUrl: 'lock-setup.html',
  styleUrl: 'lock-setup.scss',
})
export class LockSetup {
  readonly email = input.required<string>();
  readonly password = input.required<string>();
  readonly done = output();

  protected readonly step = signal<'bio-setup' | 'pin-setup' | 'pin-confirm' | null>(null);
  protected readonly bio_type = signal('');
  /** Whether the password was saved behind biometrics, or couldn't be. */
  protected readonly saved = signal(false);
  protected readonly failed = signal(false);
  protected readonly pin = signal('');
  protected readonly problem = signal('');
  protected readonly busy = signal(false);
  protected readonly sign = signal('');
  protected readonly close = close;
  protected readonly when = "We'll ask for it after you've been away for 15 minutes, and when the app starts.";

  private readonly _toast = inject(Toast);
  private _first_pin = '';

  constructor() {
    const back = OnBack(() => {
      this.Close();
      return true;
    });
    inject(DestroyRef).onDestroy(back);
    // A member who has logged out in the meantime chooses at their next sign-in.
    effect(() => hasSession() || this.done.emit());
    void this._Begin();
  }

  /** Begins with biometrics if the phone has them and the member hasn't turned them off. */
  private async _Begin(): Promise<void> {
    const off = await auth.isBlockedBiometric().then(
      () => true,
      () => false,
    );
    const kind = off ? null : await auth.hasBiometric().catch(() => null);
    this.sign.set(bioSign(kind));
    this.bio_type.set(kind ? bioType(kind, isNativeIOS()) : '');
    this.step.set(kind ? 'bio-setup' : 'pin-setup');
  }

  async UseBio(): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    try {
      await auth.saveAuthBiometric(this.email(), this.password());
      await askFromNowOn();
      this.saved.set(true);
    } catch (failure) {
      // A member who only closes the prompt can still choose, so that isn't a failure.
      this.failed.set((failure as Error).message !== 'BIOMETRIC_DISMISSED');
    }
    this.busy.set(false);
  }

  UsePin(): void {
    this.failed.set(false);
    this.step.set('pin-setup');
  }

  async TakePin(pin: string): Promise<void> {
    this.problem.set('');
    if (this.step() === 'pin-setup') {
      this._first_pin = pin;
      this.step.set('pin-confirm');
    } else if (pin === this._first_pin) {
      await this._SavePin(pin);
    } else {
      this._Again("The PINs don't match. Please start again.");
    }
    this.pin.set('');
  }

  private async _SavePin(pin: string): Promise<void> {
    this.busy.set(true);
    try {
      await auth.savePasscode(pin);
      await auth.saveAuth(this.email(), this.password());
      await askFromNowOn();
      void this._toast.Show('Your PIN is set');
      this.done.emit();
    } catch (failure) {
      captureException(failure);
      this._Again("Your PIN couldn't be saved. Please try again.");
    }
    this.busy.set(false);
  }

  private _Again(problem: string): void {
    this.problem.set(problem);
    this.step.set('pin-setup');
  }

  /** Closes without saving anything. The next sign-in with the password asks again. */
  Close(): void {
    if (!this.busy()) this.done.emit();
  }
}
