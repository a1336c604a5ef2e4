import { Component, signal } from '@angular/core';
import type { RecoveryData } from '../../../contract/recovery.ts';
import type { Registration } from '../../../contract/session.ts';
import { API } from '../../shared/api/api';
import { CodeField } from '../../shared/forms/code/code-field';
import { ResendButton } from '../../shared/forms/code/resend-button';
import { pageParts } from '../../shared/forms/page-parts';
import { AppData } from '../../shared/http/app-data';
import { type Accepted, JoinPage, type JoinState, visitorScreen, wrongCode } from './join-page';
import { JoinScreen } from './join-screen';

type Action = 'verify-phone-code' | 'verify-reset-phone';

const isRecovery = ({ forgotPasswordFlow, needsHelpFlow }: JoinState): boolean =>
  Boolean(forgotPasswordFlow ?? needsHelpFlow);

/** The phone number as far as we know it: complete, masked, or from the sign-in that led here. */
const knownPhone = ({ lgdata }: JoinState): string => {
  const { phone, maskedphone } = AppData.group('join:/phone') ?? {};
  const { formdata } = (lgdata ?? {}) as { formdata?: Registration };
  return phone || (maskedphone ?? formdata?.phone?.maskedphone ?? '');
};

/**
 * Asks for the code that was texted to new members, to members who change their email address, or to members who can't
 * sign in.
 */
@Component({
  selector: 'phone-verify-page',
  imports: [CodeField, JoinScreen, pageParts, ResendButton],
  templateUrl: 'phoneverify.html',
})
export class PhoneVerifyPage extends JoinPage<Action, { code: string }> {
  protected readonly recovery = isRecovery(this.state);
  protected readonly emailFlow = Boolean(this.state['emailFlow']);
  protected readonly needsHelpFlow = Boolean(this.state['needsHelpFlow']);
  protected override action: Action = this.recovery ? 'verify-reset-phone' : 'verify-phone-code';
  protected override _needs_session = !this.recovery;
  protected readonly phone = knownPhone(this.state);
  protected readonly user_phone = this.needsHelpFlow
    ? `(•••) ••• - ••${this.phone.slice(-2)}`
    : `(•••) ••• - ${this.phone.slice(-4)}`;
  private readonly _recovery = (this.state['forgotPasswordFlowData'] ?? {}) as RecoveryData;
  private readonly _change_number = signal(false);

  constructor() {
    super({ code: '' });
  }

  protected override _ValidateInputs(): void {
    const { code } = this.input();
    if (this._change_number()) return;
    if (!code) this._SetError('code', 'The code must be a 6 digit number');
    else if (!this.regex.code.test(code)) this._SetError('code', wrongCode);
  }

  protected override _GetParams() {
    const { code } = this.input();
    if (this._change_number()) return { ...this._recovery, changeNumber: true };
    if (this.emailFlow) return { phoneVerificationToken: code };
    const phone = this.phone.replace(/\D/g, '');
    if (!this.recovery) return { phone, code };
    const road = this.needsHelpFlow ? { needsHelpFlow: true } : { forgotPasswordFlow: true };
    return { phone, pcode: code, ...road, ...this._recovery };
  }

  protected override _Accept(answer: Accepted<Action>): void {
    const { next = this.state.next ?? 'dashboard', data } = answer;
    if (next === 'phoneverify') return this._TellCode(wrongCode);
    if (next === 'resetphone')
      AppData.group('join:/resetphone', { email: this._recovery.email, fpdata: this._recovery });
    const { emailFlow, lgdata } = this.state;
    const phoneVerificationToken = this.input().code;
    // Only changing the email address needs this code again. Otherwise it is left out, because the browser's history
    // would store it.
    const state = { ...data, lgdata, ...(emailFlow || this.recovery ? { emailFlow, phoneVerificationToken } : {}) };
    this._GoOn(next, { replaceUrl: true, state });
  }

  readonly Resend = async (): Promise<boolean> => {
    this._ResetErrors();
    this.input.set({ code: '' });
    const number = this.phone.replace(/\D/g, '');
    const sent = await this._Busy(
      () =>
        API.fetch({
          data: {
            action: 'phone_send_verify_code',
            number,
            needsHelpFlow: this.recovery || undefined,
            ...this._Captcha(),
          },
          needs_session: this._needs_session,
          encryptprops: ['number'],
          readheaders: true,
          events: false,
        }),
      'phone_send_verify_code',
      signal(false),
    );
    return sent !== undefined && !this._XhrErrorHandler(sent, this.Resend);
  };

  /** Goes back to enter another number. */
  ChangeNumber(): void {
    if (this.recovery && this._recovery.ecode) {
      this._change_number.set(true);
      void this.Submit().finally(() => this._change_number.set(false));
    } else if (this.needsHelpFlow) void this._NextScreen('notice', { state: { type: 'Box_A29' } });
    else {
      AppData.group('join:/phone', { ...AppData.group('join:/phone'), phone: this.phone.replace(/\D/g, '') });
      const { next } = this.state;
      void this._NextScreen('phone', { replaceUrl: true, state: { transition: 'back', next } });
    }
  }

  /**
   * Members without their phone can verify their identity with a document, if their email address has been verified.
   */
  SkipPhone(): void {
    if (!this._recovery.ecode) return void this._NextScreen('notice', { state: { type: 'no_recovery' } });
    void this._NextScreen('verify-identity', { state: { recoveryFlowData: this._recovery } });
  }
}

export const RoutePageModule = visitorScreen(PhoneVerifyPage, (state) => Boolean(knownPhone(state)));
