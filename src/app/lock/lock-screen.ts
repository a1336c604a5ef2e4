import { afterRenderEffect, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import lock from '@phosphor-icons/core/regular/lock-simple.svg';
import * as auth from '../../native/app-auth';
import { ShowSplashScreen } from '../../native/components/splashscreen';
import { endSession } from '../../shared/api/sign-out';
import { events } from '../../shared/core/events';
import { navigateTo } from '../../shared/core/navigate';
import { captureException } from '../../shared/core/report';
import { Brand } from '../../shared/display/brand';
import { pageParts } from '../../shared/forms/page-parts';
import { maskPhone } from '../../shared/util/phone-number';
import { ExpireSession, hasSession } from '../../shared/session/user-session';
import { enterCode, type Renewal, renewSession, resendCode } from './after-lock';
import { bioSign } from './bio-sign';
import { CodeField } from '../../shared/forms/code/code-field';
import { PinPad } from '../../shared/forms/code/pin-pad';
import { ResendButton } from '../../shared/forms/code/resend-button';
import { TopDialog } from './top-dialog';

const problems: Record<string, string> = {
  BIOMETRIC_DISMISSED: '',
  BIOMETRIC_NO_SECRET_FOUND: 'Log in with your password to continue.',
  BIOMETRIC_LOCKED_OUT: 'Biometric sign-in is currently unavailable on this device.',
  BIOMETRIC_LOCKED_OUT_PERMANENT: 'Biometric sign-in is currently unavailable on this device.',
};

/** Covers the app after a long absence. It shows nothing about the member until they have proved who they are. */
@Component({
  selector: 'lock-screen',
  imports: [Brand, CodeField, pageParts, PinPad, ResendButton, TopDialog],
  templateUrl: 'lock-screen.html',
  styleUrl: 'lock-screen.scss',
})
export class LockScreen {
  /**
   * How the member can unlock; null until that is known, "none" if only the password is left. "code" is the second step
   * of the two-step verification, if a new session is needed.
   */
  protected readonly way = signal<'bio' | 'pin' | 'code' | 'none' | null>(null);
  protected readonly pin = signal('');
  protected readonly code = signal('');
  /** The number that the code was sent to. */
  protected readonly phone = signal('');
  protected readonly problem = signal('');
  protected readonly busy = signal(false);
  protected readonly leaving = signal(false);
  protected readonly sign = signal(lock);

  private readonly _router = inject(Router);
  private readonly _code_field = viewChild(CodeField);
  private _credentials: auth.Credentials = {};
  /** Makes sure that each lock ends only once. */
  private _ended = false;

  constructor() {
    // Afterwards the focus returns to the field that had it, so that the member can go on typing.
    const place = document.activeElement as HTMLElement | null;
    inject(DestroyRef).onDestroy(() => queueMicrotask(() => place?.focus({ preventScroll: true })));
    // The field is disabled while a code is checked, and loses the focus.
    afterRenderEffect(() => !this.busy() && this._code_field()?.focus());
    void this._Begin();
  }

  private async _Begin(): Promise<void> {
    let way: 'bio' | 'pin' | 'none' = (await auth.quickAccess().catch(() => null)) ?? 'none';
    if (way === 'bio') {
      const kind = await auth.hasBiometric().catch((reason: string | null) => reason);
      if (kind) this.sign.set(bioSign(kind));
      // The phone no longer knows a face or finger.
      else way = 'none';
    }
    this.way.set(way);
    if (way === 'bio') await this.UseBio();
  }

  async UseBio(): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    this.problem.set('');
    try {
      await this._Unlock(await auth.getAuthBiometric(null, null));
    } catch (failure) {
      const { message } = failure as Error;
      this.problem.set(problems[message] ?? "That didn't work. Please try again.");
    }
    this.busy.set(false);
  }

  async UsePin(pin: string): Promise<void> {
    this.busy.set(true);
    this.problem.set('');
    try {
      if (await auth.passwordCheck(pin)) await this._Unlock(await auth.getAuth());
      else this.problem.set("That's not your PIN. Please try again.");
      await auth.hasPasscode().catch(() => {
        this.way.set('none');
        this.problem.set('Invalid passcode, please log in using your email and password');
      });
    } catch (failure) {
      captureException(failure);
      this.problem.set("That didn't work. Please try again.");
    }
    this.pin.set('');
    this.busy.set(false);
  }

  /** Also ends the session. The page stays hidden until the sign-in page has replaced it. */
  Logout(): void {
    if (this.leaving()) return;
    this.leaving.set(true);
    const there = events.subscribe('$page:vlm:pageload', () => {
      there.unsubscribe();
      this._End('$native:lock:logout');
    });
    events.emit('$app:logout');
  }

  /**
   * Leads to the sign-in. What the member had open is there again once they have signed in. Until the sign-in page has
   * replaced it, it stays covered.
   */
  Login(): void {
    ShowSplashScreen();
    endSession().catch(() => undefined); // without a connection, the session ends by itself
    this._End('$native:lock:logout');
    events.emit('$api:invalid-session');
  }

  async UseCode(code: string): Promise<void> {
    this.busy.set(true);
    this.problem.set('');
    await this._Open(enterCode(this._credentials, code));
    this.code.set('');
    this.busy.set(false);
  }

  readonly Resend = (): Promise<boolean> => resendCode(this._credentials);

  private async _Unlock(credentials: auth.Credentials): Promise<void> {
    this._credentials = credentials;
    await this._Open(renewSession(credentials));
  }

  private async _Open(renewing: Promise<Renewal>): Promise<void> {
    if (this.leaving()) return;
    const waiting = this._router.currentNavigation()?.extractedUrl.toString();
    // Without a session the page can't be used, so it waits for the new one. Otherwise it is shown at once.
    if (!hasSession()) {
      const { is, text } = await renewing;
      if (is === 'stuck') return this.problem.set(text);
      if (is === 'code') {
        this.phone.set(maskPhone(text));
        return this.way.set('code');
      }
    }
    this._End('$native:lock:unlock');
    if ((await renewing).is !== 'done') {
      ExpireSession();
      events.emit('$api:invalid-session');
    } else if (waiting && waiting === this._router.currentNavigation()?.extractedUrl.toString()) {
      // This navigation stopped because the session was missing, and wouldn't continue by itself.
      navigateTo(waiting, { method: 'replace' });
    }
  }

  private _End(how: '$native:lock:unlock' | '$native:lock:logout'): void {
    if (this._ended) return;
    this._ended = true;
    events.emit(how);
  }
}
