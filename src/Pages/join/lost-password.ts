import { Component, computed, signal } from '@angular/core';
import type { RecoveryData, RecoveryStep } from '../../../contract/recovery.ts';
import { API } from '../../shared/api/api';
import { navigateTo } from '../../shared/core/navigate';
import { settings } from '../../shared/core/settings';
import { LocalStorage } from '../../shared/core/stored';
import { CodeField } from '../../shared/forms/code/code-field';
import { ResendButton } from '../../shared/forms/code/resend-button';
import { pageParts } from '../../shared/forms/page-parts';
import { NewPassword } from '../../shared/forms/password/new-password';
import { PasswordRequirementCheck } from '../../shared/forms/password/password-requirement-check';
import { AppData, type LostPassword } from '../../shared/http/app-data';
import { suggestEmail } from '../../shared/outside/email-suggestion';
import { pageRoutes } from '../../shared/page/route-guard';
import { isNativeApp } from '../../shared/util/platform';
import { birthdayDigits } from './birthday-digits';
import { type Accepted, JoinPage, tooManyCodes } from './join-page';
import { JoinScreen } from './join-screen';
import { BirthdayField } from './recovery/birthday-field';
import { LostPasswordGuard } from './recovery/lost-password-guard';
import { type Action, actions, firstFields, type Step, subheadings } from './recovery/steps';
import { noIdentity, startAgain, tooManyTries } from './recovery/texts';

const empty = { email: '', code: '', birthday: '', ssn: '', password: '', confirm_password: '' };

/** Resets a lost password: first the email address is verified, then whatever else protects the account. */
@Component({
  selector: 'lost-password-page',
  imports: [BirthdayField, CodeField, JoinScreen, NewPassword, pageParts, ResendButton],
  templateUrl: 'lost-password.html',
  styleUrl: 'recovery/recovery.scss',
})
export class LostPasswordPage extends JoinPage<Action, typeof empty, LostPassword> {
  /** null if the link isn't valid. */
  protected readonly step = signal<Step | null>('initial');
  protected readonly step_done = signal(false);
  protected readonly step_welcome = signal(false);
  protected readonly invalid_link = signal(false);
  protected readonly blocked = signal(false);
  /** Opened directly, so there is no previous screen to return to. */
  protected readonly direct_access = signal(false);
  protected readonly heading = signal('Reset Password');
  protected readonly sub = computed(() => subheadings[this.step() ?? 'initial']);
  protected readonly is_native = isNativeApp();
  protected readonly support = settings.support;

  private readonly _suggested = signal<{ typed: string; full: string } | null>(null);
  protected readonly suggested_email = computed(() => {
    const suggested = this._suggested();
    return suggested?.typed === this.input().email ? suggested.full : '';
  });
  protected forgotPasswordFlowData: RecoveryData = {};
  private _emtoken = '';

  constructor() {
    super(empty);
  }

  override ngOnInit(): void {
    super.ngOnInit();
    // "ar" is set by the link that the identity check texts to a phone with a camera.
    this.step_welcome.set(new URLSearchParams(location.search).get('ar') === '1');
    this.onRouteSuccess({ data: this.data() });
  }

  onRouteSuccess({ data }: { data: LostPassword }): void {
    this.step_done.set(false);
    this.blocked.set(data.blocked === true);
    if (data.error) {
      this.invalid_link.set(true);
      this.direct_access.set(true);
      return this.step.set(null);
    }
    const { email, token, fpdata, nhdata } = data;
    if (email) this.input.update((typed) => ({ ...typed, email }));
    if (data.needsHelpFlow) this._ShowNeedHelp();
    if (token) {
      this._emtoken = token;
      this.step.set('password-update');
    }
    if (data.twofactor) this.step.set('two-factor');
    else if (data.full) this.step.set('db-ssn-form');
    if (data.done) {
      this.direct_access.set(true);
      this.step_done.set(true);
      this.step_welcome.set(false);
    }
    if (fpdata) {
      this.heading.set(fpdata.forgotPasswordFlow || fpdata.emailChange ? 'Reset Password' : 'Reset Cell Phone');
      this.forgotPasswordFlowData = { ...fpdata, from: 'lostpass' };
    }
    if (nhdata) {
      this.heading.set(nhdata.email && nhdata.ecode ? 'Reset Password' : 'Reset Email Address');
      this.forgotPasswordFlowData = { ...nhdata, from: 'lostpass' };
    }
  }

  /** Members who came here because they lost access to their address try another one, and the flow stays the same. */
  private _ShowNeedHelp(): void {
    this.forgotPasswordFlowData = { needsHelpFlow: true, from: 'lostpass' };
  }

  protected override _ValidateInputs(): void {
    const { email, code, birthday, ssn, password, confirm_password } = this.input();
    const { valid, message } = PasswordRequirementCheck(password);
    switch (this.step()) {
      case 'initial':
        if (!email.trim()) this._SetError('email', 'Enter your email');
        else if (!this.regex.email.test(email.trim()))
          this._SetError('email', 'Enter an email such as name@example.com');
        break;
      case 'two-factor':
        if (!this.regex.code.test(code)) this._SetError('code', 'The code must be a 6 digit number');
        break;
      case 'db-ssn-form':
        if (!birthdayDigits(birthday))
          this._SetError('birthday', 'Please enter your birthday as month, day and year, such as 04/12/1988');
        if (!/^\d{4}$/.test(ssn)) this._SetError('ssn', 'Please enter the last 4 digits');
        break;
      case 'password-update':
        if (!valid) this._SetError('password', message);
        else if (confirm_password !== password) this._SetError('confirm_password', 'Passwords do not match');
    }
  }

  protected override _GetParams() {
    const { email, code, birthday, ssn, password } = this.input();
    const known = { ...this.forgotPasswordFlowData, email: email.trim(), token: this._emtoken };
    switch (this.step()) {
      case 'two-factor':
        return { ...known, code };
      case 'db-ssn-form':
        return { ...known, birthday: birthdayDigits(birthday) ?? '', ssn };
      case 'password-update':
        return { ...known, password };
      default:
        return { ...this.forgotPasswordFlowData, email: email.trim() };
    }
  }

  override async Submit(): Promise<void> {
    const step = this.step();
    if (!step || !this._AllowSubmit() || (step === 'initial' && (await this._Suggest()))) return;
    if (this.submitting()) return; // a second tap while the address was being checked for typos
    this.action = actions[step];
    const answer = await this._Post();
    // The member went back in the meantime and has started over.
    if (!answer || this.step() !== step || this._XhrErrorHandler(answer)) return;
    this._Accept(answer.data as Accepted<Action>);
  }

  /** Suggests a correction if the address looks mistyped. Submitting the same address again skips the suggestion. */
  private async _Suggest(): Promise<boolean> {
    const typed = this.input().email;
    const full = this._suggested()?.typed === typed ? null : await suggestEmail(typed.trim()).catch(() => null);
    if (full) this._suggested.set({ typed, full });
    return full !== null;
  }

  UseSuggestedEmail(): void {
    this.input.update((typed) => ({ ...typed, email: this.suggested_email() }));
  }

  protected override _Accept(answer: Accepted<Action>): void {
    if (this.step() === 'initial') {
      const { needsHelpFlow } = this.forgotPasswordFlowData;
      const email = this.input().email.trim();
      const state = { email, forgotPasswordFlow: true, needsHelpFlow, resend: true };
      // The next screen returns to this page. Without replacing this entry, "Back" would show the page twice.
      return void this._NextScreen(answer.next ?? 'emailverify', { state, replaceUrl: true });
    }
    this.onRouteSuccess({ data: answer as RecoveryStep });
    this.input.update(({ email }) => ({ ...empty, email }));
    const step = this.step();
    if (!this.step_done() && step) this._FocusNext(firstFields[step]);
  }

  protected override _Refused(message: string): boolean {
    if (message === 'identity mismatch') this._SetValidationErrors([{ message: noIdentity }]);
    else if (message === 'limit exceeded' && this.step() !== 'two-factor')
      this._SetValidationErrors([{ message: this.step() === 'db-ssn-form' ? tooManyTries : tooManyCodes }]);
    else if (message === 'recovery expired' || message === 'not verified') {
      this.Restart();
      this._SetValidationErrors([{ message: startAgain }]);
    } else return false;
    return true;
  }

  readonly Resend = async (): Promise<boolean> => {
    this._ResetErrors();
    this.input.update((typed) => ({ ...typed, code: '' }));
    const action = 'resend-auth-sms-code';
    const sent = await this._Busy(
      () =>
        API.fetch({
          data: { action, email: this.input().email.trim(), token: this._emtoken, ...this._Captcha() },
          needs_session: false,
          encryptprops: ['email'],
          readheaders: true,
          events: false,
        }),
      action,
      signal(false),
    );
    return sent !== undefined && !this._XhrErrorHandler(sent, this.Resend);
  };

  /**
   * An alternative for members without access: at the first step, they identify themselves by phone; later, they can
   * enter a new number.
   */
  ForgotEmail(initial: boolean): void {
    if (this.submitting()) return;
    if (initial) return void this._NextScreen('lostemail');
    const email = this.input().email.trim();
    // This page continues with the code after the number was changed. If the member just comes back, the code goes to
    // the old number.
    this._JoinData({ lostpass: { email, token: this._emtoken, twofactor: true } });
    AppData.clearGroup('join:/loginverify');
    AppData.group('join:/resetphone', {
      email,
      fpdata: { ...this.forgotPasswordFlowData, from: 'lostpass', forgotPasswordFlow: true, email },
    });
    void this._NextScreen('resetphone');
  }

  /** Starts over with the same email address. */
  Restart(): void {
    for (const state of [this.invalid_link, this.step_done, this.step_welcome, this.blocked]) state.set(false);
    this._ResetErrors();
    this._emtoken = '';
    this.input.update(({ email }) => ({ ...empty, email }));
    this.step.set('initial');
  }

  override Back(): void {
    if (this.step_done() || this.direct_access()) {
      // Fills in the address on the sign-in form.
      LocalStorage.set('esr', this.input().email);
      navigateTo(this.is_native ? '/applogin' : '/join/login');
    } else if (this.step() === 'initial') super.Back();
    else this.Restart();
  }
}

export const RoutePageModule = pageRoutes(LostPasswordPage, LostPasswordGuard);
