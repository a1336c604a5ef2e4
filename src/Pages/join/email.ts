import { Component } from '@angular/core';
import { addressKind } from '../../shared/core/address-kind';
import { Checkbox } from '../../shared/forms/toggles/checkbox';
import { FieldMessage } from '../../shared/forms/field-message';
import { TextField } from '../../shared/forms/text-field';
import { JoinPage, visitorScreen } from './join-page';
import { JoinScreen } from './join-screen';

const terms = '/settings/legal/terms';

/** Asks for an email address: that of a new member, or the new one of a member who has verified their phone. */
@Component({
  selector: 'email-page',
  imports: [Checkbox, FieldMessage, JoinScreen, TextField],
  template: `
    <join-screen
      [page]="this"
      [heading]="emailFlow ? 'Your new email' : 'Your email'"
      sub="We'll send you a code to make sure it's yours."
    >
      <qf-text-field label="Email" type="email" inputmode="email" autocomplete="email" [field]="fields.email" />
      @if (!emailFlow) {
        <div>
          <ng-checkbox
            label-with-links
            [label]="agree_label"
            [checked]="input().agree"
            (checkedChange)="FieldInput({ target: { value: $event } }, 'agree')"
          />
          @if (fields.agree().errors()[0]?.message; as text) {
            <field-message [text]="text" />
          }
        </div>
      }
    </join-screen>
  `,
})
export class EmailPage extends JoinPage<'signup', { email: string; agree: boolean }> {
  protected override action = 'signup' as const;
  protected readonly emailFlow = Boolean(this.state['emailFlow']) || /email\w+|add-email/.test(location.pathname);
  protected readonly agree_label =
    addressKind(terms) === 'page'
      ? `I agree to Quillfin's <a href="${terms}">Terms of Service</a>`
      : "I agree to Quillfin's Terms of Service";

  constructor() {
    super({ email: '', agree: false });
  }

  protected override _ValidateInputs(): void {
    const { email, agree } = this.input();
    if (!email.trim()) this._SetError('email', 'Enter your email');
    else if (!this.regex.email.test(email.trim())) this._SetError('email', 'Enter an email such as name@example.com');
    if (!agree && !this.emailFlow) this._SetError('agree', 'Please agree to the terms by checking the above box.');
  }

  protected override _GetParams() {
    return { email: this.input().email.trim(), ...this._Origin() };
  }

  override async Submit(): Promise<void> {
    if (!this.emailFlow) return super.Submit();
    if (!this._AllowSubmit()) return;
    const { phoneVerificationToken, lgdata, next } = this.state;
    const email = this.input().email.trim();
    const state = { email, emailFlow: true, resend: true, phoneVerificationToken, lgdata, next };
    await this._NextScreen('emailverify', { state });
  }
}

/** A member can only enter a new address after verifying their phone on the screens before. */
export const RoutePageModule = visitorScreen(
  EmailPage,
  (state, url) => Boolean(state['emailFlow']) || !/emailchange|add-email/.test(url),
  '/join/lostpass',
);
