import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  linkedSignal,
  type OnInit,
  signal,
} from '@angular/core';
import { FormField } from '@angular/forms/signals';
import type { EmailRecord } from '../../../contract/settings.ts';
import { API } from '../api/api';
import { change, type Once } from '../change/change';
import { settings } from '../core/settings';
import { Busy } from '../directives/busy';
import { ResendButton } from '../forms/code/resend-button';
import { TextField } from '../forms/text-field';
import { suggestEmail } from '../outside/email-suggestion';
import { Recaptcha } from '../outside/recaptcha';
import { OverlayContent } from '../overlay';
import { returnFocus } from '../page/return-focus';
import { messageForm } from './message-form';
import { Validators } from '../util/validators';
import { GetProvider } from './mail-providers';
import { keepAddress } from './quick-login';
import { reasonIn } from './texts';

export interface EmailSetupData {
  type: 'add' | 'edit';
  /** The address to edit, and its record. */
  email?: string;
  emailObject?: EmailRecord;
  userEmails: readonly EmailRecord[];
  /** Sends the verification email again as soon as the overlay opens. */
  verify?: boolean;
}

/** The words for the messages, as for `change()`. */
type Says = readonly [what: string, happens: `was ${string}`];
type View = 'add_new_email' | 'edit_email' | 'confirm_email_delete' | 'confirm_email_pass' | 'verify_email' | 'added';

const secret = { encryptprops: ['email', 'Email', 'PreviousEmail'], apiencryptprops: ['Password'], events: false };

const texts = {
  email: 'Enter an email such as name@example.com',
  same: 'This email is already on your account.',
  invalid: 'Our emails to this address bounce. Please enter another one.',
  used: 'This email is already in use. Please enter a different one.',
  code: 'The code must have 6 digits.',
  wrong_code: 'The code provided is invalid',
  banned: 'You have provided an incorrect code too many times. For your security please try again in 24 hours.',
  password: 'Please enter your current password.',
  wrong_password: 'Password is invalid.',
};

/** Adds, changes, confirms or removes an email address. New addresses are confirmed with a code from an email. */
@Component({
  selector: 'email-setup',
  imports: [Busy, FormField, Recaptcha, ResendButton, TextField],
  templateUrl: 'email-setup.html',
  styleUrl: 'email-setup.scss',
})
export class EmailSetup extends OverlayContent<EmailSetupData> implements OnInit {
  protected readonly view = signal<View>('add_new_email');
  protected readonly form = messageForm({ email: '', token: '', password: '' });
  protected readonly email = computed(() => this.form.input().email.trim());
  protected readonly orgemail = linkedSignal(() => this.data().email ?? '');
  protected readonly changed = computed(() => this.email().toLowerCase() !== this.orgemail().toLowerCase());
  /** The proposal for the address in the field. It disappears as soon as that changes. */
  protected readonly suggested = linkedSignal({ source: this.email, computation: () => '' });
  protected readonly show_token_field = signal(false);
  protected readonly show_password_field = computed(
    () =>
      this.view() === 'confirm_email_pass' ||
      (this.view() === 'add_new_email' && this.show_token_field()) ||
      (this.view() === 'edit_email' && this.changed()),
  );
  /** Every account keeps an address, and the primary one can only be replaced by one that is confirmed. */
  protected readonly not_removable = computed(() => {
    const { emailObject, userEmails } = this.data();
    const others = userEmails.filter(({ value }) => value !== emailObject?.value);
    return !others.some(({ confirmed }) => confirmed || !emailObject?.primary);
  });
  /** The address was changed too often. */
  protected readonly blocked = signal(false);
  protected readonly support = settings.support;
  protected readonly needcaptcha = signal(false);
  protected readonly saving = change({
    send: ({ ask }: { ask: (once: Once) => Promise<object>; says: Says }, once) => ask(once).then(keepAddress),
    says: ({ says }) => says,
    reason: (failure) => reasonIn(failure) || 'Something went wrong. Please try again.',
    refused: ({ message }) => this.CheckXhr(message),
  });
  private readonly _looking = signal(false);
  protected readonly submiting = computed(() => this._looking() || this.saving.busy());
  protected readonly provider = computed(() => GetProvider(this.email()));
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _injector = inject(Injector);
  private _captcha = '';
  private _passed = '';

  ngOnInit(): void {
    const { type, email = '', emailObject, verify } = this.data();
    if (type === 'add') return;
    this.form.input.update((typed) => ({ ...typed, email }));
    this.view.set(emailObject?.editable === false ? 'confirm_email_delete' : 'edit_email');
    if (emailObject?.invalidEmail) this.form.tell({ email: texts.invalid });
    if (verify) void this.ResendVerification();
  }

  protected ValidateInputs(): boolean {
    const { token, password } = this.form.input();
    const email = this.email().toLowerCase();
    const same = this.changed() && this.data().userEmails.some(({ value }) => value.toLowerCase() === email);
    const code = this.view() === 'add_new_email' && this.show_token_field();
    const bounces = this.view() === 'edit_email' && !this.changed() && this.data().emailObject?.invalidEmail;
    return !this.form.tell({
      email: !Validators.email.test(email) ? texts.email : same ? texts.same : bounces ? texts.invalid : '',
      token: code && token.trim().length < 6 ? texts.code : '',
      password: !this.show_password_field()
        ? ''
        : !password
          ? texts.password
          : Validators.password.test(password)
            ? ''
            : texts.wrong_password,
    });
  }

  /** Changes the view. The button that was tapped usually disappears with the old one. */
  protected Show(view: View): void {
    this.view.set(view);
    const first = (): Element | null => this._element.querySelector('input, button');
    afterNextRender(() => returnFocus(first()), { injector: this._injector });
  }

  /** Sends the current view. */
  protected async Submit(): Promise<void> {
    if (this.submiting() || !this.ValidateInputs()) return;
    const view = this.view();
    if (view === 'confirm_email_pass') return this._Remove();
    if (view === 'edit_email') return this.changed() ? this._Update() : this.ResendVerification();
    if (!(await this.TokenRequest())) await this._Add();
  }

  /** Returns false if the code can already be typed. The caller then continues with it. */
  protected async TokenRequest(): Promise<boolean> {
    if (this.submiting()) return true;
    if (this.show_token_field()) return false;
    if ((await this._Suggest()) || !(await this.SendCode())) return true;
    this.show_token_field.set(true);
    setTimeout(() => this.form.mayMoveFocus() && this.form.fields.token().focusBoundControl());
    return true;
  }

  protected readonly SendCode = async (): Promise<boolean> => {
    this.form.tell({});
    const email = this.email();
    const data = { action: 'email_token_verify', email } as const;
    return this._Run((once) => API.fetch({ data, ...secret, ...once }), ['the code', 'was sent']);
  };

  protected UseSuggested(): void {
    this.form.input.update((typed) => ({ ...typed, email: this.suggested() }));
  }

  private async _Add(): Promise<void> {
    const Token = this.form.input().token.trim();
    const data = { action: 'add-user-email', Email: this.email(), Token, ...this._Proof() } as const;
    if (await this._Run((once) => API.fetch({ data, ...secret, ...once }), ['your new email address', 'was added']))
      this.Show('added');
  }

  private async _Update(): Promise<void> {
    if (await this._Suggest()) return;
    const addresses = { Email: this.email(), PreviousEmail: this.orgemail() };
    const data = { action: 'update-user-email', ...addresses, ...this._Proof() } as const;
    if (!(await this._Run((once) => API.fetch({ data, ...secret, ...once }), ['your email address', 'was changed'])))
      return;
    this.orgemail.set(this.email());
    this.Show('verify_email');
  }

  protected async ResendVerification(): Promise<void> {
    if (this.submiting()) return;
    const data = { action: 'resend-email-verify', Email: this.orgemail() } as const;
    const sent = await this._Run((once) => API.fetch({ data, ...secret, ...once }), ['the email', 'was sent']);
    this.Show(sent ? 'verify_email' : 'edit_email');
  }

  /** The member has confirmed the removal. Next, they must enter their password. */
  protected ConfirmDelete(): void {
    this.form.input.update((typed) => ({ ...typed, email: this.orgemail(), password: '' }));
    this.Show('confirm_email_pass');
  }

  private async _Remove(): Promise<void> {
    const data = { action: 'remove-user-email', Email: this.orgemail(), ...this._Proof() } as const;
    if (await this._Run((once) => API.fetch({ data, ...secret, ...once }), ['your email address', 'was removed']))
      this.closeDialog?.();
  }

  protected EditEmail(): void {
    this.Show('edit_email');
  }

  protected OpenMail(): void {
    window.open(this.provider()?.address, '_blank', 'noopener');
  }

  protected SubmitCaptcha(token: string): void {
    this._captcha = token;
    this.needcaptcha.set(false);
    void this.Submit();
  }

  /** Each captcha token can only be sent once. */
  private _Proof(): { Password: string; Captcha?: string } {
    const Captcha = this._captcha;
    this._captcha = '';
    return { Password: this.form.input().password, ...(Captcha && { Captcha }) };
  }

  /**
   * Returns whether the address looks like a typo. The member then sees what they may have meant, and must send the
   * address a second time to confirm it.
   */
  private async _Suggest(): Promise<boolean> {
    const email = this.email();
    this._looking.set(true);
    const proposal = this._passed === email ? null : await suggestEmail(email);
    this._looking.set(false);
    this._passed = email;
    this.suggested.set(proposal ?? '');
    return proposal !== null;
  }

  /** Returns whether the request succeeded. */
  private async _Run(ask: (once: Once) => Promise<object>, says: Says): Promise<boolean> {
    this.blocked.set(false);
    return Boolean(await this.saving.run({ ask, says }));
  }

  protected CheckXhr(message: string): boolean {
    if (message === 'invalid password') this.form.refuse({ password: texts.wrong_password });
    else if (message === 'invalid code') this.form.refuse({ token: texts.wrong_code });
    else if (message === 'limit exceeded')
      this.form.refuse({ [this.show_token_field() ? 'token' : 'email']: texts.banned });
    else if (message === 'email used') this.form.refuse({ email: texts.used });
    else if (message === 'captcha needed' || message === 'captcha invalid') this.needcaptcha.set(true);
    // It was confirmed or removed on another device, as the list behind this dialog shows.
    else if (message === 'email confirmed' || message === 'email not found') this.closeDialog?.();
    else if (['ip blocked', 'too many requests', 'REQUEST_LOCKED_BY_FILTER'].includes(message)) this.blocked.set(true);
    else return false;
    return true;
  }
}
