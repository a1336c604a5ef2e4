import { Component, inject, signal } from '@angular/core';
import type { LoginReply } from '../../../../contract/session.ts';
import { API } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { navigateTo } from '../../../shared/core/navigate';
import { CodeField } from '../../../shared/forms/code/code-field';
import { ResendButton } from '../../../shared/forms/code/resend-button';
import { pageParts } from '../../../shared/forms/page-parts';
import { AppData } from '../../../shared/http/app-data';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { maskPhone } from '../../../shared/util/phone-number';
import { isNativeApp } from '../../../shared/util/platform';
import { type Accepted, JoinPage } from '../join-page';
import { JoinScreen } from '../join-screen';
import { keepForQuickLogin } from '../../../shared/join/join-module';
import { SignInFlow } from './sign-in-flow';

type Action = 'login-verify-code';
const group = 'join:/loginverify';

class LoginVerifyGuard extends RouteGuard<null> {
  override readonly access = 'any';

  onEnter({ url }: Address): Promise<null> {
    if (AppData.hasGroup(group)) return Promise.resolve(null);
    // During a recovery, no sign-in is waiting for a code, so the recovery continues.
    if (AppData.group('join-data')?.lostpass) redirectTo('/join/lostpass');
    const [, query] = url.split('?');
    redirectTo(`/join?tab=login${query ? `&${query}` : ''}`);
  }
}

/** The step of a sign-in that asks for the code sent to the member's phone. */
@Component({
  selector: 'login-verify-page',
  imports: [CodeField, JoinScreen, pageParts, ResendButton],
  template: `
    <join-screen [page]="this" heading="Check your phone" button="Log In">
      <p class="sent">
        Please enter the 6-digit code that we just texted to <span class="phone">{{ phone }}</span>
        @if (can_change_phone) {
          <button class="qf-link" type="button" (click)="ChangeNumber()">edit</button>
        }
      </p>
      <code-field [formField]="fields.code" (completed)="Submit()" />
      <resend-button more [send]="Resend" [disabled]="submitting()" />
    </join-screen>
  `,
  styles: `
    .sent {
      margin: calc(var(--qf-2) - var(--qf-6)) 0 0;
      color: var(--qf-muted);
    }
    .phone {
      white-space: nowrap;
    }
    .qf-link {
      margin-inline-start: var(--qf-2);
    }
  `,
})
export class LoginVerifyPage extends JoinPage<Action, { code: string }, null> {
  protected override action: Action = 'login-verify-code';
  private readonly _sign_in = AppData.group(group);
  protected readonly phone = maskPhone(this._sign_in?.lastfour ?? '');
  protected readonly can_change_phone = this._sign_in?.can_change_phone ?? false;
  private readonly _resending = signal(false);

  constructor() {
    super({ code: '' });
    // It only has to exist: it listens for the successful sign-in and continues from there.
    inject(SignInFlow);
  }

  protected override _ValidateInputs(): void {
    if (!this.regex.code.test(this.input().code)) this._SetError('code', 'The code must be a 6 digit number');
  }

  protected override _GetParams() {
    const { email = '', password = '', remember = false } = this._sign_in ?? {};
    return { email, password, remember, code: this.input().code };
  }

  protected override _Accept(reply: Accepted<Action>): void {
    const { email = '', password = '', remember } = this._sign_in ?? {};
    events.emit('$login:success', { ...reply, remember } as LoginReply);
    keepForQuickLogin(email, password, reply.reg_screen);
  }

  readonly Resend = async (): Promise<boolean> => {
    this._ResetErrors();
    const { email = '', password = '' } = this._sign_in ?? {};
    const action = 'resend-auth-sms-code';
    const data = { action, email, password, ...this._Captcha() } as const;
    const sent = await this._Busy(
      () =>
        API.fetch({
          data,
          needs_session: false,
          encryptprops: this._encryptparams,
          apiencryptprops: this._apiencryptparams,
          readheaders: true,
          events: false,
        }),
      action,
      this._resending,
    );
    return sent !== undefined && !this._XhrErrorHandler(sent, this.Resend);
  };

  /** The sign-in form was replaced in the browser's history, so it has to be opened again. */
  override Back(): void {
    navigateTo(`${isNativeApp() ? '/applogin' : '/join/login'}${location.search}`, { method: 'replace' });
  }

  ChangeNumber(): void {
    if (this.submitting()) return;
    const { email, password } = this._sign_in ?? {};
    AppData.group('join:/resetphone', { email, password });
    void this._NextScreen(`resetphone${location.search}`);
  }
}

export const RoutePageModule = pageRoutes(LoginVerifyPage, LoginVerifyGuard);
