/*
 * Checks a code sent by email for sign-ups, password recovery and changes of address. Flags in the
 * navigation state select the flow once, when the page is created, and the flow then determines
 * the action, the request's shape and where an accepted answer leads. Sending a code is a separate
 * request that runs on opening if the state asks for it, or when the member wants another code.
 * Reporting that the mailbox is out of reach reuses the normal submission with a temporary flag.
 */
import { Component, signal } from '@angular/core';
import { AppData, type LostPassword } from '../../shared/http/app-data';
import { API } from '../../shared/api/api';
import { CodeField } from '../../shared/forms/code/code-field';
import { ResendButton } from '../../shared/forms/code/resend-button';
import { pageParts } from '../../shared/forms/page-parts';
import { hasSession, isFullUser } from '../../shared/session/user-session';
import { type Accepted, JoinPage, visitorScreen, wrongCode } from './join-page';
import { JoinScreen } from './join-screen';

type Action = 'register' | 'join-light' | 'lostpass-verify-email' | 'email-change';

/**
 * Verifies an email address with a code. New members, members who lost their password and members who change their
 * address come here.
 */
@Component({
  selector: 'email-verify-page',
  imports: [CodeField, JoinScreen, pageParts, ResendButton],
  templateUrl: 'emailverify.html',
})
export class EmailVerifyPage extends JoinPage<Action, { code: string }> {
  protected readonly email = this.state.email ?? '';
  protected readonly recoveryFlow = Boolean(this.state['forgotPasswordFlow'] ?? this.state['needsHelpFlow']);
  protected readonly emailFlow = Boolean(this.state['emailFlow']);
  protected readonly sub = this.state['ran_out']
    ? `Your code had run out. We have just sent a new one to ${this.email}.`
    : `Please enter the 6-digit code that we just sent to ${this.email}.`;
  /**
   * True only while a submission started by NoAccess runs. It lifts the check of the code and adds
   * noAccess to the request.
   */
  protected readonly no_access = signal(false);
  /**
   * _Action reads emailFlow and recoveryFlow, so this field must stay below them: fields are
   * initialised from top to bottom.
   */
  protected override action: Action = this._Action();
  protected override _needs_session = this.emailFlow && hasSession();

  constructor() {
    super({ code: '' });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    if (!this.state['resend']) return;
    // After a reload, the same screen appears without sending a second code.
    history.replaceState({ ...history.state, resend: false }, '');
    void this._Send();
  }

  /**
   * A change of address wins if the state carries the flags of several flows.
   */
  private _Action(): Action {
    if (this.emailFlow) return 'email-change';
    if (this.recoveryFlow) return 'lostpass-verify-email';
    // Only an explicit false selects the light sign-up; a missing value leads to the full one.
    return this._Origin().full === false ? 'join-light' : 'register';
  }

  protected override _ValidateInputs(): void {
    const { code } = this.input();
    // Somebody who can't read the mail has no code to enter, so an empty field must not stop the
    // submission.
    if (this.no_access()) return;
    if (!code) this._SetError('code', 'The code must be a 6 digit number');
    else if (!this.regex.code.test(code)) this._SetError('code', wrongCode);
  }

  protected override _GetParams() {
    const { state, email } = this;
    const { code } = this.input();
    if (this.emailFlow)
      return {
        emailChange: true,
        email,
        phoneVerificationToken: state['phoneVerificationToken'] as string,
        token: code,
      };
    // The sign-up's plan and origin are left out during a recovery, even if values from an earlier
    // sign-up are still stored.
    const { plantype } = this._JoinData();
    return {
      ...(state['forgotPasswordFlow'] ? { forgotPasswordFlow: true } : {}),
      ...(state['needsHelpFlow'] ? { needsHelpFlow: true } : {}),
      ...(this.no_access() && { noAccess: true }),
      email: (state['emailid'] as string | undefined) ?? email,
      ecode: code,
      ...(this.recoveryFlow ? {} : this._Origin()),
      ...(plantype && !this.recoveryFlow && { planType: plantype }),
    };
  }

  protected override _Accept(answer: Accepted<Action>): void {
    const { email } = this;
    const { code } = this.input();
    if (this.recoveryFlow) {
      const needsHelpFlow = Boolean(this.state['needsHelpFlow']);
      // The answer is spread last, so its fields replace email and needsHelpFlow if the names
      // coincide.
      this._JoinData({ lostpass: { email, needsHelpFlow, ...(answer as LostPassword) } });
      void this._NextScreen((answer as LostPassword).next ?? 'lostpass', { replaceUrl: true });
    } else if ((answer as { next?: string }).next === 'password') {
      const { data } = answer as { data?: object };
      // The address and the code come after the spread, so fields of the same name in the answer
      // can't replace them. The password screen receives the code as passtoken.
      void this._NextScreen('password', { replaceUrl: true, state: { ...data, email, passtoken: code } });
    } else {
      // At the end of the sign-up, the phone saves what the member signs in with.
      const typed = AppData.group('join:/native-cred');
      // Only the address changes, and the other stored values are copied along. If nothing is
      // stored, no group is created here.
      if (this.emailFlow && typed) AppData.group('join:/native-cred', { ...typed, email });
      super._Accept(answer);
    }
  }

  /** Sends another code when the member asks for it. */
  readonly Resend = (): Promise<boolean> => {
    this._ResetErrors();
    this.input.set({ code: '' });
    return this._Send();
  };

  /**
   * Resolves to true only if an answer arrived and the error handler had nothing to deal with.
   * Resend passes this result on to its caller.
   */
  private async _Send(): Promise<boolean> {
    const data = {
      email: this.email,
      forgotPasswordFlow: Boolean(this.state['forgotPasswordFlow']),
      ...this._Captcha(),
    };
    // Recovery is tested first, so it uses its own action even if a session exists. Otherwise the
    // session decides, and only email_token_verify is sent with one.
    const action = this.recoveryFlow
      ? ('send-password-reset-code' as const)
      : hasSession()
        ? ('email_token_verify' as const)
        : ('email_token_send' as const);
    const sent = await this._Busy(
      () =>
        API.fetch({
          data: { ...data, action },
          needs_session: action === 'email_token_verify',
          encryptprops: ['email'],
          readheaders: true,
          events: false,
        }),
      action,
      signal(false),
    );
    // An undefined result ends the expression early, so the handler always gets an answer. The
    // callback lets it run the whole send again.
    return sent !== undefined && !this._XhrErrorHandler(sent, () => this._Send());
  }

  /** Goes back to change the address. */
  Edit(): void {
    const { email, state } = this;
    // This case has to come before the general recovery case, which would drop needsHelpFlow from
    // the state.
    if (state['needsHelpFlow']) void this._NextScreen('lostpass', { state: { needsHelpFlow: true, email } });
    else if (this.recoveryFlow) void this._NextScreen('lostpass', { state: { email } });
    else if (hasSession() && !isFullUser())
      void this._NextScreen('add-email', { state: { emailFlow: true, lgdata: state['lgdata'] } });
    else this.Back();
  }

  /** The member can't read mail at this address. The service says what else they can do. */
  NoAccess(): void {
    // Leaves a running submission alone, because setting the flag halfway through could change how
    // that one is validated or built.
    if (this.submitting()) return;
    this.no_access.set(true);
    // The flag must be set before Submit, which depends on it, and is cleared on success and
    // failure alike, so that the next ordinary submission checks the code again.
    void this.Submit().finally(() => this.no_access.set(false));
  }
}

export const RoutePageModule = visitorScreen(EmailVerifyPage, ({ email, emailid }) => Boolean(email ?? emailid));
