import { Location } from '@angular/common';
import { afterNextRender, Component, computed, DestroyRef, effect, inject, input, signal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { Router } from '@angular/router';
import type { FieldError } from '../../../../contract/calls.ts';
import { API } from '../../../shared/api/api';
import { signOut } from '../../../shared/api/sign-out';
import { events } from '../../../shared/core/events';
import { navigateTo, pathOf } from '../../../shared/core/navigate';
import { LocalStorage } from '../../../shared/core/stored';
import { ErrorList } from '../../../shared/forms/error-list';
import { pageParts } from '../../../shared/forms/page-parts';
import { AppData } from '../../../shared/http/app-data';
import { Agreement, agreementRule } from '../../../shared/join/agreement';
import { AfterRegistration, AppError, beginJoining, ServerError } from '../../../shared/join/join-module';
import { nativeApp } from '../../../native/native-app';
import { emailRule } from '../../../shared/forms/email-rule';
import { suggestEmail } from '../../../shared/outside/email-suggestion';
import { Recaptcha } from '../../../shared/outside/recaptcha';
import { isLoggedIn } from '../../../shared/session/user-session';
import { clientFingerPrint } from './device-record';
import { planOf, type SignInQuery } from './sign-in-query';
import { signUpData } from './sign-up-flow';

/**
 * The phone app for building credit is of little use without a paid plan, so new members go straight to the checkout.
 */
const builder_plan = '/settings/buy?plantype=premium&signup=1&from=credit-builder-app';

/** The first step of joining: an email address. Everything it needs is loaded together with it. */
@Component({
  selector: 'sign-up-form',
  imports: [Agreement, ErrorList, pageParts, Recaptcha],
  templateUrl: 'sign-up-form.html',
  styleUrls: ['forms.scss', 'sign-up-form.scss'],
})
export class SignUpForm {
  readonly query = input.required<SignInQuery>();
  /** Switches to the sign-in form, with the address that was typed here. */
  readonly login = input.required<(email: string) => void>();

  /** For features that only need a name: creates an account without a credit report. */
  protected readonly light_signup = computed(() => this.query().tab === 'light');
  protected readonly submitting = signal(false);
  protected readonly needcaptcha = signal(false);
  protected readonly email_errors = signal<FieldError[]>([]);
  /** An address that looks mistyped, and our suggestion. */
  private readonly _suggested = signal<{ typed: string; full: string } | null>(null);
  protected readonly suggestion = computed(() => {
    const suggested = this._suggested();
    return suggested?.typed === this.input().new_email ? suggested.full : '';
  });
  private readonly _in_app_login = pathOf(inject(Router).url) === '/applogin';
  private _captcha = '';
  /** A member is being signed out, but the service hasn't confirmed it yet. */
  private _leaving = false;

  protected readonly input = signal({ new_email: '', agree: false, ...AppData.group('join:/typed')?.['sign-up'] });
  protected readonly signup_form = form(
    this.input,
    ({ new_email, agree }) => (emailRule(new_email), agreementRule(agree)),
    {
      submission: {
        action: () => this.SignUp(),
        onInvalid: (all) => all().errorSummary()[0]?.fieldTree().focusBoundControl(),
      },
    },
  );

  constructor() {
    // The address was stored by the page that sent the visitor here, for one use, or typed before the visitor came back
    // from the next screen.
    const new_email = LocalStorage.get('esr') ?? AppData.group('join-data')?.signup_em;
    if (new_email) this.input.update((typed) => ({ ...typed, new_email }));
    // The visitor may leave to read the terms, and come back.
    effect(() => AppData.group('join:/typed', { ...AppData.group('join:/typed'), 'sign-up': this.input() }));
    LocalStorage.remove('esr');
    afterNextRender(() => this.signup_form.new_email().focusBoundControl());
    const location = inject(Location);
    const next = events.subscribe('$signup:next', ({ screen, data }) => {
      const { new_email } = this.input();
      beginJoining(signUpData(this.query(), new_email.trim()));
      // "Back" returns to /join, even if this form was opened on another page.
      location.replaceState('/join', location.path().split('?')[1], location.getState());
      navigateTo(`/join/${screen}`, { state: { ...data, transition: 'fwd' } });
    });
    inject(DestroyRef).onDestroy(() => next.unsubscribe());
  }

  async SignUp(): Promise<void> {
    if (this.submitting()) return;
    this.submitting.set(true);
    this.email_errors.set([]);
    try {
      const typed = this.input().new_email;
      // If the visitor submits the same address again, it is accepted without another suggestion.
      const full = this._suggested()?.typed === typed ? null : await suggestEmail(typed.trim());
      if (full) return this._suggested.set({ typed, full });
      // Otherwise, signing up could continue in the previous member's session.
      if (isLoggedIn() || this._leaving) {
        this._leaving = true;
        events.emit('$app:logout', true);
        await signOut();
        this._leaving = false;
      }
      await this._Send(typed.trim());
      if (this._in_app_login && (await nativeApp.IsCreditBuilderMode())) AfterRegistration(builder_plan);
    } catch (failure) {
      ServerError(failure, 'signup');
    } finally {
      this.submitting.set(false);
    }
  }

  private async _Send(email: string): Promise<void> {
    const captcha = this._captcha;
    this._captcha = '';
    const device = await clientFingerPrint().catch(() => undefined);
    const { key, content_type, from } = this.query();
    const { data, status, headers } = await API.fetch({
      data: {
        action: 'signup',
        email,
        agree: this.input().agree,
        device,
        ...(captcha && { captcha }),
        key,
        content_type,
        from,
        planType: planOf(this.query()),
      },
      needs_session: false,
      skip_access_token: true,
      encryptprops: ['email'],
      readheaders: true,
      events: false,
    });
    if (!data.error)
      return events.emit('$signup:next', { screen: data.next ?? 'emailverify', data: { email, ...data.data } });
    const { message = '', errors = [] } = data;
    if (errors.length) this.email_errors.set(errors);
    else if (message.startsWith('captcha')) this.needcaptcha.set(true);
    else AppError({ data, status, rayid: headers.get('CF-Ray') ?? undefined }, 'signup');
  }

  UseSuggestedEmail(): void {
    this.input.update((typed) => ({ ...typed, new_email: this.suggestion() }));
  }

  /** A solved captcha is valid for one request, which is sent right away. */
  SubmitCaptcha(token: string): void {
    this._captcha = token;
    this.needcaptcha.set(false);
    void this.SignUp();
  }
}
