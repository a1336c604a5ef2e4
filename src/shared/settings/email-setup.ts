/*
 * Runs the dialog for a member's email addresses as a small state machine. The view, the typed
 * address and the state of the code field determine the current step, and that step selects the
 * checks, the request and the success message. Submit lets the draft send the request and then
 * moves to the next view or closes the overlay. Refusals from the service come back through
 * CheckXhr, which turns them into field messages or changes the state of the dialog.
 */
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
import type { EmailRecord } from '../../../contract/settings.ts';
import { API } from '../api/api';
import { draft, type Messages } from '../change/draft';
import { settings } from '../core/settings';
import { ResendButton } from '../forms/code/resend-button';
import { pageParts } from '../forms/page-parts';
import { suggestEmail } from '../outside/email-suggestion';
import { Recaptcha } from '../outside/recaptcha';
import { OverlayContent } from '../overlay/overlay-content';
import { keepFocus, returnFocus } from '../page/return-focus';
import { Validators } from '../util/validators';
import { GetProvider } from './mail-providers';
import { keepAddress } from './quick-login';
import { reasonIn } from './texts';

export interface EmailSetupData {
  type: 'add' | 'edit';
  /** The address to edit, and its record. */
  email?: string;
  /**
   * For an edit, it decides the first view, whether the address counts as bouncing and whether it
   * can be removed.
   */
  emailObject?: EmailRecord;
  /**
   * Searched for duplicates of a typed address and for another address that could remain after a
   * removal.
   */
  userEmails: readonly EmailRecord[];
  /** Sends the verification email again as soon as the overlay opens. */
  verify?: boolean;
}

type View = 'add_new_email' | 'edit_email' | 'confirm_email_delete' | 'confirm_email_pass' | 'verify_email' | 'added';

/** What the form can do when it is sent, in the words of `change()`. */
const steps = {
  code: ['the code', 'was sent'],
  add: ['your new email address', 'was added'],
  update: ['your email address', 'was changed'],
  mail: ['the email', 'was sent'],
  remove: ['your email address', 'was removed'],
} as const;
type Step = keyof typeof steps;

interface Typed {
  email: string;
  token: string;
  password: string;
}

/**
 * Both email and Email are listed because _Request spells the field differently for the code step
 * than for the others. A new request field with an address or password has to be added here too.
 */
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
  imports: [pageParts, Recaptcha, ResendButton],
  templateUrl: 'email-setup.html',
  styleUrl: 'email-setup.scss',
})
export class EmailSetup extends OverlayContent<EmailSetupData> implements OnInit {
  protected readonly view = signal<View>('add_new_email');
  /**
   * Submit replaces this after a successful update. From then on the new address counts as
   * unchanged, so sending again means the step mail, and goes to the new address.
   */
  protected readonly orgemail = linkedSignal(() => this.data().email ?? '');
  protected readonly form = draft({
    start: () => ({ email: this.orgemail(), token: '', password: '' }),
    check: (typed): Messages<Typed> => this._Errors(typed),
    send: (typed, once): Promise<object> => {
      this.blocked.set(false);
      return API.fetch({ data: this._Request(typed), ...secret, ...once }).then(keepAddress);
    },
    // The code is only the first step.
    unfinished: (): boolean => this.step() === 'code',
    says: () => steps[this.step()],
    reason: (failure) => reasonIn(failure) || 'Something went wrong. Please try again.',
    refused: ({ message }) => this.CheckXhr(message),
  });
  protected readonly email = computed(() => this.form().email.trim());
  protected readonly changed = computed(() => this.email().toLowerCase() !== this.orgemail().toLowerCase());
  /** The proposal for the address in the field. It disappears as soon as that changes. */
  protected readonly suggested = linkedSignal({ source: this.email, computation: () => '' });
  /**
   * Set once the first code is sent. It turns the next submit from code into add.
   */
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
    // If the only other address is unconfirmed, a secondary address can be removed but the primary
    // one can't. Without any other address, some() finds nothing and neither can be removed.
    return !others.some(({ confirmed }) => confirmed || !emailObject?.primary);
  });
  /** The address was changed too often. */
  protected readonly blocked = signal(false);
  protected readonly support = settings.support;
  /**
   * Set by CheckXhr when the service wants a captcha, and cleared by SubmitCaptcha when there is a
   * token.
   */
  protected readonly needcaptcha = signal(false);
  /**
   * True while SendCode runs. Without it, a second request for a code would count as the step add,
   * and be checked for the code that the member is still waiting for.
   */
  private readonly _resends_code = signal(false);
  protected readonly step = computed((): Step => {
    if (this.view() === 'confirm_email_pass') return 'remove';
    if (this.view() === 'add_new_email') return this.show_token_field() && !this._resends_code() ? 'add' : 'code';
    return this.changed() ? 'update' : 'mail';
  });
  /** Whether our emails to this address bounce. We only know that of the address that the member came to change. */
  protected readonly bounces = computed(() => {
    const { email, emailObject } = this.data();
    // After an update, orgemail differs from the address in the data, so the old record no longer
    // says anything about it.
    return this.step() === 'mail' && this.orgemail() === email && emailObject?.invalidEmail === true;
  });
  /**
   * The typo lookup runs before the draft is sent, when the form isn't busy yet. This keeps a
   * second tap from starting another submit meanwhile.
   */
  private readonly _looking = signal(false);
  protected readonly submiting = computed(() => this._looking() || this.form.busy());
  protected readonly provider = computed(() => GetProvider(this.email()));
  private readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _injector = inject(Injector);
  private _captcha = '';
  /**
   * The address that was last looked up for typos. It passes without another lookup when it is
   * sent again.
   */
  private _passed = '';

  ngOnInit(): void {
    const { type, emailObject, verify } = this.data();
    if (type === 'add') return;
    // Only an explicit false leads to the removal view; a missing value counts as editable.
    this.view.set(emailObject?.editable === false ? 'confirm_email_delete' : 'edit_email');
    if (emailObject?.invalidEmail) {
      const email = this.form.fields.email();
      // Treats the field as already used, so that the message about bouncing mail needn't wait for
      // typing.
      email.markAsDirty();
      email.markAsTouched();
    }
    // The view must be set first. With the initial view, the step would be code instead of mail.
    if (verify) void this.ResendVerification();
  }

  private _Errors({ email, token, password }: Typed): Messages<Typed> {
    const address = email.trim().toLowerCase();
    // Without the test for a change, the address being edited would be found in the member's own
    // list and reported as a duplicate.
    const same = this.changed() && this.data().userEmails.some(({ value }) => value.toLowerCase() === address);
    return {
      email: !Validators.email.test(address) ? texts.email : same ? texts.same : this.bounces() ? texts.invalid : '',
      token: this.step() === 'add' && token.trim().length < 6 ? texts.code : '',
      password:
        this.step() === 'code' || this.step() === 'mail'
          ? ''
          : !password
            ? texts.password
            : Validators.password.test(password)
              ? ''
              : texts.wrong_password,
    };
  }

  protected ValidateInputs(): boolean {
    return this.form.check();
  }

  /** Changes the view. The button that was tapped usually disappears with the old one. */
  protected Show(view: View): void {
    this.view.set(view);
    const first = (): Element | null => this._element.querySelector('input, button');
    // The new view's elements exist only after rendering. The injector is passed because this runs
    // outside an injection context.
    afterNextRender(() => returnFocus(first()), { injector: this._injector });
  }

  protected async Submit(): Promise<void> {
    if (this.submiting() || !this.ValidateInputs()) return;
    // Kept for the whole method, because step is computed live: setting orgemail below turns
    // update into mail, and the last line would no longer know what was done.
    const step = this.step();
    if (step === 'code') return void (await this.TokenRequest());
    if (step === 'mail') return this.ResendVerification();
    // Only an update is looked up for typos here. For a new address, TokenRequest did that before
    // the code was sent.
    if ((step === 'update' && (await this._Suggest())) || !(await this.form.send())) return;
    if (step === 'remove') return this.closeDialog?.();
    if (step === 'update') this.orgemail.set(this.email());
    this.Show(step === 'add' ? 'added' : 'verify_email');
  }

  /** Returns false if the code can already be typed. */
  protected async TokenRequest(): Promise<boolean> {
    if (this.submiting()) return true;
    if (this.show_token_field()) return false;
    // Called before the first wait; its answer is asked for only when the code field is about to
    // get the focus.
    const mayMoveFocus = keepFocus();
    if ((await this._Suggest()) || !(await this.SendCode())) return true;
    this.show_token_field.set(true);
    // The timer lets the code field be rendered before it is focused.
    setTimeout(() => mayMoveFocus() && this.form.fields.token().focusBoundControl());
    return true;
  }

  protected readonly SendCode = async (): Promise<boolean> => {
    this._resends_code.set(true);
    // The flag is reset even if sending throws, or the form would stay at the step code.
    const sent = await this.form.send().finally(() => this._resends_code.set(false));
    return sent !== null;
  };

  protected UseSuggested(): void {
    // The patch changes the address, which also empties the proposal. The new address is looked up
    // in its turn when it is sent.
    this.form.patch({ email: this.suggested() });
  }

  protected async ResendVerification(): Promise<void> {
    // A failure leads back to the edit view, also when the member asked for another email from the
    // verification view.
    if (!this.submiting()) this.Show((await this.form.send()) ? 'verify_email' : 'edit_email');
  }

  /** The member has confirmed the removal. Next, they must enter their password. */
  protected ConfirmDelete(): void {
    // The address is checked in the removal step too, so a half-typed one would block it, although
    // the request uses orgemail.
    this.form.reset();
    this.Show('confirm_email_pass');
  }

  protected EditEmail(): void {
    this.Show('edit_email');
  }

  protected OpenMail(): void {
    // With noopener, the mail page gets no reference to this window.
    window.open(this.provider()?.address, '_blank', 'noopener');
  }

  protected SubmitCaptcha(token: string): void {
    // Stored before Submit, because _Request reads it from there.
    this._captcha = token;
    this.needcaptcha.set(false);
    void this.Submit();
  }

  private _Request({ email, token, password: Password }: Typed) {
    // The steps mail and remove use the original address, never what is typed in the field.
    const [Email, PreviousEmail] = [email.trim(), this.orgemail()];
    // Each captcha token can only be sent once.
    const proof = { Password, Captcha: this._captcha || undefined };
    // Emptied only after proof has taken the token. Building a request therefore uses the token
    // up, whichever step is sent.
    this._captcha = '';
    const requests = {
      code: { action: 'email_token_verify', email: Email },
      add: { action: 'add-user-email', Email, Token: token.trim(), ...proof },
      update: { action: 'update-user-email', Email, PreviousEmail, ...proof },
      mail: { action: 'resend-email-verify', Email: PreviousEmail },
      remove: { action: 'remove-user-email', Email: PreviousEmail, ...proof },
    } as const;
    return requests[this.step()];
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

  /**
   * Returns messages for the fields, true when the dialog itself reacts, or an empty object for a
   * text that it doesn't know.
   */
  protected CheckXhr(message: string): Messages<Typed> | true {
    if (message === 'invalid password') return { password: texts.wrong_password };
    if (message === 'invalid code') return { token: texts.wrong_code };
    // Before a code field is shown, the address field has to carry this message.
    if (message === 'limit exceeded') return { [this.show_token_field() ? 'token' : 'email']: texts.banned };
    if (message === 'email used') return { email: texts.used };
    if (message === 'captcha needed' || message === 'captcha invalid') this.needcaptcha.set(true);
    // It was confirmed or removed on another device, as the list behind this dialog shows.
    else if (message === 'email confirmed' || message === 'email not found') this.closeDialog?.();
    else if (['ip blocked', 'too many requests', 'REQUEST_LOCKED_BY_FILTER'].includes(message)) this.blocked.set(true);
    else return {};
    return true;
  }
}
