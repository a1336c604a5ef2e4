import { Component, computed, signal } from '@angular/core';
import { API } from '../../shared/api/api';
import { GetSavedRequest, PrequalEligible, SaveLoanRequest } from '../../shared/data/prequal-data';
import { pageParts } from '../../shared/forms/page-parts';
import { AppData } from '../../shared/http/app-data';
import { AfterRegistration } from '../../shared/join/join-module';
import { pageRoutes } from '../../shared/page/route-guard';
import { phoneDigits, showPhone } from '../../shared/util/phone-number';
import { JoinPageWithSession, leaveFor, tooManyCodes } from './join-page';
import { JoinScreen } from './join-screen';
import { PhoneGuard, type PhoneStart } from './phone-guard';

type Action = 'phone_send_verify_code';

/** Asks for the cell phone number and sends a code to it. */
@Component({
  selector: 'phone-page',
  imports: [JoinScreen, pageParts],
  templateUrl: 'phone.html',
})
export class PhonePage extends JoinPageWithSession<Action, { phone: string; accept: boolean }, PhoneStart> {
  protected override action = 'phone_send_verify_code' as const;
  protected readonly _next_screen = this.state.next;
  protected readonly needsHelpFlow = computed(() => this.data().needsHelpFlow);
  protected readonly can_skip = computed(
    () => !this.data().required && !this.needsHelpFlow() && this._next_screen !== undefined,
  );
  /** A number that belongs to another account. The message disappears when another number is typed. */
  protected readonly phone_blocked = signal('');
  /** Why the number can't be changed at the moment. */
  protected readonly ip_blocked = signal('');
  protected readonly subheader = computed(
    () => this.ip_blocked() || "We'll text you a code. Your number also helps to protect your account.",
  );
  protected readonly accept_label = "I accept Quillfin's terms, and that it texts me a code";

  constructor() {
    const phone = AppData.group('join:/phone')?.phone ?? '';
    super({ phone: showPhone(phone), accept: false });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    // Members who need help signing in have no session.
    this._needs_session = !this.needsHelpFlow();
  }

  protected override _ValidateInputs(): void {
    const { phone, accept } = this.input();
    if (!phone) this._SetError('phone', 'Please provide your cellphone number.');
    else if (!this.regex.phone.test(phoneDigits(phone)))
      this._SetError('phone', "Oops! This doesn't appear to be a valid cell phone number.");
    else if (this.needsHelpFlow() && !accept)
      this._SetError('accept', "Please accept Quillfin's terms by checking the above box.");
  }

  override async Submit(): Promise<void> {
    if (this.ip_blocked() || !this._AllowSubmit()) return;
    await this._SavePrequalPhone();
    await this.SendSMSCode();
  }

  async SendSMSCode(): Promise<void> {
    const phone = phoneDigits(this.input().phone);
    const sent = await this._Busy(
      () =>
        API.fetch({
          data: {
            action: this.action,
            number: phone,
            needsHelpFlow: this.needsHelpFlow() || undefined,
            ...this._Captcha(),
          },
          needs_session: this._needs_session,
          encryptprops: ['number'],
          readheaders: true,
          events: false,
        }),
      this.action,
    );
    if (!sent) return;
    this.phone_blocked.set('');
    this.ip_blocked.set('');
    const { data } = sent;
    if (data.error && data.message === 'USER_OPTED_OUT_OF_SMS') {
      AppData.group('join:/phone', { phone, required: this.data().required });
      const state = { next: this._next_screen, our_phone: data.displayMessage };
      return this._NextScreen('phoneblocked', { state });
    }
    if (data.error && data.message === 'changing blocked')
      return this.ip_blocked.set(data.displayMessage ?? "Your number can't be changed for now.");
    if (data.error && data.message === 'BLOCK_PHONE_NUMBER') return this.phone_blocked.set(this.input().phone);
    if (data.error && data.message === 'limit exceeded') {
      this._SetError('phone', tooManyCodes);
      return void this._ShowErrors();
    }
    if (this._XhrErrorHandler(sent, () => this.SendSMSCode())) return;
    AppData.group('join:/phone', { phone, required: this.data().required });
    const state = { next: this._next_screen, needsHelpFlow: this.needsHelpFlow() || undefined };
    await this._NextScreen('phoneverify', { state });
  }

  /** Members who were requesting a loan return to that request, with the number added. */
  private async _SavePrequalPhone(): Promise<boolean> {
    const { from_prequal, from_prequal_signup } = this._JoinData();
    if (!from_prequal && !from_prequal_signup) return false;
    const phoneForPrequal = phoneDigits(this.input().phone);
    const { Encryption } = await import('../../shared/api/encryption');
    SaveLoanRequest({
      ...GetSavedRequest(),
      phoneForPrequal,
      phoneNumber: Encryption.APIEncrypt(phoneForPrequal),
    });
    const eligible = await PrequalEligible().catch(() => false);
    AfterRegistration(eligible ? '/marketplace/loan-consent' : '/marketplace/loans-for-me');
    return true;
  }

  Skip(): void {
    const next = this._next_screen ?? 'dashboard';
    if (this._JoinData().from_prequal) return leaveFor(next);
    AppData.group('join:/phone', { required: this.data().required });
    this._GoOn(next);
  }

  ForgotPhone(): void {
    if (this.needsHelpFlow()) void this._NextScreen('notice', { state: { type: 'Box_A29B' } });
  }
}

export const RoutePageModule = pageRoutes(PhonePage, PhoneGuard);
