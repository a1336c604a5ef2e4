import { Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { API, HttpFailure } from '../api/api';
import { change } from '../change/change';
import { draft, type Messages } from '../change/draft';
import { signOut } from '../api/sign-out';
import { navigateTo } from '../core/navigate';
import { ProfileClear, ProfileFetch } from '../data/profile-data';
import { TuReportClear } from '../data/report-data';
import { pageParts } from '../forms/page-parts';
import { suggestEmail } from '../outside/email-suggestion';
import { Recaptcha } from '../outside/recaptcha';
import { wait } from '../util/turns';
import { Validators } from '../util/validators';
import { getSignOn, isOnOwnAccount } from '../session/user-session';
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
  imports: [pageParts, Recaptcha],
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
  protected readonly form = draft({
    start: () => ({ email: this.address(), password: '' }),
    check: ({ email, password }) => ({
      email:
        email.trim().toLowerCase() === this.address().toLowerCase()
          ? 'This is the email we already have.'
          : Validators.email.test(email.trim())
            ? ''
            : 'Enter an email such as name@example.com',
      password: password ? '' : 'Please enter your current password.',
    }),
    send: ({ email, password: Password }, once): Promise<object> => {
      const Captcha = this._captcha || undefined;
      this._captcha = '';
      const addresses = { Email: email.trim(), PreviousEmail: this.address() };
      const data = { action: 'update-user-email', ...addresses, Password, Captcha } as const;
      return API.fetch({ data, ...secret, ...once }).then(keepAddress);
    },
    says: () => ['your email address', 'was changed'],
    refused: (failure) => this._Refused(failure),
  });
  protected readonly busy = computed(() => this._link.busy() || this.form.busy());
  private readonly _typed = computed(() => this.form().email.trim());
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

  protected Cancel(): void {
    this.form.reset();
    this.changing.set(false);
  }

  protected async Submit(): Promise<void> {
    if (this.busy() || !this.form.check()) return;
    // If the address looks like a typo, the member must send it a second time to confirm it.
    const email = this._typed();
    const better = this._passed === email ? null : await suggestEmail(email);
    this._passed = email;
    this.suggested.set(better ?? '');
    this.in_use.set(false);
    if (better || !(await this.form.send())) return;
    this.address.set(email);
    this.changing.set(false);
    this.status.set(another);
  }

  protected UseSuggested(): void {
    this.form.patch({ email: this.suggested() });
  }

  private _Refused(failure: HttpFailure): Messages<{ password: string }> | true {
    const { message } = failure;
    if (message === 'invalid password') return { password: 'Password is invalid.' };
    if (message === 'email used') this.in_use.set(true);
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
