import { Component, input, output, signal } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { API } from '../api/api';
import { change } from '../change/change';
import { Busy } from '../directives/busy';
import { NewPassword } from '../forms/password/new-password';
import { PasswordRequirementCheck } from '../forms/password/password-requirement-check';
import { TextField } from '../forms/text-field';
import { Recaptcha } from '../outside/recaptcha';
import { Validators } from '../util/validators';
import { messageForm } from './message-form';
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
  imports: [Busy, FormField, NewPassword, Recaptcha, TextField],
  template: `
    <form novalidate (submit)="$event.preventDefault(); SavePass()">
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
      <button class="qf-button" type="submit" [busy]="saving()">Update Password</button>
      <button class="qf-button quiet" type="button" [disabled]="saving()" (click)="cancelled.emit()">Cancel</button>
    </form>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--qf-5);
    }
  `,
})
export class PasswordForm {
  /** The primary email address. Password managers need it to know which account the password belongs to. */
  readonly email = input.required<string>();
  readonly updated = output();
  readonly cancelled = output();
  /** The service has blocked this IP address because of too many requests. */
  readonly blocked = output();

  protected readonly form = messageForm({ current_password: '', new_password: '', match_password: '' });
  private readonly _change = change({
    send: (data: { CurrentPassword: string; NewPassword: string; Captcha?: string }, once) =>
      API.fetch({
        data: { action: 'update-password', ...data },
        apiencryptprops: ['CurrentPassword', 'NewPassword'],
        ...once,
      }).then((answer) => keepNewPassword(answer, this.email(), data.NewPassword)),
    says: () => ['your password', 'was changed'],
    reason: () => notSaved,
    refused: ({ message }) => this._Refused(message),
  });
  protected readonly saving = this._change.busy;
  protected readonly captcha = signal(false);
  private _captcha = '';

  protected ValidateInputs(): boolean {
    const { current_password, new_password, match_password } = this.form.input();
    const current = !current_password ? texts.required : !Validators.password.test(current_password) && texts.invalid;
    const weak = !PasswordRequirementCheck(new_password).valid && texts.weak;
    return !this.form.tell({
      current_password: current || '',
      new_password: new_password && new_password === current_password ? texts.same : weak || '',
      match_password: match_password === new_password ? '' : texts.match,
    });
  }

  protected async SavePass(): Promise<void> {
    if (this.saving() || !this.ValidateInputs()) return;
    const { current_password: CurrentPassword, new_password: NewPassword } = this.form.input();
    const Captcha = this._captcha || undefined;
    this._captcha = '';
    if (!(await this._change.run({ CurrentPassword, NewPassword, Captcha }))) return;
    this.updated.emit();
  }

  /** Sends the form again with the token, which can only be used once. */
  protected SubmitCaptcha(token: string): void {
    this._captcha = token;
    this.captcha.set(false);
    void this.SavePass();
  }

  private _Refused(message: string): boolean {
    if (message === 'PASSWORDS_DO_NOT_MATCH') this.form.refuse({ current_password: texts.invalid });
    else if (message === 'PASSWORDS_SAME') this.form.refuse({ new_password: texts.same });
    else if (message === 'captcha needed' || message === 'captcha invalid') this.captcha.set(true);
    else if (message === 'ip blocked') this.blocked.emit();
    else return false;
    return true;
  }
}
