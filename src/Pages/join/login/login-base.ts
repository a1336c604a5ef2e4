import { computed, Directive, signal } from '@angular/core';
import type { LoginData, LoginReply } from '../../../../contract/session.ts';
import type { Reply } from '../../../../contract/calls.ts';
import { HttpFailure } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { navigateTo } from '../../../shared/core/navigate';
import { LocalStorage } from '../../../shared/core/stored';
import { emailForm, emailTexts } from '../../../shared/forms/email-form';
import { focusWrong } from '../../../shared/forms/focus-wrong';
import { AppData } from '../../../shared/http/app-data';
import { keepForQuickLogin } from '../../../shared/join/join-module';
import { stayChoice } from '../../../shared/session/user-session';
import { Validators } from '../../../shared/util/validators';
import { requestLogin } from './login-request';

type Refusal = Extract<Reply<'login'>, { error: true }>;

/** Messages for a refused sign-in. An unknown address gets the same message as a wrong password. */
const refusals: Record<string, string> = {
  'invalid login': "That email and password don't match. Please try again.",
  'limit exceeded': 'Too many attempts. Please wait a while before you try again.',
  'captcha needed': 'One quick check before we sign you in.',
  'captcha invalid': 'That check has expired. Please try again.',
  'ip blocked': "We can't sign you in from this network. Please contact our support.",
};

/** The captcha is only a question, so its text doesn't look like an error. */
export const isQuestion = (text: string): boolean => text === refusals['captcha needed'];

interface Credentials {
  email: string;
  password: string;
}

const problems: { [field in keyof Credentials]: (typed: string) => string } = {
  email: (typed) => {
    if (!typed) return emailTexts.missing;
    if (!/^\s*\S+\s*$/.test(typed)) return "An email can't contain spaces";
    return emailForm.test(typed) ? '' : emailTexts.wrong;
  },
  password: (typed) => {
    if (!typed) return 'Enter your password';
    if (Validators.password.test(typed)) return '';
    return 'A password has at least 8 characters: lowercase and uppercase letters, a digit and a symbol';
  },
};

/**
 * The base of every screen on which members sign in. It doesn't use the framework's forms, which are larger than all
 * else that the first page needs.
 */
@Directive()
export abstract class LoginBase {
  /** `remember`: the member stays signed in. */
  protected readonly input = signal({
    email: LocalStorage.get('esr') ?? '',
    password: '',
    remember: stayChoice() ?? true,
  });
  protected readonly submitting = signal(false);
  protected readonly needcaptcha = signal(false);
  /**
   * The refusal from the service. It isn't an error of the form, because that would prevent the member from sending the
   * same input again.
   */
  protected readonly problem = signal('');
  private _captcha = '';

  /** Fields say what is wrong with them once the member has left them, or has sent the form. */
  protected readonly left = signal({ email: false, password: false });
  protected readonly messages = computed((): Credentials => {
    const [{ email, password }, left] = [this.input(), this.left()];
    return {
      email: left.email ? problems.email(email) : '',
      password: left.password ? problems.password(password) : '',
    };
  });
  private readonly _FocusWrong = focusWrong();

  constructor() {
    // The address was typed on the page that sent the member here, for one use.
    LocalStorage.remove('esr');
  }

  /** Additional data for the sign-in request. */
  protected _LoginExtras(): Partial<LoginData> {
    return {};
  }

  protected Type(field: keyof Credentials, { target }: Event): void {
    this.input.update((typed) => ({ ...typed, [field]: (target as HTMLInputElement).value }));
  }

  protected Leave(field: keyof Credentials): void {
    // Whoever only passes through an empty form hasn't made a mistake.
    if (this.input()[field]) this.left.update((left) => ({ ...left, [field]: true }));
  }

  protected async Submit(): Promise<void> {
    this.left.set({ email: true, password: true });
    const { email, password } = this.messages();
    if (email || password) this._FocusWrong();
    else await this.Login();
  }

  async Login(): Promise<void> {
    if (this.submitting()) return;
    this.problem.set('');
    this.submitting.set(true);
    try {
      const { email, password, remember } = this.input();
      const captcha = this._captcha;
      this._captcha = '';
      const extras = { ...(captcha && { captcha }), ...this._LoginExtras() };
      const reply = await requestLogin({ email, password, remember, ...extras });
      if (reply.error) return this._Refused(reply);
      events.emit('$login:success', { ...reply, remember } as LoginReply);
      keepForQuickLogin(email, password, reply.reg_screen);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
      // Opens the notice with the address that our support needs.
      if (failure.status === 403) events.emit('$server:error', { status: 403, rayid: failure.rayid });
    } finally {
      this.submitting.set(false);
    }
  }

  /** A solved captcha is valid for one attempt, which starts right away. */
  SubmitCaptcha(token: string): void {
    this._captcha = token;
    this.needcaptcha.set(false);
    void this.Login();
  }

  protected _Refused({ message = '', errors = [], phone = '', can_change_phone = false, days }: Refusal): void {
    this.needcaptcha.set(message.startsWith('captcha'));
    if (message === 'account locked') return navigateTo('/join/incorrect', { state: { days } });
    if (message === 'code needed') {
      const { email, password, remember } = this.input();
      AppData.group('join:/loginverify', { email, password, remember, can_change_phone, lastfour: phone });
      // The address keeps the page to open after signing in. "Back" must not return from there to this form.
      return navigateTo(`/join/loginverify${location.search}`, { method: 'replace' });
    }
    this.problem.set(refusals[message] ?? errors[0]?.message ?? 'We could not sign you in. Please try again.');
  }
}
