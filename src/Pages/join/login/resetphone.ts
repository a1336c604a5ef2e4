import { Component, computed, signal } from '@angular/core';
import type { Reply } from '../../../../contract/calls.ts';
import type { RecoveryData } from '../../../../contract/recovery.ts';
import { API } from '../../../shared/api/api';
import { CodeField } from '../../../shared/forms/code/code-field';
import { ResendButton } from '../../../shared/forms/code/resend-button';
import { pageParts } from '../../../shared/forms/page-parts';
import { AppData, type Groups } from '../../../shared/http/app-data';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { phoneDigits, showPhone } from '../../../shared/util/phone-number';
import { birthdayDigits } from '../birthday-digits';
import { JoinPage } from '../join-page';
import { JoinScreen } from '../join-screen';
import { BirthdayField } from '../recovery/birthday-field';
import { noIdentity, tooManyTries } from '../recovery/texts';

type Action = 'send-reset-phone-code';
type Start = Groups['join:/resetphone'];
const group = 'join:/resetphone';

type Refusal = Extract<Reply<Action>, { error: true }>;

const noPhone = "Oops! This doesn't appear to be a valid cell phone number.";
/** The messages for a refused phone number. */
const refusedPhones: Record<string, (details: string) => string> = {
  'phone invalid': () => noPhone,
  BLOCK_PHONE_NUMBER: () => 'Sorry this phone number is already used. Please use a different number.',
  'changing blocked': (details) => details || "Your number can't be changed for now.",
  USER_OPTED_OUT_OF_SMS: (details) =>
    `This number has unsubscribed from our texts. Text START to ${showPhone(details)}, then try again.`,
};

/** Reads the data passed by the page before. After a reload, that data is lost, and with it the password. */
class ResetPhoneGuard extends RouteGuard<Start> {
  override readonly access = 'any';

  onEnter({ url }: Address): Promise<Start> {
    const [, query] = url.split('?');
    redirectTo(`/join?tab=login${query ? `&${query}` : ''}`);
  }
}

/**
 * Replaces the phone number of members who can't receive texts on the old one, while they sign in or recover their
 * account.
 */
@Component({
  selector: 'reset-phone-page',
  imports: [BirthdayField, CodeField, JoinScreen, pageParts, ResendButton],
  templateUrl: 'resetphone.html',
})
export class ResetPhonePage extends JoinPage<
  Action,
  { ssn: string; birthday: string; phone: string; code: string },
  Start
> {
  protected override action: Action = 'send-reset-phone-code';
  /** 1: verify the member's identity. 2: enter the mailed code and the new number. */
  protected readonly step = signal<1 | 2>(1);
  protected readonly show_new_phone = computed(() => this.step() === 2);
  protected readonly forgotPasswordFlow = signal(false);
  protected readonly email = computed(() => this.data().email ?? '');
  /** A recovery has verified the email address already, but not the other details. */
  protected readonly ask_identity = computed(
    () => this.step() === 1 || (this.forgotPasswordFlow() && !this.data().recoveryFlow),
  );
  protected readonly ask_code = computed(() => this.step() === 2 && !this.forgotPasswordFlow() && !this.data().code);
  protected readonly sub = computed(() => {
    if (!this.ask_identity() && !this.ask_code()) return 'Which number gets your codes from now on?';
    if (this.forgotPasswordFlow()) return 'Tell us who you are, and which number gets your codes from now on.';
    if (this.step() === 1) return 'Tell us who you are. Then you can give us a number that you have access to.';
    return `Please enter the 6-digit code that we just sent to ${this.email()}, and your new number.`;
  });
  private forgotPasswordFlowData: RecoveryData = {};
  private readonly _options = {
    needs_session: false,
    encryptprops: this._encryptparams,
    apiencryptprops: this._apiencryptparams,
    readheaders: true,
    events: false,
  } as const;

  constructor() {
    super({ ssn: '', birthday: '', phone: '', code: '' });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    const { code, step, fpdata } = this.data();
    if (code) {
      this.input.update((typed) => ({ ...typed, code }));
      if (step) this.step.set(step);
    }
    if (!fpdata) return;
    this.forgotPasswordFlow.set(true);
    this.forgotPasswordFlowData = fpdata;
    this.step.set(2);
  }

  protected override _ValidateInputs(): void {
    const { ssn, birthday, phone, code } = this.input();
    if (this.ask_identity()) {
      if (!birthdayDigits(birthday))
        this._SetError('birthday', 'Please enter your birthday as month, day and year, such as 04/12/1988');
      if (!/^\d{4}$/.test(ssn)) this._SetError('ssn', 'Please enter the last 4 digits');
    }
    if (this.ask_code() && !this.regex.code.test(code)) this._SetError('code', 'The code must be a 6 digit number');
    if (!this.show_new_phone()) return;
    if (!phone) this._SetError('phone', 'Please provide your cellphone number.');
    else if (!this.regex.phone.test(phoneDigits(phone))) this._SetError('phone', noPhone);
  }

  protected override _GetParams() {
    const { ssn, birthday, phone, code } = this.input();
    return {
      email: this.email(),
      ssn,
      birthday: birthdayDigits(birthday) ?? '',
      ...(this.show_new_phone() && { phone: phoneDigits(phone) }),
      ...(this.step() === 1 ? { password: this.data().password } : { ecode: code }),
      ...this.forgotPasswordFlowData,
    };
  }

  protected override _Accept(): void {
    if (this.step() === 2) void this._SendSmS();
    else {
      this.step.set(2);
      this._FocusNext('code');
    }
  }

  protected override _Refused(message: string, { displayMessage = '' }: Refusal): boolean {
    const phone = refusedPhones[message]?.(displayMessage);
    if (phone) {
      this._SetError('phone', phone);
      this._ShowErrors();
    } else if (message === 'identity mismatch') this._SetValidationErrors([{ message: noIdentity }]);
    else if (message === 'limit exceeded' && !this.ask_code()) this._SetValidationErrors([{ message: tooManyTries }]);
    else return false;
    return true;
  }

  /** For members who don't know the answers or never gave any. */
  ShowDocument(): void {
    void this._NextScreen('verify-identity', { state: { recoveryFlowData: { email: this.email() } } });
  }

  /** While signing in, the way to the identity document begins with a mailed code. */
  RecoverAccount(): void {
    void this._NextScreen('lostpass', { state: { email: this.email() } });
  }

  /** Sends the mailed code again. */
  readonly Resend = async (): Promise<boolean> => {
    this._ResetErrors();
    const { ssn, birthday } = this.input();
    const { password } = this.data();
    const { action } = this;
    const data = {
      action,
      email: this.email(),
      password,
      ssn,
      birthday: birthdayDigits(birthday) ?? '',
      ...this._Captcha(),
    };
    const sent = await this._Busy((once) => API.fetch({ data, ...this._options, ...once }), action, signal(false));
    return sent !== undefined && !this._XhrErrorHandler(sent, this.Resend);
  };

  /** Sends the code for the sign-in to the new number, and continues the sign-in. */
  protected async _SendSmS(): Promise<void> {
    const action = 'resend-auth-sms-code';
    const { password } = this.data();
    const data = { action, email: this.email(), ...(password && { password }), ...this._Captcha() } as const;
    const sent = await this._Busy(() => API.fetch({ data, ...this._options }), action);
    if (!sent || this._XhrErrorHandler(sent, () => this._SendSmS())) return;
    const waiting = AppData.group('join:/loginverify');
    const lastfour = phoneDigits(this.input().phone).slice(-4);
    if (waiting) AppData.group('join:/loginverify', { ...waiting, lastfour });
    await this._NextScreen(`loginverify${location.search}`, { replaceUrl: true, state: { transition: 'back' } });
  }
}

export const RoutePageModule = pageRoutes(ResetPhonePage, ResetPhoneGuard, { _datagroup: group });
