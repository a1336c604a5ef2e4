/*
 * Lets a member replace the password, asking for a captcha only when the service demands one. The
 * draft holds the typed values, the local check and the call, and a successful call also brings
 * the phone's stored password up to date before `updated` is emitted. A refusal either becomes
 * messages at the fields, opens the captcha or emits `blocked`. Solving the captcha sends the same
 * draft again, this time with a token.
 */
import { Component, input, output, signal } from '@angular/core';
import { API } from '../api/api';
import { draft, type Messages } from '../change/draft';
import { pageParts } from '../forms/page-parts';
import { NewPassword } from '../forms/password/new-password';
import { PasswordRequirementCheck } from '../forms/password/password-requirement-check';
import { Recaptcha } from '../outside/recaptcha';
import { Validators } from '../util/validators';
import { notSaved } from './not-saved';
import { keepNewPassword } from './quick-login';

const texts = {
  required: 'Please enter your current password.',
  invalid: 'Password is invalid.',
  weak: 'Please make sure the new password is at least 8 characters long, contains at least one uppercase letter, one lower case letter, a number, and a special character.',
  same: 'Please choose a different password from your current one.',
  match: 'Passwords do not match',
};

/** Changes the password, also in the phone's quick login. */
@Component({
  selector: 'password-form',
  imports: [NewPassword, pageParts, Recaptcha],
  template: `
    <form [formRoot]="form.fields" (submit)="SavePass()">
      <new-password [email]="email()" [password]="form.fields.new_password" [confirmation]="form.fields.match_password">
        <qf-text-field
          label="Current password"
          type="password"
          autocomplete="current-password"
          [formField]="form.fields.current_password"
        />
      </new-password>
      @if (captcha()) {
        <recaptcha (callback)="SubmitCaptcha($event)" />
      }
      <button class="qf-button" [busy]="form.busy()">Update Password</button>
      <button class="qf-button quiet" type="button" [disabled]="form.busy()" (click)="cancelled.emit()">Cancel</button>
    </form>
  `,
})
export class PasswordForm {
  /** The primary email address. Password managers need it to know which account the password belongs to. */
  readonly email = input.required<string>();
  readonly updated = output();
  readonly cancelled = output();
  /** The service has blocked this IP address because of too many requests. */
  readonly blocked = output();

  protected readonly form = draft({
    start: () => ({ current_password: '', new_password: '', match_password: '' }),
    // Equality is tested before strength: with "Abcdef1!" as both current and new password, the
    // member reads that they are the same. The `wanted &&` guard keeps two empty fields from
    // counting as equal.
    check: ({ current_password: current, new_password: wanted, match_password }) => ({
      current_password: !current ? texts.required : Validators.password.test(current) ? '' : texts.invalid,
      new_password:
        wanted && wanted === current ? texts.same : PasswordRequirementCheck(wanted).valid ? '' : texts.weak,
      match_password: match_password === wanted ? '' : texts.match,
    }),
    send: async (
      { current_password, new_password: NewPassword },
      once,
      Captcha: string | undefined,
    ): Promise<object> => {
      const data = { action: 'update-password', CurrentPassword: current_password, NewPassword, Captcha } as const;
      // The names in `apiencryptprops` have to match the keys of `data`, so rename them together.
      const answer = await API.fetch({ data, apiencryptprops: ['CurrentPassword', 'NewPassword'], ...once });
      // Runs only after the service has accepted the change. If the phone then fails to store the
      // password, an event tells the member, and the change still counts as successful.
      return keepNewPassword(answer, this.email(), NewPassword);
    },
    says: () => ['your password', 'was changed'],
    reason: () => notSaved,
    refused: ({ message }) => this._Refused(message),
  });
  protected readonly captcha = signal(false);

  /** A captcha's token can only be used once. */
  protected async SavePass(token?: string): Promise<void> {
    // The form's own submit passes no token, so `Captcha` is undefined on the first attempt.
    if (await this.form.send(token)) this.updated.emit();
  }

  protected SubmitCaptcha(token: string): void {
    // Hidden before sending, so that another captcha refusal shows a new widget, which can give a
    // new token.
    this.captcha.set(false);
    void this.SavePass(token);
  }

  /**
   * Returns messages for refusals that belong to a field, and true for those handled here by the
   * captcha or the event. "PASSWORDS_SAME", for example, puts its text at the new password only.
   * The confirmation has no entry because it is never sent.
   */
  private _Refused(message: string): Messages<{ current_password: string; new_password: string }> | true {
    if (message === 'captcha needed' || message === 'captcha invalid') this.captcha.set(true);
    else if (message === 'ip blocked') this.blocked.emit();
    else
      return {
        current_password: message === 'PASSWORDS_DO_NOT_MATCH' ? texts.invalid : '',
        new_password: message === 'PASSWORDS_SAME' ? texts.same : '',
      };
    return true;
  }
}
