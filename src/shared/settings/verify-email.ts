import type { Fields } from '../../../contract/calls.ts';
import { Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { API, HttpFailure } from '../api/api';
import { change } from '../change/change';
import { signOut } from '../api/sign-out';
import { navigateTo } from '../core/navigate';
import { ProfileClear, ProfileFetch } from '../data/profile-data';
import { TuReportClear } from '../data/report-data';
import { Busy } from '../directives/busy';
import { TextField } from '../forms/text-field';
import { suggestEmail } from '../outside/email-suggestion';
import { Recaptcha } from '../outside/recaptcha';
import { wait } from '../util/turns';
import { getSignOn, isOnOwnAccount } from '../session/user-session';
import { messageForm } from './message-form';
import { keepAddress } from './quick-login';
import { reasonIn } from './texts';

const secret = { encryptprops: ['Email', 'PreviousEmail'], apiencryptprops: ['Password'], events: false };

const another = "We've sent you another email.";

const isConfirmed = async (): Promise<boolean> =>
  (await ProfileFetch(true)).emails.some(({ primary, confirmed }) => primary && confirmed);

/** The shortest time for which "checking" shows, in milliseconds, so that members can read it. */
const check_time = 2_500;

/**
 * Replaces a page until the member has confirmed their email address, which they can do here or in their email. Guests
 * can only wait for the owner of the account.
 */
@Component({
  selector: 'verify-email',
  imports: [Busy, FormField, Recaptcha, TextField],
  templateUrl: 'verify-email.html',
  styleUrl: 'verify-email.scss',
  host: { '(document:visibilitychange)': '_Look()' },
})
export class VerifyEmail {
  readonly email = input.required<string>();
  /** What the confirmation is for, such as "to unlock …". */
  readonly reason = input.required<string>();
  /** The address was confirmed or changed, so the page has to load its data again. */
  readonly onPageDataReload = output();

  protected readonly owner = computed(() => !isOnOwnAccount() && getSignOn()?.viewedName);
  /** The address that the link was last sent to. */
  protected readonly address = linkedSignal(() => this.email());
  protected readonly form = messageForm({ email: '', password: '' });
  protected readonly changing = signal(false);
  /** The result of the last button. */
  protected readonly status = signal('');
  protected readonly checking = signal(false);
  private readonly _link = change({
    send: (Email: string, once) => API.fetch({ data: { action: 'resend-email-verify', Email }, ...secret, ...once }),
    says: () => ['the email', 'was sent'],
    refused: ({ message }) => {
      if (message === 'email confirmed') this._Reload();
      else this.error_screen_message.set("We couldn't send the email. Please try again later.");
      return true;
    },
  });
  private readonly _address = change({
    send: (data: Omit<Fields<'update-user-email'>, 'action'>, once) =>
      API.fetch({ data: { action: 'update-user-email', ...data }, ...secret, ...once }).then(keepAddress),
    says: () => ['your email address', 'was changed'],
    refused: (failure) => this._Refused(failure),
  });
  protected readonly busy = computed(() => this._link.busy() || this._address.busy());
  private readonly _typed = computed(() => this.form.input().email.trim());
  /** Both are about the address in the field, so they disappear as soon as it changes. */
  protected readonly in_use = linkedSignal({ source: this._typed, computation: () => false });
  protected readonly suggested = linkedSignal({ source: this._typed, computation: () => '' });
  protected readonly needs_captcha = signal(false);
  protected readonly error_screen_message = signal('');
  private _captcha = '';
  private _passed = '';

  protected async Resend(): Promise<void> {
    if (await this._link.run(this.address())) this.status.set(another);
  }

  protected Edit(): void {
    this.form.input.set({ email: this.address(), password: '' });
    this.changing.set(true);
  }

  protected async Submit(): Promise<void> {
    if (this.busy()) return;
    const email = this._typed();
    const { password } = this.form.input();
    const is_same = email.toLowerCase() === this.address().toLowerCase();
    const wrong = {
      email: is_same
        ? 'This is the email we already have.'
        : /^\S+@\S+\.\S+$/.test(email)
          ? ''
          : 'Enter an email such as name@example.com',
      password: password ? '' : 'Please enter your current password.',
    };
    if (this.form.tell(wrong)) return;
    // If the address looks like a typo, the member must send it a second time to confirm it.
    const better = this._passed === email ? null : await suggestEmail(email);
    this._passed = email;
    this.suggested.set(better ?? '');
    if (!better) await this._Change(email, password);
  }

  protected UseSuggested(): void {
    this.form.input.update((typed) => ({ ...typed, email: this.suggested() }));
  }

  private async _Change(Email: string, Password: string): Promise<void> {
    this.in_use.set(false);
    const Captcha = this._captcha;
    this._captcha = '';
    const data = { Email, PreviousEmail: this.address(), Password, ...(Captcha && { Captcha }) };
    if (!(await this._address.run(data))) return;
    this.address.set(Email);
    this.changing.set(false);
    this.status.set(another);
  }

  private _Refused(failure: HttpFailure): boolean {
    const { message } = failure;
    if (message === 'invalid password') this.form.refuse({ password: 'Password is invalid.' });
    else if (message === 'email used') this.in_use.set(true);
    else if (message.startsWith('captcha')) this.needs_captcha.set(true);
    else if (message === 'email confirmed') this._Reload();
    else this.error_screen_message.set(reasonIn(failure) || 'Something went wrong. Please try again.');
    return true;
  }

  /** Sends the form again with the token, which can only be used once. */
  protected SubmitCaptcha(response: string): void {
    this._captcha = response;
    this.needs_captcha.set(false);
    void this.Submit();
  }

  protected ExpiredCaptcha(): void {
    this._captcha = '';
  }

  /** Signs out, so that the member can use the account that has this address. */
  protected Logout(): void {
    signOut().catch(() => undefined); // the member is signed out on this device even if the request fails
    navigateTo('/join/login', { method: 'replace' });
  }

  protected Back(): void {
    this.error_screen_message.set('');
  }

  protected async Verified(): Promise<void> {
    if (this.checking()) return;
    this.checking.set(true);
    this.status.set("We're checking if your email has been confirmed.");
    const seen = wait(check_time);
    const confirmed = await isConfirmed().catch((failure: unknown) => {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.error_screen_message.set(failure.message);
      return undefined;
    });
    if (confirmed) this._Reload();
    await seen;
    this.status.set(confirmed === false ? "Your email hasn't been confirmed yet." : '');
    this.checking.set(false);
  }

  /** Members open the link in their email app. When they come back, check whether the address is confirmed. */
  protected async _Look(): Promise<void> {
    if (!document.hidden && !this.changing() && (await isConfirmed().catch(() => false))) this._Reload();
  }

  private _Reload(): void {
    TuReportClear();
    ProfileClear();
    this.onPageDataReload.emit();
  }
}
