import { Component, computed, type OnInit, signal } from '@angular/core';
import { form, validateTree } from '@angular/forms/signals';
import type { NotificationSettings } from '../../../contract/settings.ts';
import { HttpFailure } from '../api/api';
import { change, type Once } from '../change/change';
import { events } from '../core/events';
import { CodeField } from '../forms/code/code-field';
import { ResendButton } from '../forms/code/resend-button';
import { pageParts } from '../forms/page-parts';
import { Recaptcha } from '../outside/recaptcha';
import { askBeforeLeaving } from '../overlay/ask-before-leaving';
import { OverlayContent } from '../overlay/overlay-content';
import { isPhoneNumber, phoneDigits, showPhone } from '../util/phone-number';
import { saveNotifications, sendPhoneCode, updatePhone } from './phone-calls';
import { StartCheck } from './start-check';
import { reasonIn } from './texts';

export interface TwoStepsData {
  /** The current number. It contains only digits, and may be empty. */
  phone?: { number: string; code: string };
  /** First asks whether the current number is still right. */
  confirm?: boolean;
  /** The current number can't be reached, so the member has to enter another one. */
  invalid?: boolean;
  /** The number can't be removed here. */
  noremove?: boolean;
  failed?: () => void;
  /** "authorized-users" also accepts numbers that don't look valid. */
  type?: 'settings' | 'authorized-users';
  /** The number has unsubscribed from our text messages, so the overlay starts with that step. */
  optedout?: boolean;
  skip_phone_pwd?: boolean;
  /** Settings to save together with the number. They need one. */
  turnOn?: Partial<NotificationSettings>;
}

export interface TwoStepsResult {
  phone: string;
  /** The number was changed and confirmed with a code. */
  updated?: boolean;
  /** The number accepts our text messages again. */
  opted_in?: boolean;
}

type Step = 'change_number' | 'confirm_phone' | 'confirm_pass' | 'confirm_code' | 'optout' | 'ip_blocked';
type Field = 'number' | 'password' | 'code';

const texts = {
  banned: 'You have provided an incorrect code too many times. For your security please try again in 24 hours.',
  api: 'We could not send you the 6-digit code. Verify the number and try again.',
  number: 'Please enter a valid US mobile phone number.',
  unreachable: 'This number is invalid. Please enter another one.',
  password: 'This is not your current password.',
  code: 'The code provided is invalid',
};

/** Removing the number also turns off everything that is sent to it. */
const without_phone = { phoneNumber: '', twoFactorAuthentication: false, enhancedSecurity: false, creditAlerts: false };

/** Sets the phone number for sign-in codes and alerts. The steps are number, password and code. */
@Component({
  selector: 'two-steps-verification',
  imports: [CodeField, pageParts, Recaptcha, ResendButton, StartCheck],
  templateUrl: 'two-steps-verification.html',
  styleUrl: 'two-steps-verification.scss',
})
export class TwoStepsVerification extends OverlayContent<TwoStepsData, TwoStepsResult> implements OnInit {
  protected readonly step = signal<Step>('change_number');
  protected readonly phone = signal({ number: '', password: '', code: '' });
  /** The outcome of the last step, if the member was told. */
  protected readonly saving = change({
    send: (ask: (once: Once) => Promise<unknown>, once) => ask(once),
    says: () => ['your phone number', 'was saved'],
    refused: (failure) => this._Refused(failure),
  });
  protected readonly code = change({
    send: (number: string, once) => sendPhoneCode(number, once),
    says: () => ['the code', 'was sent'],
    refused: (failure) => this._Refused(failure),
  });
  /** The service wants to know first that this is a person. */
  protected readonly captcha = signal(false);
  /** Another account uses this number. */
  protected readonly inuse = signal(false);
  /** The member wants to remove the current number. */
  protected readonly removing = signal(false);
  protected readonly blocked_text = signal('');
  protected readonly our_number = signal('');
  protected readonly DisplayPhone = computed(() => showPhone(phoneDigits(this.phone().number)));

  private readonly _error = signal<{ field: Field; value: string; message: string } | null>(null);
  protected readonly fields = form(this.phone, (path) =>
    validateTree(path, ({ value, fieldTree }) => {
      const error = this._error();
      // The error disappears as soon as the field is changed.
      return error && value()[error.field] === error.value
        ? { kind: 'message', message: error.message, fieldTree: fieldTree[error.field] }
        : null;
    }),
  );

  constructor() {
    super();
    const saved = (): string => this.data().phone?.number ?? '';
    const now = (): string => (this.step() === 'ip_blocked' ? saved() : phoneDigits(this.phone().number));
    askBeforeLeaving({ now, saved, sent: () => null });
  }

  ngOnInit(): void {
    const { phone, confirm, optedout } = this.data();
    const number = phone?.number ?? '';
    this.phone.update((typed) => ({ ...typed, number: showPhone(number) }));
    if (optedout && number) this.step.set('optout');
    else if (confirm && number) this.step.set('confirm_phone');
  }

  /** Continues with the current step. */
  Next(): void {
    if (this.saving.busy() || this.code.busy()) return;
    const step = this.step();
    if (step === 'change_number') this.ShowPassword();
    else if (step === 'confirm_pass') void this.CheckPhone();
    else if (step === 'confirm_code') void this.CheckSMS();
  }

  ShowPassword(): void {
    this.inuse.set(false);
    const typed = phoneDigits(this.phone().number);
    const { type, phone, invalid, skip_phone_pwd } = this.data();
    // For authorized users, the service checks the number.
    if (!isPhoneNumber(typed) && type !== 'authorized-users')
      return this._Tell('number', typed ? texts.number : 'Please enter your mobile phone number.');
    if (invalid && typed === phone?.number) return this._Tell('number', texts.unreachable);
    if (skip_phone_pwd) void this.CheckPhone();
    else {
      this.step.set('confirm_pass');
      this._Focus('password');
    }
  }

  protected RemovePhone(): void {
    // Show the number that will be removed, whatever has been typed meanwhile.
    this.phone.update((typed) => ({ ...typed, number: showPhone(this.data().phone?.number ?? '') }));
    this.removing.set(true);
    this.step.set('confirm_pass');
    this._Focus('password');
  }

  /** Checks whether the number can be used, and then sends a code to it. */
  async CheckPhone(captcha?: string): Promise<void> {
    const { password } = this.phone();
    if (!password && !this.data().skip_phone_pwd) return this._Tell('password', 'Please enter your password.');
    this.captcha.set(false);
    const checked = await this.saving.run(async (once) => {
      const data = { phone: this._Number(), password: this._Password(), captcha };
      await updatePhone(data, once).catch((failure: unknown) => {
        // The number can be used once it is verified.
        if (!(failure instanceof HttpFailure && failure.message === 'phone verify')) throw failure;
      });
      if (this.removing()) await saveNotifications(without_phone, once);
    });
    if (!checked) return;
    if (this.removing()) this.closeDialog?.({ phone: '', updated: true });
    else await this.TrySMS();
  }

  /** Sends a code. Returns false if that failed. */
  readonly TrySMS = async (): Promise<boolean> => {
    if (this.code.busy()) return false;
    this.phone.update((typed) => ({ ...typed, code: '' }));
    if (!(await this.code.run(this._Number()))) return false;
    this.step.set('confirm_code');
    this._Focus('code');
    return true;
  };

  async CheckSMS(captcha?: string): Promise<void> {
    const { code } = this.phone();
    if (!/^\d{6}$/.test(code.trim())) return this._Tell('code', 'The code must be a 6 digit number');
    const data = { phone: this._Number(), password: this._Password(), code: code.trim(), captcha };
    this.captcha.set(false);
    const saved = await this.saving.run(async (once) => {
      await updatePhone(data, once);
      await this._Save(once);
    });
    if (saved) this.closeDialog?.({ phone: this._Number(), updated: true });
  }

  /** The member has confirmed that the current number is still right. */
  async SamePhone(): Promise<void> {
    if (await this.saving.run((once) => this._Save(once))) this.closeDialog?.({ phone: this._Number() });
  }

  ChangePhone(): void {
    if (!this.code.busy()) this._ReturnToNumber();
  }

  private _ReturnToNumber(): void {
    this.phone.update(({ number }) => ({ number, password: '', code: '' }));
    this.inuse.set(false);
    this.removing.set(false);
    this._error.set(null);
    this.step.set('change_number');
    this._Focus('number');
  }

  LogOut(): void {
    this.closeDialog?.();
    events.emit('$app:logout');
  }

  /** Checks whether the number accepts our text messages again. If so, this sends a code. */
  protected readonly Retry = async (): Promise<boolean | 'same'> => {
    const sent = await sendPhoneCode(this._Number());
    return sent.error && sent.message === 'USER_OPTED_OUT_OF_SMS' ? 'same' : !sent.error;
  };

  /** A new number continues with the code that was just sent. The member's current number needs no code. */
  protected OptedIn(): void {
    if (this.data().optedout && phoneDigits(this.data().phone?.number ?? '') === this._Number())
      return this.closeDialog?.({ phone: this._Number(), opted_in: true });
    this.step.set('confirm_code');
    this._Focus('code');
  }

  private _Number(): string {
    return this.removing() ? '' : phoneDigits(this.phone().number);
  }

  private _Password(): string | undefined {
    return this.data().skip_phone_pwd ? undefined : this.phone().password;
  }

  private _Save(once: Once): Promise<object> {
    return saveNotifications({ phoneNumber: this._Number(), ...this.data().turnOn }, once);
  }

  private _Refused(failure: HttpFailure): boolean {
    const { data, message: refused } = failure;
    const { displayMessage = '' } = data as { displayMessage?: string };
    if (refused === 'REQUIRE_VERIFICATION') this.ShowPassword();
    else if (refused === 'USER_OPTED_OUT_OF_SMS') {
      this.our_number.set(displayMessage);
      this.step.set('optout');
    } else if (refused === 'changing blocked') {
      this.blocked_text.set(displayMessage || "Your number can't be changed for now. Please try again later.");
      this.step.set('ip_blocked');
    } else if (refused === 'BLOCK_PHONE_NUMBER' || refused === 'phone blocked') {
      this._ReturnToNumber();
      this.inuse.set(true);
    } else if (refused === 'phone invalid') {
      this._ReturnToNumber();
      this._Tell('number', texts.number);
    } else if (refused === 'invalid password') {
      this.step.set('confirm_pass');
      this._Tell('password', texts.password);
    } else if (refused.startsWith('captcha')) {
      if (this.step() !== 'confirm_code') this.step.set('confirm_pass');
      this.captcha.set(true);
    } else if (refused === 'invalid code') {
      // Clear the field: the form sends itself at six digits, so correcting a single digit would send the code too
      // early.
      this.phone.update((typed) => ({ ...typed, code: '' }));
      this._TellHere(texts.code);
    } else this._TellHere(refused === 'limit exceeded' ? texts.banned : reasonIn(failure) || texts.api);
    return true;
  }

  /** Shows the message at the field that is currently visible. */
  private _TellHere(message: string): void {
    const fields: Partial<Record<Step, Field>> = { confirm_pass: 'password', confirm_code: 'code' };
    const field = fields[this.step()] ?? 'number';
    if (this.step() === 'confirm_phone') this.step.set('change_number');
    this._Tell(field, message);
  }

  private _Tell(field: Field, message: string): void {
    this._error.set({ field, value: this.phone()[field], message });
    this.fields[field]().markAsTouched();
    this._Focus(field);
  }

  /** Waits for the page to be updated, because the step may have just changed. */
  private _Focus(field: Field): void {
    setTimeout(() => this.fields[field]().focusBoundControl());
  }
}
