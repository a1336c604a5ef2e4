import { Component, signal } from '@angular/core';
import { events } from '../../shared/core/events';
import { inAppPath, navigateTo } from '../../shared/core/navigate';
import { NewPassword } from '../../shared/forms/password/new-password';
import { PasswordRequirementCheck } from '../../shared/forms/password/password-requirement-check';
import { AppData } from '../../shared/http/app-data';
import {
  HandleLoginData,
  HandleUserDropOff,
  PopulateScreensData,
  RegistrationStatusToScreen,
} from '../../shared/join/join-module';
import { hasSession, isFullUser } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';
import { type Accepted, JoinPage, visitorScreen } from './join-page';
import { JoinScreen } from './join-screen';

type Action = 'update-password-logged';

/** New members haven't seen the box for staying signed in yet. On a phone, which is usually their own, they do. */
const remember = isNativeApp();

/** Setting the first password creates the account and its session. */
@Component({
  selector: 'password-page',
  imports: [JoinScreen, NewPassword],
  templateUrl: 'password.html',
})
export class PasswordPage extends JoinPage<Action, { password: string; confirm_password: string }> {
  protected override action = 'update-password-logged' as const;
  protected readonly email = this.state.email ?? '';
  /** Asks members with a light account whether they want a full one. */
  protected readonly ask_for_full = signal(hasSession());

  constructor() {
    super({ password: '', confirm_password: '' });
    const { credit_builder_full_reg } = this._JoinData();
    if (credit_builder_full_reg) this._JoinData({ light_signup: undefined, budget_light_signup: undefined });
  }

  protected override _ValidateInputs(): void {
    const { password, confirm_password } = this.input();
    const { valid, message } = PasswordRequirementCheck(password);
    if (!valid) this._SetError('password', message);
    else if (confirm_password !== password) this._SetError('confirm_password', 'Passwords do not match');
  }

  protected override _GetParams() {
    const { password } = this.input();
    const [, group] = (this.isTest() && /^G(\d+)$/.exec(this.getTest())) || [];
    return {
      email: this.email,
      ecode: this.state['passtoken'] as string,
      password,
      remember,
      WitoutCurrentPassword: true as const,
      ...this._Origin(),
      ...(group && { group }),
    };
  }

  /** Choosing a password can take longer than the mailed code lasts. The address is then verified again. */
  protected override _Refused(message: string): boolean {
    if (message !== 'invalid code') return false;
    const { email } = this;
    void this._NextScreen('emailverify', { replaceUrl: true, state: { email, resend: true, ran_out: true } });
    return true;
  }

  protected override _Accept(reply: Accepted<Action>): void {
    const joined = this._JoinData();
    HandleLoginData({ ...reply, remember });
    // If somebody else has used this browser and didn't log out, that has cleared everything, also what the new account
    // is for.
    this._JoinData(joined);
    void PopulateScreensData(reply.formdata);
    this._JoinData({ intercept: reply.premiumInterceptEligible });
    if (this._Origin().full === false) {
      this.ask_for_full.set(true);
      this._KeepForReload({ ask_for_full: true });
    } else this.StartFullReg(reply.registrationStatus ?? '');
  }

  /** Continues with the details for a credit report, or where the member stopped before. */
  StartFullReg(regStatus: string): void {
    this._JoinData({ regstarted: true, basehref: this._basehref });
    // These are only read by the phone's quick login, which deletes them afterwards.
    const { password } = this.input();
    if (isNativeApp() && password) AppData.group('join:/native-cred', { email: this.email, password });
    const screen = RegistrationStatusToScreen(regStatus) ?? 'name';
    if (screen !== 'name') HandleUserDropOff(this._basehref, screen);
    else if (regStatus)
      void this._NextScreen('notice', { replaceUrl: true, state: { type: 'welcomeback', next: 'name' } });
    else void this._NextScreen('name', { replaceUrl: true });
    if (isNativeApp()) events.emit('$signup:start');
  }

  AcceptFull(): void {
    this._JoinData({ light_signup: undefined, budget_light_signup: undefined });
    this.StartFullReg('');
  }

  /** Keeps the account light, and continues with what the visitor has posted or the page that they came from. */
  DeclineFull(): void {
    const { content_type, key, redirect } = this._JoinData();
    if (key) void this._NextScreen('ppc', { replaceUrl: true, state: { content_type, redirect_to: redirect } });
    else navigateTo(inAppPath(redirect) ?? '/', { method: 'replace' });
  }
}

export const RoutePageModule = visitorScreen(
  PasswordPage,
  // After a reload, the account may already exist. Then only the question about a full one is left.
  ({ passtoken, ask_for_full }) => Boolean(hasSession() ? ask_for_full && !isFullUser() : passtoken),
);
